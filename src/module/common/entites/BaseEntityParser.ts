import type { IEntityDataLoader } from "./entities";
import { EntityDataLoader } from "./EntityDataLoader";
import { EntityLO } from "./EntityLO";
import { nextTurn } from "./turns";

/** An entry of a server's reward or cost, with what it does to the player's holdings. */
export abstract class BaseEntityParser<T extends object = object> {
  /** When it was read: the player may take a reward later. */
  protected readonly turn = nextTurn();
  private isApplied = false;

  constructor(
    protected readonly type: number,
    protected readonly record: T,
  ) {}

  get entity(): EntityLO {
    const { code = 0, num = 0 } = this.record as { code?: number; num?: number };
    return new EntityLO(this.type, code, num);
  }

  /** How screens show it; none for what they don't. */
  get loader(): IEntityDataLoader | undefined {
    return EntityDataLoader.Ins.getDataLoader({ ...this.entity, originData: this.record });
  }

  handleClientReward(): void {}
  handleClientCost(): void {}

  /** The reward counts once, in however many lists it stands. */
  apply(): void {
    if (this.isApplied) return;
    this.isApplied = true;
    this.handleClientReward();
  }
}
