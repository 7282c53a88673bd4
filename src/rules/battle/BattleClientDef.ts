import { EBattleSide_Battle_Enum as Side, PositionType_Battle_Enum as PositionType } from "@/proxy/proto/BattleProto";

/** Parts of an entity that its model still has to redraw. */
export enum BattleUpdateFlowFlag {
  POSITION = 1, UI_INFO = 2, MODLE = 4, BUFF = 8, VISIBLE = 16, LAYER = 32, COLOR = 64, ALL = 127,
}

export const BATTLE_MAX_SPEED_RATE = 2;
/** Dividing it by a turret's frequency gives the seconds between two shots of the torch. */
export const BATTLE_DEFAULT_TIME_SCALE = 1.2;
export const BATTLE_BOSS_SCALE = 1.5;
export const BATTLE_NORMAL_SCALE = 1;

/** Layout of the entities. */
export enum BattlePosConfigType { Normal, Hangup, HangupBoss, Canyon }

/** Sides of the screen. */
export enum BattleCampPosType { Left, Right, None }

/** Facing, as the sign of horizontal offsets. */
export enum DirectionType { Front = 1, Back = -1 }

export enum BattleEntityType { HERO, TORCH, SUMMONER }

/** Who decides a battle: the server; the server, with the torch for show; the torch alone, in the guide; the client's simulation. */
export enum BattleAIMode { NONE, ONLY_TORCH, GUIDE, NORMAL }

export enum BattleAIDamageType { NONE, SKILL_ATTACK }

export enum BattleAITriggerEntityType { SKILL, BUFF }

export enum BattleWinWay { Normal, Guide }

export enum BattleAIEntityStatusFlag { DIZZINESS = 1, SILENCE = 2, FROZEN = 4, IMPRISONED = 16 }

/** Combinations of flags that prevent acting, anger skills and plain attacks. */
export enum BattleAIEntityStatus { NORMAL = 0, NO_ATTACK = 13, NO_SKILL = 7, NO_NORMAL = 16 }

/** A tap on the scene, or a change of the torch's attack, turret, emoji or switch. */
export enum BattleUserCmdType { TORCH_ATTACK, TORCH_ATTACK_CHANGED }

/** Ids of the player's torch in idle battles, of its plain attack, and of the canyon's own entity. */
export const AI_TORCH_ENTITY_ID = 1197;
export const AI_TORCH_ENTITY_SKILL_ID = 1000;
export const AI_CANYON_ENTITY_ID = 1198;

export const BATTLE_ENTITY_EVENT = "BATTLE_ENTITY_EVENT";

/** Positions in scene units from the battle's centre, y up. Keys are the side's digit followed by the position. */
type SlotTable = Readonly<Record<number, readonly [x: number, y: number]>>;

export const BATTLE_ENTITY_POS: SlotTable = {
  0: [0, 0], 10: [0, 0], 20: [0, 0],
  11: [-124, -57], 12: [-124, -224], 13: [-286, 30], 14: [-286, -142], 15: [-286, -311],
  21: [140, -57], 22: [140, -224], 23: [250, 30], 24: [250, -142], 25: [250, -311],
};

export const BATTLE_ENTITY_POS_HANGUP: SlotTable = {
  0: [0, 0], 10: [0, 0], 20: [0, 0],
  11: [-124, -57], 12: [-124, -220], 13: [-286, 11], 14: [-286, -153], 15: [-286, -309],
  21: [130, -57], 22: [130, -215], 23: [271, 64], 24: [286, -144], 25: [273, -314],
};

/** Leaves room for the boss. */
export const BATTLE_ENTITY_POS_HANGUP_BOSS: SlotTable = { ...BATTLE_ENTITY_POS_HANGUP, 24: [225, -128] };

export const BATTLE_ENTITY_POS_CANYON: SlotTable = {
  0: [0, 0], 10: [0, 0], 20: [0, 0],
  11: [-105, 50], 12: [-105, -150], 13: [-280, 140], 14: [-200, -50], 15: [-280, -260],
  21: [140, 170], 22: [120, 50], 23: [100, -50], 24: [120, -150], 25: [140, -270],
  26: [290, 220], 27: [265, 70], 28: [290, -50], 29: [265, -170], 210: [290, -320],
  198: [-360, -50], 298: [345, -50],
};

/** Positions for entity ids that end in 97 or 99, in all layouts. */
export const BATTLE_TORCH_ENTITY_POS: SlotTable = {
  0: [0, 0], 197: [-230, 150], 199: [-230, 150], 297: [296, 250], 299: [296, 250],
};
export const BATTLE_TORCH_GUIDE_POS = [-170, -62] as const;

export const BATTLE_MAGICAL_ENTITY_POS: SlotTable = {
  0: [0, 0], 10: [0, 0], 11: [-310, -450], 12: [-240, -450], 13: [-170, -450], 14: [-100, -450],
  20: [0, 0], 21: [100, 450], 22: [0, 0], 23: [0, 0], 24: [0, 0],
};

export const BATTLE_EFFECT_POS: SlotTable = {
  11: [-128, -62], 12: [-211, -62], 13: [-250, -62], 21: [113, -62], 22: [211, -62], 23: [250, -62],
};

/** The slots of each side. */
export const FIGHT_POS = {
  [PositionType.Normal]: {
    0: [0, 0, 100],
    [Side.EBattleSideAttack]: [0, 11, 12, 13, 14, 15],
    [Side.EBattleSideDefence]: [0, 21, 22, 23, 24, 25],
  },
} as const;
