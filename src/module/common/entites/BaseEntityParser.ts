import { EntityLO } from "./EntityLO";
import { nextTurn } from "./turns";

/** An entry of a server's reward or cost, with what it does to the player's holdings. */
export abstract class BaseEntityParser<T extends object = object> {
  /** When it was read: the player may take a reward later. */
  protected readonly turn = nextTurn();

  constructor(
    private readonly type: number,
    protected readonly record: T,
  ) {}

  get entity(): EntityLO {
    const { code = 0, num = 0 } = this.record as { code?: number; num?: number };
    return new EntityLO(this.type, code, num);
  }

  abstract handleClientReward(): void;
  abstract handleClientCost(): void;
}
