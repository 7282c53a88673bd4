import { RankingType_Ranking_Enum as RankType } from "@/proxy/proto/RankingProto";
import { sailing, type Sailor } from "@/rules/activity/sailing";
import { operations } from "../activity/operations";
import { affordableTries, payTries } from "../activity/tries";
import { standings } from "../boards";
import { pick } from "../chance";
import { randomInt } from "../random";

/** Miles for a draw, with a random part. */
const STRIDE = { least: 20, more: 21 };
const SHOWN = { beside: 3, first: 6 };

export default operations(sailing)({
  ranked: { figure: ({ mileage }) => mileage, perStage: 12 },
  refresh({ data, player, world }) {
    if (world.isResident(player)) return;
    const all = standings(player, world, RankType.RankingTypeSailDraw);
    const sailors = all.map(({ entrant: { name, serverId }, key, rank }): Sailor => ({ rank, key, playerBaseInfo: { name, serverId } }));
    const place = all.findIndex(({ entrant }) => entrant.playerId === player.playerId);
    data.self = sailors[place];
    data.rankPre = place < 0 ? [] : sailors.slice(Math.max(place - SHOWN.beside, 0), place);
    data.rankAft = place < 0 ? [] : sailors.slice(place + 1, place + 1 + SHOWN.beside).reverse();
    data.rankOther = place < 0 ? sailors.slice(0, SHOWN.first) : [];
  },
  operate({ config: { t_reward_n, t_const: { cost: [cost] } }, data, player, held }, args) {
    if (!("num" in args)) return undefined;
    const found = Array.from({ length: affordableTries(held, cost, args) }, () => pick(t_reward_n, ({ weight }) => weight));
    const settled = payTries(player, [cost], found.map(({ rewards }) => rewards));
    data.mileage = found.reduce((sum) => sum + STRIDE.least + randomInt(STRIDE.more), data.mileage);
    return settled;
  },
});
