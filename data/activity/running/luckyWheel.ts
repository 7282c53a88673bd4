import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { JackpotRewardType as Type, luckyWheel } from "@/rules/activity/luckyWheel";
import { DIAMOND, FAIR_TICKET, FEAST, HERO_BOX, ORANGE_CHIP, RED_CHIP, SAUSAGE, TICKET } from "../packs";
import { COIN, drawSteps, odds, ONE_TICKET, some } from "../prizes";
import { running } from "../running";

/** In their order on the wheel. */
const cells = [
  some(2, DIAMOND), some(1, SAUSAGE), some(2, COIN), some(1, TICKET), some(4, DIAMOND), some(1, ORANGE_CHIP), some(4, COIN), some(1, FEAST),
  some(12, DIAMOND), some(1, RED_CHIP),
];
const LIMITS: Readonly<Record<number, readonly [Type, number]>> = { 3: [Type.Only, 1], 7: [Type.Limit, 3], 9: [Type.Limit, 5] };
const SURE = 60;
/** Some prizes run out, for which the others make up. */
const AVERAGE = 1.12 * FAIR_TICKET[2];

export default running(luckyWheel)({
  code: Act.HeroLuckyTurntable, entrance: 18, after: 24, days: 7, title: "幸运转盘", banner: "转一转，看看好运停在哪里", look: ["ferris-wheel", "red"],
  help: "每次转动消耗1张庆典券，指针停在哪里就得到哪里的奖励，并有机会获得转盘旁的终极大奖。累计次数还能领取额外奖励。",
  config({ free }) {
    const all = odds([...cells, some(1, HERO_BOX)], SURE, AVERAGE);
    const best = all.pop()!;
    return {
      t_const: { ui: 1, cost: ONE_TICKET, round: 2, sure: SURE },
      t_jackpot: [
        { itemid: 1, type: Type.GrandPrix, reward: [best.reward], weight: best.weight },
        ...all.map(({ reward, weight }, i) => {
          const [type, limit] = LIMITS[i] ?? [Type.Common];
          return { itemid: i + 2, type, reward: [reward], weight, limit };
        }),
      ],
      t_reward: drawSteps(free),
    };
  },
});
