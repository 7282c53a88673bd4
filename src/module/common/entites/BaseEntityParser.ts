import type { IEntityDataLoader } from "./entities";
import { EntityDataLoader } from "./EntityDataLoader";
import { EntityLO } from "./EntityLO";
import { nextUpdateNumber } from "./updateNumber";

/** An entry of a reward or cost from the server, which changes the player's holdings. */
export abstract class BaseEntityParser<T extends object = object> {
  /** Set when it's parsed, as a reward may be applied later. */
  protected readonly updateNumber = nextUpdateNumber();
  private isApplied = false;

  constructor(
    protected readonly type: number,
    protected readonly record: T,
  ) {}

  get entity(): EntityLO {
    const { code = 0, num = 0 } = this.record as { code?: number; num?: number };
    return new EntityLO(this.type, code, num);
  }

  /** Loader for screens; undefined for types that aren't shown. */
  get loader(): IEntityDataLoader | undefined {
    return EntityDataLoader.Ins.getDataLoader({ ...this.entity, originData: this.record });
  }

  handleClientReward(): void {}
  handleClientCost(): void {}

  /** Applies the reward once, even if it's in several lists. */
  apply(): void {
    if (this.isApplied) return;
    this.isApplied = true;
    this.handleClientReward();
  }
}
