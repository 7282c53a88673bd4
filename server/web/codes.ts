import { redeemRewardP_PlayerInfo_S2C } from "@/proxy/proto/PlayerInfoProto";
import { codes } from "../../data/activity/codes";
import { attempt } from "../attempt";
import { type Player, records } from "../Player";
import { profile } from "../profile";
import { settle } from "../settle";
import type { World } from "../World";

enum Outcome { Unknown, Done, Repeated, LowVip = 6 }
export const INVALID_CODE = 9;
const redeemed = records("Redeem", () => ({ codes: [] as string[] }));

/** Gives a code's reward, once per player. Case doesn't matter. */
export function redeemCode(world: World, player: Player, typed: string): number {
  const code = typed.trim().toUpperCase();
  const known = codes.find((one) => one.code === code);
  if (!known) return Outcome.Unknown;
  const own = redeemed(player);
  if (own.codes.includes(code)) return Outcome.Repeated;
  if (profile(player).vipLevel < (known.vip ?? 0)) return Outcome.LowVip;
  attempt(() => {
    const { clientReward } = settle(player, [], known.rewards);
    redeemed(player).codes.push(code);
    world.push(player, redeemRewardP_PlayerInfo_S2C, { clientReward });
  });
  world.markChanged(player);
  return Outcome.Done;
}
