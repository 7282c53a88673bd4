import type { BuffResLO } from "@/config/battle";
import type { Dictionary } from "@/extension/basecore/Dictionary";
import type { Vec3 } from "@/extension/utils/PosUtils";
import { BattleEntityType_Battle_Enum as Kind, type EAttrType_Battle_Enum, type EBattleType_Battle_Enum } from "@/proxy/proto/BattleProto";
import {
  BATTLE_NORMAL_SCALE, BattleCampPosType, BattleEntityType, BattleUpdateFlowFlag, DirectionType,
} from "@/rules/battle/BattleClientDef";

/** A buff on an entity. */
export interface BuffData {
  /** Unique in its battle. */
  xId: number;
  type: number;
  value: number;
  config: BuffResLO | undefined;
}

/** The scene's record of a hero, trainer or torch. */
export class BattleEntityData {
  entityType = BattleEntityType.HERO;
  entityId = 0;
  code = 0;
  /** The server's type, which also tells creeps and bosses from heroes. */
  type = Kind.Hero;
  playerId = 0;
  camp = 0;
  campPosType = BattleCampPosType.None;
  battleType: EBattleType_Battle_Enum | undefined;

  level = 1;
  sectionLevel = 0;
  life = 0;
  lifeMax = 0;
  anger = 0;
  angerMax = 0;
  shield = 0;
  /** As the server sends them, for `plainAttr` to convert. Those of `isFake` entities are plain numbers already. */
  attr: Dictionary<EAttrType_Battle_Enum, number> | undefined;
  ext = "";
  skillLst: number[] = [];
  buffs: BuffData[] = [];
  /** Made by the client. */
  isFake = false;

  /** Code of the skin. */
  dermaCode = 0;
  model = "";
  skinType = 0;
  isModelMulTex = false;
  modelScale = 1;
  heroRace = 0;
  scale = BATTLE_NORMAL_SCALE;
  direction = DirectionType.Front;
  pos: Vec3 = { x: 0, y: 0, z: 0 };
  /** Where it stands between its actions. */
  initPos: Vec3 = { x: 0, y: 0, z: 0 };

  visible = true;
  /** Whether it takes part. */
  active = true;
  /** Whether the torch is on. */
  enable = true;
  isDead = false;
  /** How it leaves the field when it dies: a `BattleExpressionDyingType`. */
  exitWay = 0;

  /** The torch's emoji, and the server time in seconds at which its dish runs out. */
  emoji = 0;
  endTime = 0;

  /** Flags of the parts to redraw. Set them when you change the record. */
  updateFlag: number = BattleUpdateFlowFlag.ALL;
}
