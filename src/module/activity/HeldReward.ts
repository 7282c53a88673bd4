import type { IEntityDataLoader } from "../common/entites/entities";
import { rewardPorts } from "../common/entites/EntityDataParser";
import type { ICommonRewardData } from "../common/entites/ICommonRewardData";
import type { ServerRewardList } from "../common/entites/ServerRewardList";

/** What an operation has brought. It waits until the page has played its part: until then nothing is redrawn, and no tap asks for more. */
export class HeldReward {
  private readonly rewards: ServerRewardList[] = [];
  private isOver = false;

  constructor(
    /** Sends the next operation of the same course; all its rewards show together. */
    readonly operate: (args: object, then: (reward: HeldReward) => void) => void,
    private readonly onEnd: (seen?: () => void) => void,
  ) {}

  /** The server's account of the operation, or the new data, which the page gets only afterwards. */
  // eslint-disable-next-line @typescript-eslint/no-explicit-any
  info: any;

  add(reward: ServerRewardList): void {
    this.rewards.push(reward);
  }

  /** What has come so far. */
  get loaders(): IEntityDataLoader[] {
    return this.rewards.flatMap(({ rewardList }) => [...rewardList.entites]);
  }

  /**
   * Shows it in the pop-up, as leaving the page does. `seen` is called once that has closed, if the page is still there.
   * The rest is the pop-up's: an `entityList` for who has seen the other rewards, or `mulConfig`, which offers another try.
   */
  show({ seen, ...look }: { seen?(): void } & Omit<ICommonRewardData, "serverReward"> = {}): void {
    if (this.isOver) return;
    const shown = this.rewards.filter(({ rewardList }) => rewardList.length);
    this.end(shown.length ? seen : undefined);
    for (const [i, serverReward] of shown.entries()) {
      const { rewardList: entityList } = serverReward;
      // What the page shows in their place stands for all of them.
      rewardPorts.show(i ? { entityList: look.entityList ? undefined : entityList, serverReward } : { entityList, ...look, serverReward });
    }
    if (!shown.length) seen?.();
  }

  /** Has it count without a pop-up. */
  count(): void {
    if (this.isOver) return;
    this.end();
    for (const reward of this.rewards) reward.handleClientReward();
  }

  private end(seen?: () => void): void {
    this.isOver = true;
    this.onEnd(seen);
  }
}
