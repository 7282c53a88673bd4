import { BufferUtils, classInfo } from "@/extension/socket/BufferUtils";
import type { MessageClass } from "@/extension/socket/fields";
import type { Frame } from "@/extension/socket/Frame";
import { ErrorCode, refuse } from "./errors";
import type { Family } from "./Family";
import { isUnlocked } from "./features";
import type { Session } from "./Session";

/** Requests allowed before the login. */
const LOGINS = ["Login", "LoginGame"];

interface Reply {
  cls: MessageClass;
  fields: { err?: number };
}

/** Has a request handled by its family, and returns the reply. Refuses what no family handles, and what the player may not request. */
export function handle({ module, command, body }: Frame, families: readonly Family[], session: Session): Reply {
  const family = families.find((candidate) => candidate.module === module) ?? refuse(ErrorCode.NotBuilt);
  // Commands count from 1, and a reply follows its request.
  const request = family.commands[command - 1];
  const reply = family.commands[command];
  const handler = request && family.handlers[request.name];
  if (!handler) return refuse(ErrorCode.NotBuilt);
  if (!LOGINS.includes(request.name)) checkRights(family, request.name, session);
  const fields = handler(read(request.cls, body), session) ?? {};
  return { cls: reply!.cls, fields };
}

/** Refuses players who haven't logged in, or haven't unlocked the request. */
function checkRights({ feature, locks = {} }: Family, request: string, { player, world }: Session): void {
  const neededFeature = request in locks ? locks[request]! : feature;
  if (!isUnlocked(neededFeature, player, world)) refuse(ErrorCode.Locked);
}

function read(cls: MessageClass, body: Uint8Array): object {
  try {
    const message = BufferUtils.decode(classInfo(cls), body);
    if (isSound(message)) return message;
  } catch {}
  return refuse(ErrorCode.BadRequest);
}

/** A negative number in an unsigned field arrives as a huge one. */
function isSound(value: unknown): boolean {
  if (typeof value === "number") return Number.isSafeInteger(value);
  if (!(value instanceof Object)) return true;
  return Array.from(Symbol.iterator in value ? (value as Iterable<unknown>) : Object.values(value)).every(isSound);
}
