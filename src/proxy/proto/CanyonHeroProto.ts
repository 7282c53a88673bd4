import { bool, int32, list, map, message, obj, question, string, uint32 } from "@/extension/socket/fields";
import {
  Equip_GameDef_S2C, Fish_GameDef_S2C, Hero_GameDef_S2C, HeroArtifact_GameDef_S2C, Magical_GameDef_S2C, Rune_GameDef_S2C,
  VehicleInfo_GameDef_S2C,
} from "./GameDefProto";

const heroes = { heroList: list(obj(() => CanyonHeroInfo_CanyonHero_S2C)) };
const changed = { err: int32, ...heroes };

/** A run's copy of a hero, with its equipment at the start of the run. */
export class CanyonHeroInfo_CanyonHero_S2C extends message({
  hero: obj(() => Hero_GameDef_S2C),
  equipList: list(obj(() => Equip_GameDef_S2C)),
  runeList: list(obj(() => Rune_GameDef_S2C)),
  heroArtifactList: list(obj(() => HeroArtifact_GameDef_S2C)),
  isAlive: bool,
  magicalList: list(obj(() => Magical_GameDef_S2C)),
  fishList: list(obj(() => Fish_GameDef_S2C)),
  vehicleInfo: obj(() => VehicleInfo_GameDef_S2C),
}) {}
export class GetCanyonHeroInfo_CanyonHero_C2S extends question({}) {}
export class GetCanyonHeroInfoR_CanyonHero_S2C extends message(changed) {}
export class CanyonHeroListP_CanyonHero_S2C extends message(heroes) {}
export class ClearHeroListP_CanyonHero_S2C extends message({}) {}
export class ChangeFormation_CanyonHero_C2S extends message({ formation: map(uint32, string) }) {}
export class ChangeFormationR_CanyonHero_S2C extends message(changed) {}
export class PutHeroOn_CanyonHero_C2S extends message({ uuid: string, pos: uint32 }) {}
export class PutHeroOnR_CanyonHero_S2C extends message(changed) {}
/** `type`: a `CanyonHeroPutDownType_Canyon_Enum`. */
export class PutHeroDown_CanyonHero_C2S extends message({ uuid: string, type: int32 }) {}
export class PutHeroDownR_CanyonHero_S2C extends message(changed) {}
