import {
  EAttrType_Battle_Enum as Attr, EHurtTargetType_Battle_Enum as Kind, ETargetType_Battle_Enum as TargetType,
} from "@/proxy/proto/BattleProto";
import { positionOf } from "./entityId";
import type { Fighter } from "./Fighter";

type Filter = (candidates: readonly Fighter[], count: number, random: () => number) => Fighter[];

/** Picks the fighters with the lowest measure. Ties go to the front. */
const least = (measure: (fighter: Fighter) => number): Filter => (candidates, count) =>
  [...candidates].sort((a, b) => measure(a) - measure(b) || a.id - b.id).slice(0, count);

const FRONT_POSITIONS = 2;
const isInFront = ({ id }: Fighter): boolean => positionOf(id) <= FRONT_POSITIONS;
const isInBack = (fighter: Fighter): boolean => !isInFront(fighter);

/** Picks fighters of one row, or of the other if that one is empty. */
const row = (isInRow: (fighter: Fighter) => boolean): Filter => (candidates, count) => {
  const inRow = candidates.filter(isInRow);
  return (inRow.length ? inRow : candidates).slice(0, count);
};

const filters: Partial<Record<number, Filter>> = {
  [Kind.Front]: least(({ id }) => id),
  [Kind.Random](candidates, count, random) {
    const remaining = [...candidates];
    const pickNext = (): Fighter => remaining.splice(Math.floor(random() * remaining.length), 1)[0]!;
    return Array.from({ length: Math.min(count, candidates.length) }, pickNext);
  },
  [Kind.Back]: least(({ id }) => -id),
  [Kind.LowestLife]: least(({ life }) => life),
  [Kind.HighestAtk]: least((fighter) => -fighter.getAttr(Attr.Atk)),
  [Kind.FrontRow]: row(isInFront),
  [Kind.BackRow]: row(isInBack),
  [Kind.HighestAnger]: least(({ anger }) => -anger),
  [Kind.LowestDefence]: least((fighter) => fighter.getAttr(Attr.Defence)),
  [Kind.LowestLifeRate]: least(({ life, lifeMax }) => life / lifeMax),
};

/** Returns the filter that picks targets among the candidates. */
export const getFilter = (kind: number): Filter | undefined => filters[kind];

/** Returns the living fighters that the caster's effect can reach. */
export function getEntitesByTargetType(caster: Fighter, fighters: readonly Fighter[], type: TargetType): Fighter[] {
  if (type === TargetType.Self) return fighters.filter((fighter) => fighter === caster && fighter.isAlive);
  if (type === TargetType.All) return fighters.filter(({ isAlive }) => isAlive);
  const wantsFriends = type === TargetType.Friend;
  return fighters.filter(({ isAlive, side }) => isAlive && (side === caster.side) === wantsFriends);
}
