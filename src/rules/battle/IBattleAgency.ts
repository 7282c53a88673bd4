import type { Fill } from "@/extension/socket/fields";
import type { SBattleRes_BattleDef_S2C } from "@/proxy/proto/BattleDefProto";
import type { EBattleResult_Battle_Enum } from "@/proxy/proto/BattleProto";

/** The effect of an action on one entity, in the format of the server's rounds. */
export type BattleRes = Fill<SBattleRes_BattleDef_S2C>;

/** A shot of the torch: the tapped position, if any, and its visual effects. */
export interface BattleUserCmdResVo {
  touchPos?: { x: number; y: number; z: number };
  bulletEffect: string;
  hitEffect: string;
}

/** Shows or records a battle. The simulation calls it with its results. */
export interface IBattleAgency {
  startOneRound(round: number): void;
  /** All results of one action. The simulation waits for `onSkillDone` before the next one. */
  pushBattleRes(results: readonly BattleRes[]): void;
  /** Results outside of actions: buffs and triggered skills. */
  pushSyncBattleRes(results: readonly BattleRes[]): void;
  /** A hit of the torch. If `isSham`, it's only shown. */
  pushBattleCmdRes(result: BattleRes, command: BattleUserCmdResVo, isSham: boolean): void;
  endEndRound(round: number): void;
  /** The battle has ended. `lives` has the remaining life by entity id. */
  battleEnd(result: EBattleResult_Battle_Enum, lives: ReadonlyMap<number, number>): void;
}

/** What the scene reports back to the simulation. */
export interface IBattleAIListener {
  onSkillDone(entityId: number, skillId: number): void;
}
