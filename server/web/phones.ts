import { randomInt } from "node:crypto";
import type { Triple } from "@/config/table";
import { redeemRewardP_PlayerInfo_S2C } from "@/proxy/proto/PlayerInfoProto";
import { attempt } from "../attempt";
import type { Player } from "../Player";
import { profile } from "../profile";
import { settle, type Settled } from "../settle";
import { constant } from "../tables";
import type { World } from "../World";

const PHONE = /^\d{7,15}$/;
/** How long a code is valid. */
const VALID_SECONDS = 300;
/** How often a code may be entered. */
const TRIES = 5;
/** Phones that can have a valid code at once. */
const MAX_CODES = 1000;

/** Valid codes by phone. */
const codes = new WeakMap<World, Map<string, { code: string; end: number; tries: number }>>();

/** Creates a code for a phone. The local page shows it in place of a text message. */
export function sendCode(world: World, phone: string): string | undefined {
  if (!PHONE.test(phone)) return undefined;
  const codesByPhone = codes.get(world) ?? new Map<string, never>();
  codes.set(world, codesByPhone);
  const code = String(randomInt(100000, 1000000));
  // The newest code comes last.
  codesByPhone.delete(phone);
  codesByPhone.set(phone, { code, end: world.now + VALID_SECONDS, tries: TRIES });
  const [oldest] = codesByPhone.keys();
  if (codesByPhone.size > MAX_CODES) codesByPhone.delete(oldest!);
  return code;
}

/** Checks a phone's code and saves the phone as proven. */
export function checkCode(world: World, player: Player, phone: string, code: string): boolean {
  const sent = codes.get(world)?.get(phone);
  if (!sent || sent.end < world.now || !sent.tries) return false;
  sent.tries--;
  if (sent.code !== code) return false;
  codes.get(world)!.delete(phone);
  profile(player).provenPhone = phone;
  return true;
}

/** Binds a phone to the account and returns the reward for it. */
export function bindPhone(player: Player, phone: string): Settled["clientReward"] {
  profile(player).phone = phone;
  return settle(player, [], constant<Triple[]>("BindPhoneReward")).clientReward;
}

/** Binds a phone by its code, for the platform's own screen. */
export function bindByPlatform(world: World, player: Player, phone: string, code: string): boolean {
  if (profile(player).phone || !checkCode(world, player, phone, code)) return false;
  attempt(() => world.push(player, redeemRewardP_PlayerInfo_S2C, { clientReward: bindPhone(player, phone) }));
  world.markChanged(player);
  return true;
}
