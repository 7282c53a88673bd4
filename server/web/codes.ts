import { redeemRewardP_PlayerInfo_S2C } from "@/proxy/proto/PlayerInfoProto";
import { codes } from "../../data/activity/codes";
import { attempt } from "../attempt";
import type { Player } from "../Player";
import { profile } from "../profile";
import { records } from "../records";
import { settle } from "../settle";
import type { World } from "../World";

/** Answers that the client knows. */
enum Outcome { Unknown, Done, Repeated, LowVip = 6 }
export const INVALID_CODE = 9;

const redeemed = records("Redeem", () => ({ codes: [] as string[] }));

/** Gives a code's reward, once per player. Case doesn't matter. */
export function redeemCode(world: World, player: Player, typed: string): number {
  const code = typed.trim().toUpperCase();
  const gift = codes.find((candidate) => candidate.code === code);
  if (!gift) return Outcome.Unknown;
  if (redeemed(player).codes.includes(code)) return Outcome.Repeated;
  if (profile(player).vipLevel < (gift.vip ?? 0)) return Outcome.LowVip;
  attempt(() => {
    const { clientReward } = settle(player, [], gift.rewards);
    redeemed(player).codes.push(code);
    world.push(player, redeemRewardP_PlayerInfo_S2C, { clientReward });
  });
  world.markChanged(player);
  return Outcome.Done;
}
