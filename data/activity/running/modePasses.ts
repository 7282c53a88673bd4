import { EExpType_Exp_Enum as Exp } from "@/proxy/proto/ExpProto";
import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { universalChip } from "../../hero/species";
import { passRun, stagePass } from "../passRun";

const [DIAMOND, FINE_TICKET, SAUSAGE, TOY_COIN, DUST, TREASURE_BOX] = [
  [1, 1], [3, 30000102], [3, 30000201], [3, 33000002], [3, 34100001], [3, 34100031],
] as const;

const played = {
  hidesTasks: true, days: 14, price: 68, free: [3, universalChip(4), 9],
  paid: { usual: [[[...DIAMOND, 60]], [[...SAUSAGE, 6]], [[...DIAMOND, 60]], [[...TOY_COIN, 1]]], fifth: [[...FINE_TICKET, 2], [3, universalChip(5), 5]] },
} as const;

const thirty = (stage: (i: number) => number): number[] => Array.from({ length: 30 }, (_, i) => stage(i));
/** They lie further apart as the adventure slows down. */
const idleStages = thirty((i) => 2 * i + 2 + 13 * Math.max(i - 19, 0));

/** Passes that are opened from the screens of the modes that advance them. */
export default [
  passRun({
    ...played, code: 33, exp: Exp.EExpTypeSeasonArenaWarOrder, after: 20, model: "1001", title: "竞技战令", look: ["crossed-swords", "green"],
    banner: "竞技场上，越战越勇",
  }),
  passRun({
    ...played, code: 1033, exp: Exp.EExpTypeTrialBossWarOrder, after: 25, model: "1002", title: "历练战令", look: ["ogre", "red"],
    banner: "Ps:每日进行挑战BOSS和伤害达标可获得经验",
  }),
  passRun({
    ...played, code: 2033, exp: Exp.EExpTypeDailyFortressWarOrder, after: 19, model: "1008", title: "遗迹战令", look: ["classical-building", "brown"],
    banner: "每天探索远古遗迹可获得经验",
  }),
  stagePass({
    code: 426, reached: When.ExpeditionSection, stage: 2, stages: Array.from({ length: 20 }, (_, i) => i + 1), after: 26, day: 29, until: 56, price: 30, model: "1009",
    title: "峡谷战令", banner: "通关越深，奖励越好", look: ["national-park", "teal"],
    paid: { usual: [[[...DIAMOND, 50]], [[...DUST, 200]], [[...DIAMOND, 50]], [[...DUST, 200]]], fifth: [[...TREASURE_BOX, 1], [...FINE_TICKET, 1]] },
  }),
  stagePass({
    code: 26, reached: When.ChampionLayer, stages: thirty((i) => i + 16), before: thirty((i) => i + 1), after: 32, day: 57, until: 84, price: 68, model: "1005",
    title: "荣耀战令", banner: "登得越高，奖励越好", look: ["castle", "blue"],
    paid: { usual: [[[...DIAMOND, 80]], [[...SAUSAGE, 6], [...DIAMOND, 20]]], fifth: [[...FINE_TICKET, 2]] },
  }),
  stagePass({
    code: 5, reached: When.HangUpSystemSection, stage: idleStages.at(-1), entrance: 1, stages: idleStages, before: thirty((i) => 2 * i + 2), after: 11, day: 2, until: 28, price: 68, model: "1005",
    title: "闯关战令", banner: "闯关路上，步步有礼", look: ["motorway", "blue"],
    help: "<@title>闯关奖励\n每通过几关，就有一份免费奖励。\n<@title>进阶奖励\n解锁后，每一级都多一份进阶奖励，已通过的关卡也能补领。",
    free: { usual: [[[...DIAMOND, 10]], [[...SAUSAGE, 1]]], fifth: [[...FINE_TICKET, 1]] },
    paid: { usual: [[[...DIAMOND, 80]], [[...SAUSAGE, 6], [...DIAMOND, 20]]], fifth: [[...FINE_TICKET, 2]] },
  }),
];
