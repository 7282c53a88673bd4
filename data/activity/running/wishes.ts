import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { type SentOffer, wishes } from "@/rules/activity/wishes";
import { FEAST, HERO_BOX, ORANGE_CHIP, RED_CHIP, SAUSAGE, SOUL, TICKET, TOY_COIN, TREASURE_BOX, TREASURE_TICKET } from "../packs";
import { ONE_TICKET, type Prize, some } from "../prizes";
import { running } from "../running";

/** What each wish brings, a thing for each grid. */
const WISHES: readonly (readonly Prize[])[] = [
  [some(2, SAUSAGE), some(1, FEAST), some(300, SOUL), some(8, SAUSAGE), some(2, FEAST)],
  [some(2, ORANGE_CHIP), some(1, TICKET), some(1, RED_CHIP), some(1, HERO_BOX), some(3, RED_CHIP)],
  [some(5, SAUSAGE), some(1, TOY_COIN), some(500, SOUL), some(2, TOY_COIN), some(3, TOY_COIN)],
  [some(3, SAUSAGE), some(1, TREASURE_TICKET), some(3, ORANGE_CHIP), some(2, TREASURE_TICKET), some(1, TREASURE_BOX)],
  [some(1, FEAST), some(1, TOY_COIN), some(2, TICKET), some(1, TREASURE_TICKET), some(2, HERO_BOX)],
];

const FULL = 10000;
/** The cheaper the rarer; the best one stands out. */
const PRICES = [
  { ratio: 9500, weight: 8, max: 3, color: 2 },
  { ratio: 9000, weight: 5, max: 2, color: 3 },
  { ratio: 8000, weight: 3, max: 1, color: 4 },
  { ratio: 7000, weight: 1, max: 1, color: 5, isBest: true },
];

const offers = ({ reward, worth }: Prize): SentOffer[] =>
  PRICES.map(({ ratio, weight, max, color, isBest }, i) =>
    [i + 1, [[1, 1, Math.ceil((worth * ratio) / FULL)]], [reward], weight, max, "", ratio, Number(!!isBest), color, Number(!!isBest)]);

const GRIDS = WISHES.flatMap((prizes, i) => prizes.map((prize, n) => ({ wish: i + 1, grid: n + 1, pool: 10 * (i + 1) + n + 1, prize })));

export default running(wishes)({
  code: Act.LiveRefreshShop, entrance: 18, after: 24, days: 7, title: "许愿泡泡", banner: "许个愿，看看泡泡里有什么", look: ["bubbles", "blue"],
  help: "1.每个泡泡里都有一份特惠商品，点一点就能兑换。\n2.许愿会换来五个新泡泡，不同的愿望带来不同的商品。\n3.每次许愿消耗1张庆典券，没有庆典券时消耗5钻石。",
  config: [
    [GRIDS.map(({ grid, pool, wish }) => [grid, pool, wish]), null, WISHES.map((_, i) => [i + 1, [[1, 1, 5]], ONE_TICKET])],
    null, null, GRIDS.map(({ pool, prize }) => [pool, offers(prize)]),
  ],
});
