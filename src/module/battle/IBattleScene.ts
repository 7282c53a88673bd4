import type { List } from "@/extension/basecore/List";
import type { IBattleAIListener } from "@/rules/battle/IBattleAgency";
import type { BattleCustomParamsVo } from "./vos/BattleCustomParamsVo";
import type { BattleData } from "./vos/BattleData";
import type { BattleEntityData } from "./vos/BattleEntityData";
import type { BattleResVo } from "./vos/BattleResVo";
import type { BattleTeamData } from "./vos/BattleTeamData";
import type { BattleVo } from "./vos/BattleVo";

/** What shows a battle. Presentations wait for the ones before them, unless said otherwise. */
export interface IBattleScene {
  /** Hears when an entity's skill has been shown. */
  listener: IBattleAIListener | undefined;
  isBackground: boolean;
  setData(battle: BattleVo, data: BattleData, teams: List<BattleTeamData>, entities: List<BattleEntityData>): void;
  /** Bosses are announced, and whoever doesn't stand in his place walks in. */
  playEntry(params?: BattleCustomParamsVo): void;
  /** All that one action of an entity did. */
  playAction(results: BattleResVo[]): void;
  /** At once, beside all others. */
  playBeside(results: BattleResVo[]): void;
  /** A shot of the torch, at once. */
  playCommand(result: BattleResVo): void;
  startRound(round: number): void;
  /** Followed by a pause, in seconds. */
  endRound(round: number, pause: number): void;
  wait(seconds: number): void;
  setEntityEnable(entityId: number, enable: boolean): void;
  setTimeScale(scale: number): void;
  /** Whoever is to be seen has loaded, and how skills look. */
  readonly isReady: boolean;
  /** Everything has been shown. */
  readonly isDone: boolean;
  /** Drops all that still waits or plays. */
  skip(): void;
  /** Empties the field. */
  clear(): void;
}

/** Shows nothing, and is done with it at once. */
export class NoBattleScene implements IBattleScene {
  listener: IBattleAIListener | undefined;
  isBackground = true;
  readonly isReady = true;
  readonly isDone = true;

  playAction([first]: BattleResVo[]): void {
    if (first) this.listener?.onSkillDone(first.skill.sourceId, first.skill.skillId);
  }

  setData(): void {}
  playEntry(): void {}
  playBeside(): void {}
  playCommand(): void {}
  startRound(): void {}
  endRound(): void {}
  wait(): void {}
  setEntityEnable(): void {}
  setTimeScale(): void {}
  skip(): void {}
  clear(): void {}
}
