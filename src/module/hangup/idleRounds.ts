import type { HangUpCompetitionLO, HangUpCreepLO, HangUpLO } from "@/config/hangup";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { Dictionary } from "@/extension/basecore/Dictionary";
import { i18n } from "@/extension/language/i18n";
import {
  BattleEntityType_Battle_Enum as Kind, EAttrType_Battle_Enum as Attr, EBattleSide_Battle_Enum as Side,
  type EBattleType_Battle_Enum as BattleType,
} from "@/proxy/proto/BattleProto";
import { HangUpSystemSectionType_HangUpSystem_Enum as SectionType } from "@/proxy/proto/HangUpSystemProto";
import {
  AI_TORCH_ENTITY_ID, AI_TORCH_ENTITY_SKILL_ID, BATTLE_TORCH_GUIDE_POS, BattleAIMode, BattleCampPosType, BattleEntityType,
  BattlePosConfigType,
} from "@/rules/battle/BattleClientDef";
import { sideOf } from "@/rules/battle/entityId";
import { idleTables } from "@/rules/idleTables";
import { BattleAIUtils } from "../battle/ai/BattleAIUtils";
import { type BattleCustomParamsVo, BattleEnterSceneType } from "../battle/vos/BattleCustomParamsVo";
import type { BattleEntityData } from "../battle/vos/BattleEntityData";
import type { BattleVo } from "../battle/vos/BattleVo";
import { HangupPathUtils } from "./HangupPathUtils";

export enum HangUpBattleType {
  Normal = 1,
  ChapterBoss = 2,
  Tower = 3,
  Box = 4,
}

/** Sections end with a tower and a box, but not the first two. A section of a single round is the fight with a chapter's boss. */
export function roundType(section: number, round: number, rounds: number): HangUpBattleType {
  if (rounds <= 1) return HangUpBattleType.ChapterBoss;
  if (section <= 2) return HangUpBattleType.Normal;
  if (round === rounds) return HangUpBattleType.Box;
  return round === rounds - 1 ? HangUpBattleType.Tower : HangUpBattleType.Normal;
}

/** Values of the player's torch for a battle. */
export interface Torch {
  battleType: BattleType;
  playerId: number;
  /** Code of the turret; 0 for none. */
  code: number;
  /** Whether the torch attacks by itself. */
  enable: boolean;
  attack: number;
  endTime: number;
  emoji: number;
  visible: boolean;
  dermaCode: number;
  model: string;
  modelScale: number;
}

/** Returns the torch's entity for a battle that the client calculates. */
export function torchEntity({ battleType, playerId, code, attack, ...torch }: Torch): BattleEntityData {
  const row = code ? idleTables(battleType).Turret.get(code) : null;
  const attr = new Dictionary<Attr, number>();
  attr.add(Attr.Atk, attack);
  attr.add(Attr.Life, 1000);
  attr.add(Attr.Defence, 1000);
  attr.add(Attr.Anger, 50);
  attr.add(Attr.Speed, row?.frequence ?? 0);
  const entity = BattleAIUtils.createEntity(
    battleType, BattlePosConfigType.Hangup, BattleCampPosType.Left, code, playerId, AI_TORCH_ENTITY_ID, BattleEntityType.TORCH, attr,
  )!;
  return Object.assign(entity, torch, { skillLst: [AI_TORCH_ENTITY_SKILL_ID, ...(row?.skill ? [row.skill] : [])] });
}

const teamOf = ({ teams }: BattleVo, side: Side) => [...(teams.get(side - 1)?.entities ?? [])];

interface Round {
  section: HangUpLO | HangUpCompetitionLO;
  /** Number of the round in its section. */
  round: number;
  creeps: HangUpCreepLO | null;
  background: string;
  torch: BattleEntityData;
}

/** Prepares an idle battle and adds the torch. Returns the parameters for showing it. */
export function prepareRound(battle: BattleVo, { section, round, creeps, background, torch }: Round): BattleCustomParamsVo {
  const { id: sectionId, sectionType } = section;
  const isAlone = !teamOf(battle, Side.EBattleSideAttack).length;
  if (sectionType === SectionType.Normal) battle.aiMode = BattleAIMode.ONLY_TORCH;
  else battle.aiMode = isAlone ? BattleAIMode.GUIDE : BattleAIMode.NORMAL;
  battle.bgPath = ResPathUtils.getShuzhiPath(background);
  battle.maxRound = creeps?.battleRound ?? battle.maxRound;
  battle.posConfigType = BattlePosConfigType.Hangup;
  if (battle.aiMode === BattleAIMode.GUIDE) {
    const [x, y] = BATTLE_TORCH_GUIDE_POS;
    Object.assign(torch, { pos: { x, y, z: 0 }, initPos: { x, y, z: 0 } });
  }
  battle.aiEntitys.clear();
  battle.aiEntitys.add(torch);

  const params = (delayEnd?: number): BattleCustomParamsVo => ({
    battleType: battle.battleType,
    bossDescCode: 0,
    enterType: BattleEnterSceneType.LeftStand_RightMove,
    args: { sectionType, sectionId, round, delayEnd },
  });
  if (!creeps) return { ...params(), enterType: undefined };
  switch (roundType(sectionId, round, section.round?.length ?? 0)) {
    case HangUpBattleType.ChapterBoss: {
      const boss = teamOf(battle, Side.EBattleSideDefence).find(({ type }) => type === Kind.Boss);
      battle.posConfigType = BattlePosConfigType.HangupBoss;
      const bossHpInfo = { name: "BOSS", icon: HangupPathUtils.getUIPath("common_icon_boss") };
      return { ...params(boss ? 0.5 : undefined), bossHpInfo, bossTips: "", bossDescCode: boss?.code ?? 0 };
    }
    case HangUpBattleType.Tower:
      return {
        ...params(0.5),
        bossHpInfo: { name: i18n("BOSS关"), icon: HangupPathUtils.getUIPath("common_icon_boss") },
        bossTips: "ui_Bosslaixi_1",
      };
    case HangUpBattleType.Box:
      return {
        ...params(0.5),
        enterType: BattleEnterSceneType.Normal,
        bossHpInfo: { name: i18n("奖励"), icon: HangupPathUtils.getUIPath("common_icon_bxg") },
      };
    default:
      return params(isAlone ? 0 : -0.5);
  }
}

/** Returns the remaining lives of the attacking side by entity. */
export function attackersLives(battle: BattleVo): Dictionary<number, number> {
  const lives = new Dictionary<number, number>();
  for (const [id, life] of battle.entityLifeResult) if (sideOf(id) === Side.EBattleSideAttack) lives.add(id, life);
  return lives;
}
