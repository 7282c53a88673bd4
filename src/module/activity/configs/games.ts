import { ActCodeEnum } from "@/core/constant/ClientEnum";
import { UserCacheMgr } from "@/core/userCache/UserCacheMgr";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { isWaiting } from "@/rules/activity";
import { exchange, isAffordable } from "@/rules/activity/exchange";
import * as games from "@/rules/activity/games";
import { puzzle } from "@/rules/activity/puzzle";
import { cakes, type Jar, jar, jarSteps, scores, snowman } from "@/rules/activity/scores";
import { shown } from "@/rules/activity/shown";
import { tasks } from "@/rules/activity/tasks";
import { NoticeType } from "../../notice/NoticeType";
import { ActCommonListPanel } from "../ActCommonListPanel";
import { activity } from "../ActivityConfig";
import { ActivityModule } from "../ActivityModule";
import { purse } from "../exchange/purse";
import { elementOf, energyOf } from "../linked";

activity(games.cardFlip)([Act.FlopGame], { bar: ({ rows }) => [...purse({ rows })].reverse() });
activity(games.mooncakes)([Act.MoonCakeEating], {});
activity(games.cans)([Act.NanGuaDeng, Act.LanternKnockCan, ActCodeEnum.Act2340, ActCodeEnum.Act3340], {
  litBy: (_code, config) => config[8],
});
activity(games.draw)([Act.NewNormalDraw], {});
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
activity(exchange)([Act.FantasticExchangeShop], {});
activity(shown)([Act.LanternRiddle], {
  noticeFunc: () => !UserCacheMgr.Ins.getTodayData<{ isSkip?: boolean }>("ActView423")?.isSkip,
});

activity(games.exploring)([Act.NewMagpie, 1348, 2348], {
  bar: ({ config: [, , [[, , cost]]] }) => cost.slice(0, 1),
  litBy: elementOf,
});
activity(snowman)([Act.BeachDiaoBao], { bar: ({ config }) => config[0], litBy: elementOf });
activity(games.moles)([Act.WhacMole, Act.WhacMole1, ActCodeEnum.Act2362], {
  noticeFunc: (given) => Object.keys(given.data.giftMap ?? {}).length > 0 || isAffordable(given),
  litBy: (_code, { t_const }) => t_const.ext_code,
});

activity(scores)([Act.PersonalRecharge], {});
activity(cakes)([Act.SendCake], {});
activity(jar)([Act.MergeServerJarCenter], {
  noticeFunc({ code, config: [steps] }) {
    const data = ActivityModule.Ins.getData(elementOf(code) ?? 0) as Jar | undefined;
    return !!data && jarSteps(steps, data).some(isWaiting);
  },
});
activity(shown)([Act.ThanksgivingFeast], {
  bar: energyOf,
  noticeFunc: (given) => energyOf(given).some(([type, item]) => given.held(type, item) > 0),
});
activity(puzzle)([ActCodeEnum.Act3346, ActCodeEnum.Act4346, ActCodeEnum.Act5346], {});

activity(tasks)([Act.DailyCommonTask], { view: ActCommonListPanel, under: [NoticeType.ACT_MIDAUTUMN_ENTRANCE] });
activity(tasks)([Act.LanternDailyCommonTask], { view: ActCommonListPanel, under: [NoticeType.ACT_LANTERN_ENTRANCE] });
