import type { EBattleType_Battle_Enum } from "@/proxy/proto/BattleProto";

/** How the two sides enter the scene. */
export enum BattleEnterSceneType { Normal, LeftStand_RightMove, LeftMove_RightStand }

/** How one battle, or the replay of one, is presented. */
export interface BattleCustomParamsVo {
  enterType?: BattleEnterSceneType;
  /** The type of the battle that was recorded. */
  battleType?: EBattleType_Battle_Enum;
  /** Whether the player still is where he asked for it. */
  isAwaited?(): boolean;
  /** The boss that is described at the start. */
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
