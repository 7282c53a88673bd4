import { RankingType_Ranking_Enum as RankType } from "@/proxy/proto/RankingProto";
import { sailing, type Sailor } from "@/rules/activity/sailing";
import { LEFT_TO_ROWS, operations } from "../activity/operations";
import { affordableTries, payTries } from "../activity/tries";
import { standings } from "../boards";
import { pick } from "../chance";
import { randomInt } from "../random";

/** Miles for a draw: the fewest, and the number of possible results. */
const MILES = { min: 20, results: 21 };
/** Number of players listed before and after the player, nearest last, or from the top for players without a rank. */
const LISTED = { beside: 3, top: 6 };

export default operations(sailing)({
  ranked: { figure: ({ mileage }) => mileage, residentPace: 12 },
  refresh({ data, player, world }) {
    if (world.isResident(player)) return;
    const ranks = standings(player, world, RankType.RankingTypeSailDraw);
    const sailors = ranks.map(({ entrant: { name, serverId }, key, rank }): Sailor => ({ rank, key, playerBaseInfo: { name, serverId } }));
    const index = ranks.findIndex(({ entrant }) => entrant.playerId === player.playerId);
    const hasRank = index >= 0;
    data.self = sailors[index];
    data.rankPre = hasRank ? sailors.slice(Math.max(index - LISTED.beside, 0), index) : [];
    data.rankAft = hasRank ? sailors.slice(index + 1, index + 1 + LISTED.beside).reverse() : [];
    data.rankOther = hasRank ? [] : sailors.slice(0, LISTED.top);
  },
  operate({ config: { t_reward_n, t_const: { cost: [cost] } }, data, player, held }, args) {
    if (!("num" in args)) return LEFT_TO_ROWS;
    const prizes = Array.from({ length: affordableTries(held, cost, args) }, () => pick(t_reward_n, ({ weight }) => weight));
    const settled = payTries(player, [cost], prizes.map(({ rewards }) => rewards));
    data.mileage = prizes.reduce((sum) => sum + MILES.min + randomInt(MILES.results), data.mileage);
    return settled;
  },
});
