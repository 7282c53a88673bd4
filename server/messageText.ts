import { BufferUtils, classInfo } from "@/extension/socket/BufferUtils";
import type { Fill, MessageClass } from "@/extension/socket/fields";

/** Has `JSON.stringify` write a message's lists, which can be any iterables, as arrays. */
export const listsAsArrays = (_key: string, value: unknown): unknown =>
  value instanceof Object && Symbol.iterator in value ? [...(value as Iterable<unknown>)] : value;

/** JSON for saving, by field names: the next version may number them otherwise. */
export function toText<M extends object>(cls: MessageClass<M>, fields: Fill<M>): string {
  const info = classInfo(cls as MessageClass);
  return JSON.stringify(BufferUtils.decode(info, BufferUtils.encode(info, fields)), listsAsArrays);
}

/** Reads what `toText` wrote. Returns nothing if the message has changed too much since. */
export function fromText<M extends object>(cls: MessageClass<M>, text: string): M | undefined {
  const info = classInfo(cls as MessageClass);
  try {
    // Older versions saved the encoded bytes.
    const body = text.startsWith("{") ? BufferUtils.encode(info, JSON.parse(text) as object) : Buffer.from(text, "base64");
    return BufferUtils.decode(info, body) as M;
  } catch {
    return undefined;
  }
}
