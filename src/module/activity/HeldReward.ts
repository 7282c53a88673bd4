import type { IEntityDataLoader } from "../common/entites/entities";
import { rewardPorts } from "../common/entites/EntityDataParser";
import type { ICommonRewardData } from "../common/entites/ICommonRewardData";
import type { ServerRewardList } from "../common/entites/ServerRewardList";

/** The reward of an operation, held until the page's animation is over. Until then the page isn't redrawn and sends no other request. */
export class HeldReward {
  private readonly rewards: ServerRewardList[] = [];
  private isOver = false;

  constructor(
    /** Sends a follow-up operation; its reward is shown together with this one. */
    readonly operate: (args: object, onReward: (reward: HeldReward) => void) => void,
    private readonly onEnd: (onClosed?: () => void) => void,
  ) {}

  /** The server's details of the operation, or the new data, which the page gets only afterwards. */
  // eslint-disable-next-line @typescript-eslint/no-explicit-any
  info: any;

  add(reward: ServerRewardList): void {
    this.rewards.push(reward);
  }

  /** The rewards received so far. */
  get loaders(): IEntityDataLoader[] {
    return this.rewards.flatMap(({ rewardList }) => [...rewardList.entites]);
  }

  /**
   * Shows the rewards in the pop-up, as leaving the page does. `onClosed` is called when that has closed, if the page is still open.
   * Other options are passed to the pop-up: `entityList` replaces the rewards listed, `mulConfig` offers another try.
   */
  show({ onClosed, ...options }: { onClosed?(): void } & Omit<ICommonRewardData, "serverReward"> = {}): void {
    if (this.isOver) return;
    const filled = this.rewards.filter(({ rewardList }) => rewardList.length);
    this.end(filled.length ? onClosed : undefined);
    for (const [i, serverReward] of filled.entries()) {
      const { rewardList: entityList } = serverReward;
      if (i === 0) rewardPorts.show({ entityList, ...options, serverReward });
      // A given `entityList` already stands for all rewards.
      else rewardPorts.show({ entityList: options.entityList ? undefined : entityList, serverReward });
    }
    if (!filled.length) onClosed?.();
  }

  /** Applies the rewards without a pop-up. */
  apply(): void {
    if (this.isOver) return;
    this.end();
    for (const reward of this.rewards) reward.handleClientReward();
  }

  private end(onClosed?: () => void): void {
    this.isOver = true;
    this.onEnd(onClosed);
  }
}
