import { AvatarLO } from "@/config/hero";
import { LogMgr } from "@/extension/log/LogMgr";
import type { Vec3 } from "@/extension/utils/PosUtils";
import type { SBattleEntity_BattleDef_S2C } from "@/proxy/proto/BattleDefProto";
import {
  BattleEntityType_Battle_Enum as Kind, EBattleSide_Battle_Enum as Side, EBattleType_Battle_Enum as BattleType,
} from "@/proxy/proto/BattleProto";
import {
  BATTLE_BOSS_SCALE, BATTLE_NORMAL_SCALE, BATTLE_TORCH_GUIDE_POS, BattleAIMode, BattleCampPosType as Camp, BattleEntityType,
} from "@/rules/battle/BattleClientDef";
import { IDLE_BATTLES } from "../BattleModule";
import { BattleExpressionDyingType as Exit } from "../expression/BattleExpressionDyingType";
import { BattleEnterSceneType as Enter } from "../vos/BattleCustomParamsVo";
import { BattleEntityData } from "../vos/BattleEntityData";
import type { BattleTeamData } from "../vos/BattleTeamData";
import type { BattleVo } from "../vos/BattleVo";
import { BattleUtils } from "./BattleUtils";

/** Skills whose owner is hidden at first. */
const HIDING_SKILLS = [11001040, 11002040];
export const SUMMONER_AVATAR = 100001;
/** How enemies in idle stages disappear, by type of model. */
const EXITS = [Exit.FlyExit, Exit.CrystalTower, Exit.Crystal, Exit.FlyExit];

interface Place {
  battle: BattleVo;
  team: BattleTeamData;
  side: Camp;
}

/** Returns the scene's records of a battle's teams, and of their members. These wait off the screen. */
export function teamRecords(battle: BattleVo): { teams: BattleTeamData[]; members: BattleEntityData[] } {
  const isMirrored = BattleUtils.isBattleCampPosChanged(battle);
  const teams: BattleTeamData[] = [];
  const members: BattleEntityData[] = [];
  for (const sent of battle.teams) {
    const side = (sent.camp === Side.EBattleSideDefence) === isMirrored ? Camp.Left : Camp.Right;
    const team = BattleUtils.getTeamInfo(sent, side);
    if (battle.menberInfo) team.menberList = battle.menberInfo;
    teams.push(team);
    const place = { battle, team, side };
    for (const entity of sent.entities ?? []) members.push(heroRecord(entity, place));
    if (sent.destiny) members.push(summonerRecord(sent.destiny, place));
  }
  return { teams, members };
}

/** Returns the scene's record of a hero or creep. */
function heroRecord(entity: SBattleEntity_BattleDef_S2C, place: Place): BattleEntityData {
  const data = record(entity, place);
  const { battleType } = place.battle;
  data.active = data.type !== Kind.CallEntity;
  data.visible &&= !data.skillLst.some((skill) => HIDING_SKILLS.includes(skill));
  data.heroRace = BattleUtils.getHeroCfg(data.code)?.race ?? 0;
  applyAvatar(data, BattleUtils.getAvatarCfg(data.code, battleType, data.dermaCode));
  const isIdleEnemy = battleType === BattleType.EBattleTypeHangUpSystem && data.camp === Side.EBattleSideDefence;
  if (isIdleEnemy) data.exitWay = EXITS[data.skinType] ?? Exit.Normal;
  return data;
}

/** Returns the scene's record of a team's trainer. */
function summonerRecord(entity: SBattleEntity_BattleDef_S2C, place: Place): BattleEntityData {
  const data = record(entity, place);
  data.entityType = BattleEntityType.SUMMONER;
  // Idle battles show the trainer as the torch already.
  data.visible = !place.battle.aiEntitys.length;
  applyAvatar(data, AvatarLO.get(data.dermaCode || SUMMONER_AVATAR));
  return data;
}

function record(entity: SBattleEntity_BattleDef_S2C, { battle, team, side }: Place): BattleEntityData {
  const { entityId = 0, type = Kind.Hero, life = 0 } = entity;
  return Object.assign(new BattleEntityData(), {
    entityId, type, life,
    battleType: battle.battleType,
    playerId: team.playerId,
    camp: team.camp,
    campPosType: side,
    code: entity.code ?? 0,
    level: entity.level ?? 1,
    sectionLevel: entity.sectionLevel ?? 0,
    lifeMax: entity.lifeMax ?? life,
    anger: entity.anger ?? 0,
    angerMax: entity.angerMax ?? 0,
    attr: entity.attr,
    ext: entity.ext ?? "",
    dermaCode: entity.dermaCode ?? 0,
    skillLst: [...(entity.skillIds ?? [])],
    direction: BattleUtils.getDirectionByID(side),
    scale: type === Kind.Boss ? BATTLE_BOSS_SCALE : BATTLE_NORMAL_SCALE,
    visible: life > 0,
    // Off the screen until it enters.
    pos: { x: -1000, y: -1000, z: 0 },
    initPos: BattleUtils.GetPosByID(entityId, battle.posConfigType, side, { x: 0, y: 0, z: 0 }),
  });
}

function applyAvatar(data: BattleEntityData, avatar: AvatarLO | null): void {
  if (!avatar) return LogMgr.logWarning("未配置外观", data.code, data.battleType, data.dermaCode);
  data.model = avatar.model;
  data.skinType = avatar.type;
  data.isModelMulTex = avatar.isMulTex === 1;
  data.modelScale = avatar.size / 100;
}

/** Puts everybody in his place, except for those who are to walk in. */
export function placeEntities(battle: BattleVo, members: readonly BattleEntityData[], enterType?: Enter): void {
  const walkingSides = sidesWalkingIn(battle.battleType, enterType);
  for (const member of members) if (!walkingSides.includes(member.campPosType)) member.pos = { ...member.initPos };
  for (const torch of battle.aiEntitys) {
    torch.initPos = torchPlace(torch, battle);
    torch.pos = { ...torch.initPos };
  }
}

function sidesWalkingIn(battleType: BattleType, enterType = Enter.Normal): Camp[] {
  if (enterType === Enter.LeftStand_RightMove) return [Camp.Right];
  if (enterType === Enter.LeftMove_RightStand) return [Camp.Left];
  return IDLE_BATTLES.includes(battleType) ? [] : [Camp.Left, Camp.Right];
}

function torchPlace({ entityId, campPosType }: BattleEntityData, { aiMode, posConfigType }: BattleVo): Vec3 {
  const [x, y] = BATTLE_TORCH_GUIDE_POS;
  if (aiMode === BattleAIMode.GUIDE) return { x, y, z: 0 };
  return BattleUtils.GetPosByID(entityId, posConfigType, campPosType, { x: 0, y: 0, z: 0 });
}
