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
    readonly operate: (args: object, then: (reward: HeldReward) => void) => void,
    private readonly onEnd: (seen?: () => void) => void,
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
   * Shows the rewards in the pop-up, as leaving the page does. `seen` is called when that has closed, if the page is still open. Other
   * options are passed to the pop-up: `entityList` replaces the rewards listed, `mulConfig` offers another try.
   */
  show({ seen, ...look }: { seen?(): void } & Omit<ICommonRewardData, "serverReward"> = {}): void {
    if (this.isOver) return;
    const shown = this.rewards.filter(({ rewardList }) => rewardList.length);
    this.end(shown.length ? seen : undefined);
    for (const [i, serverReward] of shown.entries()) {
      const { rewardList: entityList } = serverReward;
      // A given `entityList` already stands for all rewards.
      rewardPorts.show(i ? { entityList: look.entityList ? undefined : entityList, serverReward } : { entityList, ...look, serverReward });
    }
    if (!shown.length) seen?.();
  }

  /** Applies the rewards without a pop-up. */
  apply(): void {
    if (this.isOver) return;
    this.end();
    for (const reward of this.rewards) reward.handleClientReward();
  }

  private end(seen?: () => void): void {
    this.isOver = true;
    this.onEnd(seen);
  }
}
