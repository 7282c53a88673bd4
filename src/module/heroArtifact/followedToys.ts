import type { HeroArtifact_GameDef_S2C as Toy } from "@/proxy/proto/GameDefProto";
import { isAbout } from "@/proxy/proxy";

// A toy with entries of its own has a record of its own; without any it lies in the stack of its code. So a change of its
// entries can move it to another record of the reply.

export const hasEntries = ({ baptizeAttr }: Toy): boolean => !!baptizeAttr?.length;

const isThere = ({ num = 0 }: Toy): boolean => num > 0;

/** A toy of a stack whose first change nobody has told of: among those known before there was no such one. */
export const leftStack = (code: number | undefined, known: readonly Toy[], toys: readonly Toy[]): Toy | undefined =>
  toys.find((toy) => toy.code === code && (!!toy.level || hasEntries(toy)) && known.every(({ uuid }) => uuid !== toy.uuid));

/** Whether a reply tells where this toy is now; of two that exchange their entries it's the left one. */
export const isFollowed = (uuid?: string): boolean => isAbout({ uuid }, { uuidLeft: uuid });

/** Where the toy is whose entries were rolled. */
export function rolledToy(list: Iterable<Toy> = []): Toy | undefined {
  const toys = [...list];
  return toys.length > 1 ? toys.find(hasEntries) : toys[0];
}

/** Where the toy is that was reset. */
export function resetToy(list: Iterable<Toy> = []): Toy | undefined {
  const toys = [...list];
  return toys.length > 1 ? toys.find(isThere) : toys[0];
}

/** Where a toy is after an exchange, by what it was before. */
export function exchangedToy(left: Toy, list: Iterable<Toy> = []): string | undefined {
  const toys = [...list];
  if (!hasEntries(left)) return (toys.find(hasEntries) ?? left).uuid;
  const there = toys.filter(isThere);
  return (there.find(({ uuid }) => uuid === left.uuid) ?? there.findLast((toy) => !hasEntries(toy) && toy.code === left.code))?.uuid;
}
