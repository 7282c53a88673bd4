import { ActCodeEnum } from "@/core/constant/ClientEnum";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { isAffordable } from "@/rules/activity/exchange";
import * as games from "@/rules/activity/games";
import { activity } from "../ActivityConfig";
import { ActivityModule } from "../ActivityModule";
import { purse } from "../exchange/purse";

activity(games.cardFlip)([Act.FlopGame], { bar: ({ rows }) => [...purse({ rows })].reverse() });
activity(games.mooncakes)([Act.MoonCakeEating], {});
activity(games.cans)([Act.NanGuaDeng, Act.LanternKnockCan, ActCodeEnum.Act2340, ActCodeEnum.Act3340], {
  litBy: (_code, config) => config[8],
});
activity(games.draw)([Act.NewNormalDraw2], { bar: purse });
activity(games.towerDraw)([Act.LotteryDrawTower], { bar: purse });
activity(games.recruit)([Act.OverseasRecruit], {
  /** Until all draws are made, or nothing pays for another; who has just drawn may stay. */
  isOpen: ({ code, config: { t_const: { max_times = 0 } }, data: { extractTimes = 0 }, rows, held }) =>
    extractTimes < max_times ||
    !!(ActivityModule.Ins.getRuntimeData(code) as { isOpted?: boolean } | undefined)?.isOpted ||
    isAffordable({ rows, held }),
});
activity(games.eggs)([Act.LuckyGoldenEgg], { bar: purse });
activity(games.auction)([Act.FantasticAppreciate], {
  noticeFunc: (given) => (given.data.curRound ?? 0) > 0 || isAffordable(given),
  bar: ({ config: { t_const: { costs, rewards } } }) => [costs[0], rewards[0]],
});
