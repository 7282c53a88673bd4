import type { SentOf } from "@/rules/activity";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { tableDraw } from "@/rules/activity/tableDraw";
import { DIAMOND, FEAST, HERO_BOX, ORANGE_CHIP, RED_CHIP, SAUSAGE, TICKET } from "../packs";
import { COIN, odds, ONE_TICKET, type Prize, some } from "../prizes";
import { running } from "../running";

const table = (prizes: readonly Prize[]): SentOf<typeof tableDraw> =>
  [ONE_TICKET, odds(prizes).map(({ reward, weight }, i) => [i + 1, weight, [reward]])];

export default [
  running(tableDraw)({
    code: Act.Turntable, entrance: 13, after: 24, days: 7, title: "好运赛车", banner: "油门踩到底，停在好运旁", look: ["racing-car", "red"],
    help: "每次发车消耗1张庆典券，赛车停在哪里，就得到旁边的奖励。",
    config: table([
      some(2, DIAMOND), some(2, COIN), some(1, SAUSAGE), some(1, TICKET), some(3, DIAMOND), some(1, ORANGE_CHIP), some(4, COIN), some(1, RED_CHIP),
      some(5, DIAMOND), some(1, FEAST), some(12, DIAMOND), some(1, HERO_BOX),
    ]),
  }),
  running(tableDraw)({
    code: Act.ChristmasTurntable, entrance: 17, after: 24, days: 7, title: "圣诞树下", banner: "摇一摇，礼物掉下来", look: ["christmas-tree", "green"],
    help: "每次摇树消耗1张庆典券，掉下来的礼物都归你。",
    config: table([
      some(2, DIAMOND), some(2, COIN), some(3, DIAMOND), some(5, COIN), some(1, SAUSAGE), some(1, ORANGE_CHIP), some(1, RED_CHIP), some(1, FEAST), some(1, TICKET),
    ]),
  }),
];
