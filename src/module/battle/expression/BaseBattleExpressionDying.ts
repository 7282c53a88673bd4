import type { BattleEntityModel } from "../component/BattleEntityModel";

/** How a fighter leaves the field. */
export interface IBattleExpressionDying {
  readonly isCompleted: boolean;
  /** `dt`: seconds, multiplied by the battle's speed. */
  update(dt: number): void;
  reset(): void;
}

export abstract class BaseBattleExpressionDying implements IBattleExpressionDying {
  protected abstract readonly seconds: number;
  private time = 0;

  constructor(protected readonly model: BattleEntityModel) {}

  get isCompleted(): boolean {
    return this.time >= this.seconds;
  }

  update(dt: number): void {
    if (this.isCompleted) return;
    this.time += dt;
    this.show(Math.min(this.time / this.seconds, 1));
  }

  reset(): void {
    this.time = this.seconds;
  }

  /** `ratio`: the elapsed part of `seconds`, up to 1. */
  protected abstract show(ratio: number): void;
}
