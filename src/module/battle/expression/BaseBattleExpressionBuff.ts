import type { Node } from "@/engine/Node";

/** How a buff changes its fighter's appearance. */
export interface IBattleExpressionBuff {
  initAndPlay(entity: Node): void;
  reset(): void;
}

export abstract class BaseBattleExpressionBuff implements IBattleExpressionBuff {
  protected entity: Node | undefined;

  initAndPlay(entity: Node): void {
    this.entity = entity;
    this.play(entity);
  }

  reset(): void {
    if (this.entity?.isValid) this.stop(this.entity);
    this.entity = undefined;
  }

  protected abstract play(entity: Node): void;
  protected abstract stop(entity: Node): void;
}
