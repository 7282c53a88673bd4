import type { EBattleType_Battle_Enum } from "@/proxy/proto/BattleProto";

/** Current state and texts of a mode's card. */
export interface EntranceOpenInfo {
  /** Whether the mode can be entered. Otherwise the card is grey. */
  isOpen: boolean;
  /** Whether a tap still opens the mode, as it's unlocked but closed today. */
  isForceOpen?: boolean;
  tip1?: string;
  tip1Color?: number;
  /** Shown only while the mode is open. */
  tip2?: string;
  tip2Color?: number;
  forceShowTips2?: boolean;
  /** Seconds of a countdown in the first line, after `nextStageDtPR`. No countdown at 0. */
  nextStageDt?: number;
  nextStageDtPR?: string;
  /** The same for the second line. */
  tips2Dt?: number;
  tipsPreStr?: string;
}

export const EntranceTipColor = {
  YellowTip1: 0xfff837,
  YellowTip2: 0x41ff45,
  Gray: 0xcfcbdc,
  Blue: 0x3ff6cd,
  Green: 0x41ff45,
  White: 0xffffff,
} as const;

/** A game mode as the entrance screen lists it. */
export interface EntranceConfig {
  /** Translated when drawn. */
  playName: string;
  moduleId: number;
  bg: string;
  noticeType: number;
  unlockTip: string;
  battleType: EBattleType_Battle_Enum | readonly EBattleType_Battle_Enum[];
  /** Sort order among cards that unlock at the same stage. */
  priority: number;
  getOpenInfo: () => EntranceOpenInfo;
  clickFun: () => void;
  /** Whether the mode is switched off for this client. */
  isBlock: () => boolean;
}
