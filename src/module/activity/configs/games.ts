import { ActCodeEnum } from "@/core/constant/ClientEnum";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { isAffordable } from "@/rules/activity/exchange";
import * as games from "@/rules/activity/games";
import { activity } from "../ActivityConfig";
import { purse } from "../exchange/purse";

activity(games.cans)([Act.NanGuaDeng, Act.LanternKnockCan, ActCodeEnum.Act2340, ActCodeEnum.Act3340], {
  litBy: (_code, config) => config[8],
});
activity(games.draw)([Act.NewNormalDraw2], { bar: purse });
activity(games.auction)([Act.FantasticAppreciate], {
  noticeFunc: (given) => (given.data.curRound ?? 0) > 0 || isAffordable(given),
  bar: ({ config: { t_const: { costs, rewards } } }) => [costs[0], rewards[0]],
});
