import type { EBattleType_Battle_Enum } from "@/proxy/proto/BattleProto";

/** How the two sides enter the scene. */
export enum BattleEnterSceneType { Normal, LeftStand_RightMove, LeftMove_RightStand }

/** How one battle, or the replay of one, is presented. */
export interface BattleCustomParamsVo {
  enterType?: BattleEnterSceneType;
  /** For a replay: the original battle's type. */
  battleType?: EBattleType_Battle_Enum;
  /** Whether the player is still where the replay was requested. */
  isAwaited?(): boolean;
  /** Code of the boss that is introduced at the start. */
  bossDescCode?: number;
  /** For the boss's life bar. */
  bossHpInfo?: { name: string; icon: string };
  /** Name of the boss's warning animation. */
  bossTips?: string;
  args?: {
    sectionType?: number;
    sectionId?: number;
    round?: number;
    /** Seconds added to the pause at the end. */
    delayEnd?: number;
    icon?: string;
  };
}
