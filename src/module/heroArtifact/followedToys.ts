import type { HeroArtifact_GameDef_S2C as Toy } from "@/proxy/proto/GameDefProto";
import { isAbout } from "@/proxy/proxy";

// A toy with entries has its own record, one without is part of a stack. So a change of its entries can move a toy to another record.

export const hasEntries = ({ baptizeAttr }: Toy): boolean => !!baptizeAttr?.length;

const isThere = ({ num = 0 }: Toy): boolean => num > 0;

/** Finds a changed toy that wasn't among the known ones, as it has just left its stack. */
export const leftStack = (code: number | undefined, known: readonly Toy[], toys: readonly Toy[]): Toy | undefined =>
  toys.find((toy) => toy.code === code && (!!toy.level || hasEntries(toy)) && known.every(({ uuid }) => uuid !== toy.uuid));

/** Whether the current reply contains this toy's new record. After an exchange that's the left toy. */
export const isFollowed = (uuid?: string): boolean => isAbout({ uuid }, { uuidLeft: uuid });

/** Returns the new record of the toy whose entries were rolled. */
export function rolledToy(list: Iterable<Toy> = []): Toy | undefined {
  const toys = [...list];
  return toys.length > 1 ? toys.find(hasEntries) : toys[0];
}

/** Returns the new record of the toy that was reset. */
export function resetToy(list: Iterable<Toy> = []): Toy | undefined {
  const toys = [...list];
  return toys.length > 1 ? toys.find(isThere) : toys[0];
}

/** Returns the left toy's uuid after an exchange. */
export function exchangedToy(left: Toy, list: Iterable<Toy> = []): string | undefined {
  const toys = [...list];
  if (!hasEntries(left)) return (toys.find(hasEntries) ?? left).uuid;
  const there = toys.filter(isThere);
  return (there.find(({ uuid }) => uuid === left.uuid) ?? there.findLast((toy) => !hasEntries(toy) && toy.code === left.code))?.uuid;
}
