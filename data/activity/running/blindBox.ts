import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { blindBox } from "@/rules/activity/blindBox";
import { DIAMOND, FEAST, HERO_BOX, ORANGE_CHIP, RED_CHIP, SAUSAGE, TICKET, TOY_COIN } from "../packs";
import { COIN, drawSteps, odds, ONE_TICKET, percent, some } from "../prizes";
import { running } from "../running";

const prizes = [
  some(2, DIAMOND), some(2, COIN), some(4, DIAMOND), some(4, COIN), some(1, SAUSAGE), some(10, DIAMOND), some(1, ORANGE_CHIP),
  some(1, RED_CHIP), some(1, FEAST),
];
const wishes = [some(1, TICKET), some(1, HERO_BOX), some(1, TOY_COIN), some(100, DIAMOND)];
/** So many of each, and one at the latest after so many draws. */
const [STOCK, SURE] = [2, 50];

export default running(blindBox)({
  code: Act.QiquBlindBox, entrance: 16, after: 24, days: 7, title: "奇趣盲盒", banner: "许下心愿，盒子里藏着惊喜", look: ["wrapped-gift", "purple"],
  help: "先选择一份心愿大奖，再打开盲盒。每个盲盒消耗1张庆典券，随机获得奖励，并有机会获得心愿大奖；累计打开次数越多，还能领取额外奖励。",
  config({ free }) {
    const pool = odds([...prizes, wishes[0]!], SURE);
    const sum = pool.reduce((all, { weight }) => all + weight, 0);
    const { weight: best } = pool.pop()!;
    return {
      t_const: { cost: ONE_TICKET, round: 2 },
      t_wish: wishes.map(({ reward }) => ({ wishrewards: [reward], wishcnt: STOCK })),
      t_wishcnt: [{ baodicnt: SURE, weight: best }],
      t_jackpot: [
        ...wishes.map(({ reward }) => ({ reward: [reward], weight: 0, see: percent(best / sum) })),
        ...pool.map(({ reward, weight }) => ({ reward: [reward], weight, see: percent(weight / sum) })),
      ],
      t_reward: drawSteps(free),
    };
  },
});
