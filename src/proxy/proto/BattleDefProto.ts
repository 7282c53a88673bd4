import { bool, int64, list, map, message, obj, string, uint32 } from "@/extension/socket/fields";
import { BaseInfo_GameDef_S2C } from "./GameDefProto";

export class Buff_BattleDef_S2C extends message({ xId: uint32, type: uint32, value: int64 }) {}
export class AccountBuff_BattleDef_S2C extends message({ type: uint32, value: int64 }) {}

export class SBattleEntity_BattleDef_S2C extends message({
  entityId: uint32,
  code: uint32,
  /** A `BattleEntityType_Battle_Enum`. */
  type: uint32,
  level: uint32,
  sectionLevel: uint32,
  life: int64,
  lifeMax: int64,
  anger: uint32,
  angerMax: uint32,
  /** By attribute type. */
  attr: map(uint32, int64),
  ext: string,
  /** Id of the skin. */
  dermaCode: uint32,
  skillIds: list(uint32),
  transformLevel: uint32,
}) {}
export class SEquipEntity_BattleDef_S2C extends message({ entityId: uint32, code: uint32, level: uint32 }) {}
export class SBattleTeam_BattleDef_S2C extends message({
  camp: uint32,
  entities: list(obj(() => SBattleEntity_BattleDef_S2C)),
  /** The trainer. */
  destiny: obj(() => SBattleEntity_BattleDef_S2C),
  /** Owner of the team; missing for the computer's. */
  baseInfo: obj(() => BaseInfo_GameDef_S2C),
}) {}
/** The effect of an action on one entity, and the entity's state afterwards. */
export class SBattleRes_BattleDef_S2C extends message({
  entityId: uint32,
  sourceId: uint32,
  value: int64,
  /** Bit set, by `EEffectStatus_Battle_Enum`. */
  status: uint32,
  life: int64,
  shield: int64,
  anger: uint32,
  skillId: uint32,
  effectId: uint32,
  buffAdd: list(obj(() => Buff_BattleDef_S2C)),
  buffRemove: list(uint32),
  buffAccount: list(obj(() => AccountBuff_BattleDef_S2C)),
}) {}
export class SBattleRound_BattleDef_S2C extends message({ round: uint32, results: list(obj(() => SBattleRes_BattleDef_S2C)) }) {}
export class SBattleInfo_BattleDef_S2C extends message({
  uuid: string,
  rounds: list(obj(() => SBattleRound_BattleDef_S2C)),
  battleDt: int64,
  totalRound: uint32,
  resultDraw: bool,
}) {}

export class SEntityResult_BattleDef_S2C extends message({
  entityId: uint32,
  life: int64,
  totalHurt: int64,
  totalCure: int64,
  totalInjury: int64,
}) {}
export class SWchessBattleTeam_BattleDef_S2C extends message({ camp: uint32, entities: list(obj(() => SBattleEntity_BattleDef_S2C)) }) {}
export class MemberInfo_BattleDef_S2C extends message({ info: obj(() => BaseInfo_GameDef_S2C), isDead: bool }) {}
export class SBattleHorse_BattleDef_S2C extends message({ entityId: uint32, code: uint32, level: uint32 }) {}
