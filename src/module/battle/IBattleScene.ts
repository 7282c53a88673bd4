import type { List } from "@/extension/basecore/List";
import type { IBattleAIListener } from "@/rules/battle/IBattleAgency";
import type { BattleCustomParamsVo } from "./vos/BattleCustomParamsVo";
import type { BattleData } from "./vos/BattleData";
import type { BattleEntityData } from "./vos/BattleEntityData";
import type { BattleResVo } from "./vos/BattleResVo";
import type { BattleTeamData } from "./vos/BattleTeamData";
import type { BattleVo } from "./vos/BattleVo";

/** Shows a battle. Each presentation waits for the one before, unless stated otherwise. */
export interface IBattleScene {
  /** Called when an entity's skill has been shown. */
  listener: IBattleAIListener | undefined;
  isBackground: boolean;
  setData(battle: BattleVo, data: BattleData, teams: List<BattleTeamData>, entities: List<BattleEntityData>): void;
  /** Announces bosses, and has fighters walk in who aren't at their places yet. */
  playEntry(params?: BattleCustomParamsVo): void;
  /** Shows all results of an entity's action. */
  playAction(results: BattleResVo[]): void;
  /** Shows them at once, beside all others. */
  playInParallel(results: BattleResVo[]): void;
  /** Shows a shot of the torch at once. */
  playCommand(result: BattleResVo): void;
  startRound(round: number): void;
  /** Followed by a pause, in seconds. */
  endRound(round: number, pause: number): void;
  wait(seconds: number): void;
  setEntityEnable(entityId: number, enable: boolean): void;
  setTimeScale(scale: number): void;
  /** Whether the fighters and the skills' presentations have loaded. */
  readonly isReady: boolean;
  /** Whether everything has been shown. */
  readonly isDone: boolean;
  /** Drops everything that is playing or queued. */
  skip(): void;
  /** Empties the field. */
  clear(): void;
}

/** A scene that shows nothing and is always done. */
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
  playInParallel(): void {}
  playCommand(): void {}
  startRound(): void {}
  endRound(): void {}
  wait(): void {}
  setEntityEnable(): void {}
  setTimeScale(): void {}
  skip(): void {}
  clear(): void {}
}
