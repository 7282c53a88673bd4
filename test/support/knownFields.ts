import { classInfo } from "@/extension/socket/BufferUtils";
import type { MessageClass } from "@/extension/socket/fields";

/** What the server keeps for itself in records that it also sends. */
const OWN = [
  "ClearHomeR.beDisturbDt", "GuildWinner.id", "Magical.eaten", "Magical.eatenByReform", "SBattleTeam.lives", "SBattleTeam.names",
];

/**
 * Returns the names that a message, and the first entry of each list in it, has beyond its fields. Records fill messages by their names,
 * and what a message doesn't know is left out without a word.
 */
export function unknownFields(cls: MessageClass, message: object): string[] {
  const { descriptor } = classInfo(cls);
  const fields = new Map(Array.from(descriptor ?? [], ([, field]) => [field.n, field]));
  return Object.entries(message).flatMap(([name, value]: [string, unknown]) => {
    const field = fields.get(name);
    const place = `${cls.name.split("_")[0]}.${name}`;
    if (!field) return value == null || OWN.includes(place) ? [] : place;
    if (!field.refCls || !(value instanceof Object)) return [];
    const [first] = Symbol.iterator in value ? (value as Iterable<unknown>) : [value];
    const nested = field.vbt === undefined ? first : (first as [unknown, unknown] | undefined)?.[1];
    return nested instanceof Object ? unknownFields(field.refCls, nested) : [];
  });
}
