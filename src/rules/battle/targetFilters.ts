import {
  EAttrType_Battle_Enum as Attr, EHurtTargetType_Battle_Enum as Kind, ETargetType_Battle_Enum as TargetType,
} from "@/proxy/proto/BattleProto";
import { positionOf } from "./entityId";
import type { Fighter } from "./Fighter";

type Filter = (candidates: readonly Fighter[], count: number, random: () => number) => Fighter[];

/** Picks the fighters with the lowest measure. Ties go to the front. */
const least = (measure: (one: Fighter) => number): Filter => (candidates, count) =>
  [...candidates].sort((a, b) => measure(a) - measure(b) || a.id - b.id).slice(0, count);

const FRONT_POSITIONS = 2;
const isInFront = ({ id }: Fighter): boolean => positionOf(id) <= FRONT_POSITIONS;

/** Picks fighters of one row, or of the other if that one is empty. */
const row = (front: boolean): Filter => (candidates, count) => {
  const there = candidates.filter((one) => isInFront(one) === front);
  return (there.length ? there : [...candidates]).slice(0, count);
};

const filters: Partial<Record<number, Filter>> = {
  [Kind.Front]: least(({ id }) => id),
  [Kind.Random](candidates, count, random) {
    const left = [...candidates];
    return Array.from({ length: Math.min(count, left.length) }, () => left.splice(Math.floor(random() * left.length), 1)[0]!);
  },
  [Kind.Back]: least(({ id }) => -id),
  [Kind.LowestLife]: least(({ life }) => life),
  [Kind.HighestAtk]: least((one) => -one.getAttr(Attr.Atk)),
  [Kind.FrontRow]: row(true),
  [Kind.BackRow]: row(false),
  [Kind.HighestAnger]: least(({ anger }) => -anger),
  [Kind.LowestDefence]: least((one) => one.getAttr(Attr.Defence)),
  [Kind.LowestLifeRate]: least(({ life, lifeMax }) => life / lifeMax),
};

/** Returns the filter that picks targets among the candidates. */
export const getFilter = (kind: number): Filter | undefined => filters[kind];

/** Returns the living fighters that the caster's effect can reach. */
export function getEntitesByTargetType(caster: Fighter, fighters: readonly Fighter[], type: TargetType): Fighter[] {
  if (type === TargetType.Self) return fighters.filter((one) => one === caster && one.isAlive);
  const isFriend = type === TargetType.Friend;
  return fighters.filter(({ life, side }) => life > 0 && (type === TargetType.All || (side === caster.side) === isFriend));
}
