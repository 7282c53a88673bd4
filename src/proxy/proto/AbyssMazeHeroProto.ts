import { bool, int32, list, map, message, obj, question, string, uint32, uint64 } from "@/extension/socket/fields";
import {
  Equip_GameDef_S2C, Fish_GameDef_S2C, Hero_GameDef_S2C, HeroArtifact_GameDef_S2C, Magical_GameDef_S2C, Rune_GameDef_S2C,
  SClientCost_GameDef_S2C, VehicleInfo_GameDef_S2C,
} from "./GameDefProto";

const heroes = { heroList: list(obj(() => AbyssMazeHeroInfo_AbyssMazeHero_S2C)) };
/** Hero uuids by position. */
const formation = map(uint32, string);
const placed = { err: int32, formation };

/**
 * The run's copy of a hero, with its equipment at that time. `bloodvolume` is the remaining life, `resurrectionnum` the number of revivals.
 */
export class AbyssMazeHeroInfo_AbyssMazeHero_S2C extends message({
  hero: obj(() => Hero_GameDef_S2C),
  equipList: list(obj(() => Equip_GameDef_S2C)),
  runeList: list(obj(() => Rune_GameDef_S2C)),
  heroArtifactList: list(obj(() => HeroArtifact_GameDef_S2C)),
  isAlive: bool,
  magicalList: list(obj(() => Magical_GameDef_S2C)),
  bloodvolume: uint64,
  resurrectionnum: uint32,
  fishList: list(obj(() => Fish_GameDef_S2C)),
  vehicleInfo: obj(() => VehicleInfo_GameDef_S2C),
}) {}
export class GetAbyssMazeHeroInfo_AbyssMazeHero_C2S extends question({}) {}
export class GetAbyssMazeHeroInfoR_AbyssMazeHero_S2C extends message({ err: int32, ...heroes }) {}
export class PutHeroOn_AbyssMazeHero_C2S extends message({ uuid: string, pos: uint32 }) {}
export class PutHeroOnR_AbyssMazeHero_S2C extends message(placed) {}
export class PutHeroDown_AbyssMazeHero_C2S extends message({ uuid: string }) {}
export class PutHeroDownR_AbyssMazeHero_S2C extends message(placed) {}
export class ChangeFormation_AbyssMazeHero_C2S extends message({ formation }) {}
export class ChangeFormationR_AbyssMazeHero_S2C extends message(placed) {}
export class Resurrection_AbyssMazeHero_C2S extends message({ uuids: list(string) }) {}
export class ResurrectionR_AbyssMazeHero_S2C extends message({ err: int32, ...heroes, clientCost: obj(() => SClientCost_GameDef_S2C) }) {}
/** Copies the player's heroes again, to choose a run's team from. */
export class ClearHeroList_AbyssMazeHero_C2S extends message({}) {}
export class ClearHeroListR_AbyssMazeHero_S2C extends message({ err: int32, ...heroes }) {}
/** The run's heroes after a change. */
export class AbyssMazeHeroListP_AbyssMazeHero_S2C extends message(heroes) {}
