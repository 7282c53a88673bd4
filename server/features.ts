import { UnlockLO } from "@/config/system";
import { DAY } from "@/rules/serverZone";
import { MODULE_Common_Enum as Feature, type UnlockType_Common_Enum as UnlockType } from "@/proxy/proto/CommonProto";
import { meetsNeed, type Standing, UNLOCK_NEEDS, unlockValues } from "@/rules/unlocks";
import { guildOf } from "./guilds";
import { challengeInfo } from "./hangUp";
import type { Player } from "./Player";
import { profile } from "./profile";
import { summoner } from "./summoner";
import { rows } from "./tables";
import type { World } from "./World";

/** The feature that the requests of a family belong to, or a single one of them. */
const FEATURES: Readonly<Record<string, Feature>> = {
  BattleFormation: Feature.BattleFormation1,
  Canyon: Feature.Canyon,
  Chat: Feature.Chat,
  CrystalTower: Feature.CrystalTower,
  DailyFortress: Feature.DailyFortress,
  EndlessTower: Feature.EndlessTower,
  Equip: Feature.Equip,
  Gashapon: Feature.HeroGaCha,
  "Hero.AwakeHero": Feature.HeroAwaken,
  "Hero.BindVoidHero": Feature.HeroVoid,
  "Hero.HeroFoster": Feature.HeroFoster,
  "Hero.HeroFosterUpGrade": Feature.HeroFoster,
  "Hero.HeroUpGrade": Feature.HeroUpGrade,
  "Hero.HeroUpSection": Feature.HeroUpSection,
  "Hero.HeroUpStar": Feature.HeroUpStar,
  HeroArtifact: Feature.HeroArtifact,
  HeroDerma: Feature.HeroDerma,
  Magical: Feature.Magical,
  Rune: Feature.Rune,
  "Rune.CombineRune": Feature.RuneCombine,
  Shop: Feature.Shop,
  "Summoner.ActivateDestiny": Feature.SummonerDestiny,
  "Summoner.ChangeDestinyFormation": Feature.SummonerDestiny,
  "Summoner.UpGradeSummoner": Feature.SummonerUpGrade,
  "Summoner.UpSectionSummoner": Feature.SummonerUpSection,
  SummonerDerma: Feature.SummonerDerma,
  SummonerTitle: Feature.SummonerTitle,
  Task: Feature.Task,
  TouchGoldHand: Feature.TouchGoldHand,
  ToyMaker: Feature.ToyMaker,
  TransformHero: Feature.HeroTransform,
  TrialBoss: Feature.TrialBoss,
  Vehicle: Feature.Vehicle,
};

export const standing = (player: Player, world: World): Standing => ({
  level: player.holdings.level,
  vipLevel: profile(player).vipLevel,
  guildLevel: guildOf(player)?.level ?? 0,
  section: challengeInfo(player).sectionId!,
  roleSection: summoner(player).sectionLevel,
  openDay: Math.floor((world.now - world.openDt) / DAY) + 1,
});

/** Whether a request, such as "Hero.HeroUpStar", belongs to a feature that the player has opened. */
export function isOpen(request: string, player: Player, world: World): boolean {
  const unlock = rows(UnlockLO).get(FEATURES[request] ?? FEATURES[request.split(".")[0]!]);
  if (!unlock) return true;
  const now = standing(player, world);
  return UNLOCK_NEEDS[unlock.lockType as UnlockType].every((need, i) => meetsNeed(need, unlockValues(unlock)[i] ?? 0, now[need]));
}
