import type { EBattleType_Battle_Enum } from "@/proxy/proto/BattleProto";

/** What a mode's card says now. */
export interface EntranceOpenInfo {
  /** The mode can be entered; otherwise the card is grey. */
  isOpen: boolean;
  /** Unlocked but closed today: a tap still reaches the mode. */
  isForceOpen?: boolean;
  tip1?: string;
  tip1Color?: number;
  /** Shown only while the mode is open. */
  tip2?: string;
  tip2Color?: number;
  forceShowTips2?: boolean;
  /** Above 0, the first line counts these seconds down behind the prefix. */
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
  /** Its name, translated when drawn. */
  playName: string;
  moduleId: number;
  bg: string;
  noticeType: number;
  unlockTip: string;
  battleType: EBattleType_Battle_Enum | readonly EBattleType_Battle_Enum[];
  /** Cards stand in the order of this number. */
  priority: number;
  getOpenInfo: () => EntranceOpenInfo;
  clickFun: () => void;
  /** The mode is switched off for this client. */
  isBlock: () => boolean;
}
