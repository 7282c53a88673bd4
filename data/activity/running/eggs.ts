import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { RankingType_Ranking_Enum as RankType } from "@/proxy/proto/RankingProto";
import { eggs, RARE, UNLIMITED } from "@/rules/activity/eggs";
import { DIAMOND, FAIR_TICKET, FEAST, HERO_BOX, ORANGE_CHIP, RED_CHIP, SAUSAGE, TICKET } from "../packs";
import { COIN, drawSteps, odds, ONE_TICKET, type Prize, some } from "../prizes";
import { running } from "../running";

const common = [some(2, DIAMOND), some(2, COIN), some(4, DIAMOND), some(1, SAUSAGE), some(5, COIN), some(1, ORANGE_CHIP), some(12, DIAMOND), some(1, RED_CHIP)];
const rare = [some(1, HERO_BOX), some(1, TICKET), some(1, FEAST)];
const STOCK = 2;
const SURE = 60;
/** Silver eggs count towards the sure prize, too. */
const SILVER = (SURE * FAIR_TICKET[2] - FEAST[2]) / (SURE - 1);

const pool = (prizes: readonly Prize[], sure?: number, average?: number) =>
  odds(prizes, sure, average).map(({ reward, weight }, i) => ({ type: rare.includes(prizes[i]!) ? RARE : 2, rewards: [reward], weight }));

export default running(eggs)({
  code: Act.LuckyGoldenEgg, entrance: 18, after: 24, days: 7, boards: [RankType.RankingTypeLuckyGoldenEgg], title: "幸运金蛋", banner: "抡起小锤，敲开好运",
  look: ["hatching-chick", "gold"],
  help: "砸开一枚蛋消耗1张庆典券；金蛋里藏着限量大奖，也可以一次砸开所有金蛋。花费骨头币可以换一批新蛋，并得到少许钻石。",
  config: ({ free }) => ({
    t_const: {
      cost: ONE_TICKET, refreshcost: [some(2, COIN).reward], refreshrewards: [some(3, DIAMOND).reward], baodicnt: SURE, round: 2,
      rareitem: rare.map(({ reward: [, item] }, i) => [item, i < rare.length - 1 ? STOCK : UNLIMITED]),
    },
    t_reward: drawSteps(free),
    t_eggpool1: pool([...common, ...rare], SURE),
    t_eggpool2: pool(common, undefined, SILVER),
  }),
});
