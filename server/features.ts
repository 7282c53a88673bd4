import { UnlockLO } from "@/config/system";
import type { MODULE_Common_Enum as Feature, UnlockType_Common_Enum as UnlockType } from "@/proxy/proto/CommonProto";
import { DAY } from "@/rules/serverZone";
import { meets, type Progress, unlockValues } from "@/rules/unlocks";
import { guildOf } from "./guild/guilds";
import { summoner } from "./hero/summoner";
import { challengeInfo } from "./modes/hangUp";
import type { Player } from "./Player";
import { profile } from "./profile";
import { rows } from "./tables";
import type { World } from "./World";

/** What a player has reached, as far as locks ask for it. */
export const standing = (player: Player, world: World): Progress => ({
  level: player.holdings.level,
  vipLevel: profile(player).vipLevel,
  guildLevel: guildOf(player, world)?.level ?? 0,
  section: challengeInfo(player).sectionId!,
  roleSection: summoner(player).sectionLevel,
  openDay: Math.floor((world.now - world.openDt) / DAY) + 1,
});

/** Whether a player has unlocked a feature. Those without a row are open. */
export function isUnlocked(feature: Feature | null, player: Player, world: World): boolean {
  const unlock = feature && rows(UnlockLO).get(feature);
  if (!unlock) return true;
  return meets(standing(player, world), unlock.lockType as UnlockType, unlockValues(unlock));
}
