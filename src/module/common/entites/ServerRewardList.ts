import type { BaseEntityParser } from "./BaseEntityParser";
import { EntityDataLoader } from "./EntityDataLoader";
import { entityPorts } from "./entities";
import type { RewardList } from "./RewardList";

/** A server's reward, to be shown and to be applied. */
export class ServerRewardList {
  private applied = false;

  constructor(readonly parsers: readonly BaseEntityParser[]) {}

  get length(): number {
    return this.parsers.length;
  }

  /** What there is to show of it. */
  get rewardList(): RewardList {
    const shown = this.parsers.map(({ entity }) => entity).filter((entity) => entityPorts.loader(entity));
    return EntityDataLoader.Ins.getRewardList(shown);
  }

  /** Only the first call counts. */
  handleClientReward(): void {
    if (this.applied) return;
    this.applied = true;
    for (const parser of this.parsers) parser.handleClientReward();
  }
}
