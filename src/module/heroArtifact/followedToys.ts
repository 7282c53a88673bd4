import { HeroArtifactLO } from "@/config/heroArtifact";
import type { HeroArtifact_GameDef_S2C as Toy } from "@/proxy/proto/GameDefProto";
import type {
  HeroArtifactBaptize_HeroArtifact_C2S as Baptize, HeroArtifactBaptizeExchange_HeroArtifact_C2S as Exchange,
} from "@/proxy/proto/HeroArtifactProto";
import { isReplyAbout } from "@/proxy/proxy";

// Entries are a toy's random attributes. Unchanged toys share the record of their stack, others have their own. So a change can move a toy
// to another record.

export const hasEntries = ({ baptizeAttr }: Toy): boolean => !!baptizeAttr?.length;

const isOwned = ({ num = 0 }: Toy): boolean => num > 0;

/** Whether a toy is neither worn nor changed, and so belongs to its stack. */
export const isSpare = (toy: Toy): boolean => !toy.heroUuid && !hasEntries(toy) && !toy.level && !toy.sectionLevel;

/** Finds a toy after a change, by the uuid that it had before. `before` and `after` are all toys. */
export function findAgain(uuid: string | undefined, before: readonly Toy[], after: readonly Toy[]): Toy | undefined {
  const numIn = (toys: readonly Toy[], record: Toy): number => toys.find((toy) => toy.uuid === record.uuid)?.num ?? 0;
  const previous = before.find((toy) => toy.uuid === uuid);
  const current = after.find((toy) => toy.uuid === uuid);
  if (!previous) return current;
  const { code = 0, num = 0 } = previous;
  if (!isSpare(previous)) return current ?? after.find((toy) => toy.code === code && isSpare(toy));
  const nextCode = numIn(after, previous) < num ? HeroArtifactLO.get(code)?.nextCode : undefined;
  const isChanged = (toy: Toy): boolean => (toy.code === code ? !!toy.level || hasEntries(toy) : toy.code === nextCode);
  return after.find((toy) => isChanged(toy) && numIn(before, toy) < (toy.num ?? 0)) ?? current;
}

/** Whether the current reply contains this toy's new record. After an exchange that's the toy on the left. */
export const isReplyAboutToy = (uuid?: string): boolean => isReplyAbout<Baptize | Exchange>({ uuid }, { uuidLeft: uuid });

/** Returns the new record of the toy whose entries were rolled. */
export function rolledToy(list: Iterable<Toy> = []): Toy | undefined {
  const toys = [...list];
  return toys.length > 1 ? toys.find(hasEntries) : toys[0];
}

/** Returns the new record of the toy that was reset. */
export function resetToy(list: Iterable<Toy> = []): Toy | undefined {
  const toys = [...list];
  return toys.length > 1 ? toys.find(isOwned) : toys[0];
}

/** Returns the uuid that the toy on the left has after an exchange of entries. `left` is its record before that. */
export function exchangedToy(left: Toy, list: Iterable<Toy> = []): string | undefined {
  const ownedToys = [...list].filter(isOwned);
  if (!hasEntries(left)) return (ownedToys.find(hasEntries) ?? left).uuid;
  const sameRecord = ownedToys.find(({ uuid }) => uuid === left.uuid);
  return (sameRecord ?? ownedToys.findLast((toy) => !hasEntries(toy) && toy.code === left.code))?.uuid;
}
