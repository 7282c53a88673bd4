import {
  Act362RatType as Kind, COLUMNS, COVERED, HOLES, isEmpty, moles, type MolesConfig, type MolesData, specialOf,
} from "@/rules/activity/moles";
import { HOUR, startOfServerDay } from "@/rules/serverZone";
import { operations } from "../activity/operations";
import { pick, randomOf } from "../chance";
import { ErrorCode, refuse } from "../errors";
import { randomInt } from "../random";
import { settle } from "../settle";

/** One in so many strikes fells a whole row or column, or offers the day's gift. */
const ONE_IN = { chain: 12, gift: 12 };
/** Strikes until the first queen. */
const FIRST_QUEEN = 3;
const MOST_MOLES = { up: 24, rising: 3 };

const holes = Array.from({ length: HOLES }, (_, i) => i + 1);
const rowOf = (hole: number): number => Math.ceil(hole / COLUMNS);

/** The moles hit: one, or by chance all in its row or column if a neighbour is up. */
function felledBy(data: MolesData, hole: number): number[] {
  const up = holes.filter((one) => one !== hole && !isEmpty(data, one));
  const row = up.filter((one) => rowOf(one) === rowOf(hole));
  const column = up.filter((one) => (one - hole) % COLUMNS === 0);
  const lines = [row.some((one) => Math.abs(one - hole) === 1) && row, column.some((one) => Math.abs(one - hole) === COLUMNS) && column]
    .filter((line) => !!line);
  return [hole, ...(lines.length && !randomInt(ONE_IN.chain) ? randomOf([...lines, lines.flat()]) : [])];
}

/** Offers a gift, at most once a day. */
function offerGift({ t_gift = [], t_gifts = [] }: MolesConfig, data: MolesData, now: number): void {
  const today = startOfServerDay(now);
  if (data.giftDay === today) return;
  data.giftDay = today;
  const offered = data.giftMap.filter(([, endDt]) => endDt > now);
  const others = [...t_gifts, ...t_gift].filter(({ g_id }) => !offered.some(([id]) => id === g_id));
  data.giftMap = [...offered, ...(others.length ? [[randomOf(others).g_id, now + HOUR] as const] : [])];
}

export default operations(moles)({
  firstData: ({ config }) => ({ lastQueenNum: config.t_const.hit_num_q - FIRST_QUEEN }),
  ranked: { figure: ({ strikes }) => strikes, perStage: 2 },
  onClaim: ({ data }, { id }) => void (data.giftMap = data.giftMap.filter(([gift]) => gift !== id)),
  operate({ config, data, now, player }, { pos }) {
    if (pos === undefined) return undefined;
    const hole = pos as number;
    if (!holes.includes(hole)) return refuse(ErrorCode.BadRequest);
    const { t_const, t_drop = [] } = config;
    const drops = () => [...pick(t_drop, ({ weight }) => weight).rewards];
    const special = specialOf(config, data);
    if (special) {
      if (!COVERED.includes(hole)) return refuse(ErrorCode.BadRequest);
      const isQueen = special === Kind.Queen;
      const taken = data.specialNum + 1;
      const falls = taken >= (isQueen ? t_const.need_num_q : t_const.need_num_k);
      const prize = falls ? ((isQueen ? t_const.reward_q : t_const.reward_k) ?? []) : [];
      const settled = settle(player, t_const.cost, [...drops(), ...prize]);
      const isFirst = isQueen && falls && data.strikes < t_const.hit_num_q;
      Object.assign(data, { specialNum: falls ? 0 : taken, thisMap: [], addMap: [], strikes: data.strikes + 1 });
      if (falls) data[isQueen ? "lastQueenNum" : "lastKingNum"] = 0;
      if (isFirst) offerGift(config, data, now);
      return settled;
    }
    if (isEmpty(data, hole)) return refuse(ErrorCode.Missing);
    const felled = felledBy(data, hole).map((one) => [one, ...drops()] as const);
    const settled = settle(player, t_const.cost, felled.flatMap(([, ...found]) => found));
    const down = new Set(holes.filter((one) => isEmpty(data, one) || felled.some(([other]) => other === one)));
    const addMap: number[] = [];
    while (addMap.length < MOST_MOLES.rising && HOLES - down.size < MOST_MOLES.up) {
      const next = randomOf([...down]);
      down.delete(next);
      addMap.push(next);
    }
    Object.assign(data, {
      map: [...down].reduce((sum, one) => sum + 2 ** one, 0), thisMap: felled, addMap,
      lastQueenNum: data.lastQueenNum + 1, lastKingNum: data.lastKingNum + 1, strikes: data.strikes + 1,
    });
    if (!randomInt(ONE_IN.gift)) offerGift(config, data, now);
    return settled;
  },
});
