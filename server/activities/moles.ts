import {
  Act362RatType as Kind, COLUMNS, COVERED, HOLES, isEmpty, moles, type MolesConfig, type MolesData, specialOf,
} from "@/rules/activity/moles";
import { HOUR, startOfServerDay } from "@/rules/serverZone";
import { LEFT_TO_ROWS, operations } from "../activity/operations";
import { pick, randomOf } from "../chance";
import { ErrorCode, refuse } from "../errors";
import { randomInt } from "../random";
import { settle } from "../settle";

/** One in so many strikes fells a whole row or column, or offers the day's gift. */
const ONE_IN = { chain: 12, gift: 12 };
/** Strikes until the first queen. */
const FIRST_QUEEN = 3;
/** Most moles that are up at a time, and that come up after a strike. */
const MAX_MOLES = { up: 24, rising: 3 };

const holes = Array.from({ length: HOLES }, (_, i) => i + 1);
const rowOf = (hole: number): number => Math.ceil(hole / COLUMNS);

/** Returns the holes of the moles that a strike fells: one, or by chance all in its row or column if a neighbour is up. */
function felledBy(data: MolesData, struckHole: number): number[] {
  const otherMoles = holes.filter((hole) => hole !== struckHole && !isEmpty(data, hole));
  const row = otherMoles.filter((hole) => rowOf(hole) === rowOf(struckHole));
  const column = otherMoles.filter((hole) => (hole - struckHole) % COLUMNS === 0);
  const lines: number[][] = [];
  if (row.some((hole) => Math.abs(hole - struckHole) === 1)) lines.push(row);
  if (column.some((hole) => Math.abs(hole - struckHole) === COLUMNS)) lines.push(column);
  if (!lines.length || randomInt(ONE_IN.chain)) return [struckHole];
  return [struckHole, ...randomOf([...lines, lines.flat()])];
}

/** Offers a gift, at most once a day. */
function offerGift({ t_gift = [], t_gifts = [] }: MolesConfig, data: MolesData, now: number): void {
  const today = startOfServerDay(now);
  if (data.giftDay === today) return;
  data.giftDay = today;
  data.giftMap = data.giftMap.filter(([, endDt]) => endDt > now);
  const otherGifts = [...t_gifts, ...t_gift].filter(({ g_id }) => !data.giftMap.some(([id]) => id === g_id));
  if (otherGifts.length) data.giftMap.push([randomOf(otherGifts).g_id, now + HOUR]);
}

export default operations(moles)({
  firstData: ({ config }) => ({ lastQueenNum: config.t_const.hit_num_q - FIRST_QUEEN }),
  ranked: { figure: ({ strikes }) => strikes, residentPace: 2 },
  onClaim({ data }, { id }) {
    data.giftMap = data.giftMap.filter(([giftId]) => giftId !== id);
  },
  operate({ config, data, now, player }, { pos }) {
    if (pos === undefined) return LEFT_TO_ROWS;
    const hole = pos as number;
    if (!holes.includes(hole)) return refuse(ErrorCode.BadRequest);
    const { t_const, t_drop = [] } = config;
    const randomDrops = () => [...pick(t_drop, ({ weight }) => weight).rewards];
    const special = specialOf(config, data);
    if (special) {
      if (!COVERED.includes(hole)) return refuse(ErrorCode.BadRequest);
      const isQueen = special === Kind.Queen;
      const hits = data.specialNum + 1;
      const isBeaten = hits >= (isQueen ? t_const.need_num_q : t_const.need_num_k);
      const prize = (isQueen ? t_const.reward_q : t_const.reward_k) ?? [];
      const settled = settle(player, t_const.cost, [...randomDrops(), ...(isBeaten ? prize : [])]);
      const isFirstQueen = isQueen && data.strikes < t_const.hit_num_q;
      Object.assign(data, { specialNum: isBeaten ? 0 : hits, thisMap: [], addMap: [], strikes: data.strikes + 1 });
      if (isBeaten && isQueen) data.lastQueenNum = 0;
      if (isBeaten && !isQueen) data.lastKingNum = 0;
      if (isBeaten && isFirstQueen) offerGift(config, data, now);
      return settled;
    }
    if (isEmpty(data, hole)) return refuse(ErrorCode.Missing);
    const felledHoles = felledBy(data, hole);
    const dropsByHole = felledHoles.map((felledHole) => [felledHole, ...randomDrops()] as const);
    const settled = settle(player, t_const.cost, dropsByHole.flatMap(([, ...drops]) => drops));
    const emptyHoles = new Set(holes.filter((other) => isEmpty(data, other) || felledHoles.includes(other)));
    const addMap: number[] = [];
    while (addMap.length < MAX_MOLES.rising && HOLES - emptyHoles.size < MAX_MOLES.up) {
      const refilledHole = randomOf([...emptyHoles]);
      emptyHoles.delete(refilledHole);
      addMap.push(refilledHole);
    }
    Object.assign(data, {
      map: [...emptyHoles].reduce((bits, emptyHole) => bits + 2 ** emptyHole, 0), thisMap: dropsByHole, addMap,
      lastQueenNum: data.lastQueenNum + 1, lastKingNum: data.lastKingNum + 1, strikes: data.strikes + 1,
    });
    if (!randomInt(ONE_IN.gift)) offerGift(config, data, now);
    return settled;
  },
});
