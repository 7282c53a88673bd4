import type { Fill } from "@/extension/socket/fields";
import type { SBattleRes_BattleDef_S2C } from "@/proxy/proto/BattleDefProto";
import type { EBattleResult_Battle_Enum } from "@/proxy/proto/BattleProto";

/** What an action does to one entity, in the form of the server's rounds. */
export type BattleRes = Fill<SBattleRes_BattleDef_S2C>;

/** A shot of the torch: where the player tapped, if he did, and how it looks. */
export interface BattleUserCmdResVo {
  touchPos?: { x: number; y: number; z: number };
  bulletEffect: string;
  hitEffect: string;
}

/** Whoever shows or records a fight; the simulation hands it what it decides. */
export interface IBattleAgency {
  startOneRound(round: number): void;
  /** All that one action of an entity did. The simulation goes on once `onSkillDone` has told that it has been shown. */
  pushBattleRes(results: readonly BattleRes[]): void;
  /** What happens beside the actions: buffs, and skills that others set off. */
  pushSyncBattleRes(results: readonly BattleRes[]): void;
  /** A hit of the torch; a sham is only shown. */
  pushBattleCmdRes(result: BattleRes, command: BattleUserCmdResVo, isSham: boolean): void;
  endEndRound(round: number): void;
  /** The battle is decided, with the lives that are left by entity. */
  battleEnd(result: EBattleResult_Battle_Enum, lives: ReadonlyMap<number, number>): void;
}

/** What the simulation waits to hear from the scene. */
export interface IBattleAIListener {
  onSkillDone(entityId: number, skillId: number): void;
}
