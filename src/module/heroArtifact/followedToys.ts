import type { HeroArtifact_GameDef_S2C as Toy } from "@/proxy/proto/GameDefProto";
import type {
  HeroArtifactBaptize_HeroArtifact_C2S as Baptize, HeroArtifactBaptizeExchange_HeroArtifact_C2S as Exchange,
} from "@/proxy/proto/HeroArtifactProto";
import { isReplyAbout } from "@/proxy/proxy";

// Entries are a toy's random attributes. Unchanged toys share the record of their stack, others have their own. So a change of its entries
// can move a toy to another record.

export const hasEntries = ({ baptizeAttr }: Toy): boolean => !!baptizeAttr?.length;

const isOwned = ({ num = 0 }: Toy): boolean => num > 0;

/** Finds a changed toy that wasn't among the known ones, as it has just left its stack. */
export const findUnstacked = (code: number | undefined, known: readonly Toy[], toys: readonly Toy[]): Toy | undefined =>
  toys.find((toy) => toy.code === code && (!!toy.level || hasEntries(toy)) && known.every(({ uuid }) => uuid !== toy.uuid));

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
  const toys = [...list];
  if (!hasEntries(left)) return (toys.find(hasEntries) ?? left).uuid;
  const ownedToys = toys.filter(isOwned);
  const sameRecord = ownedToys.find(({ uuid }) => uuid === left.uuid);
  return (sameRecord ?? ownedToys.findLast((toy) => !hasEntries(toy) && toy.code === left.code))?.uuid;
}
