import { List } from "@/extension/basecore/List";
import { SocketMgr } from "@/extension/socket/SocketMgr";
import type { BaseEntityParser } from "./BaseEntityParser";
import { together } from "./news";
import { RewardList } from "./RewardList";

/** A server's reward, to be shown and to be applied. */
export class ServerRewardList {
  readonly parsers: List<BaseEntityParser>;
  /** For a list that is shown later: how those present themselves, by code, whom the player didn't know as it came. */
  news?: ReadonlyMap<number, () => string>;
  /** The login whose data don't contain it yet. */
  private readonly since = SocketMgr.Ins.contained ? undefined : SocketMgr.Ins.logins;

  constructor(parsers: Iterable<BaseEntityParser> = []) {
    this.parsers = List.of(parsers);
  }

  get length(): number {
    return this.parsers.length;
  }

  addParser(parser: BaseEntityParser): void {
    this.parsers.add(parser);
  }

  /** The parsers whose entities are of a type. */
  getParsers(type: number): List<BaseEntityParser> {
    return List.of(this.parsers.getArray().filter(({ entity }) => entity.type === type));
  }

  /** What there is to show of it. */
  get rewardList(): RewardList {
    const shown = new RewardList();
    for (const { loader } of this.parsers) if (loader) shown.addEntity(loader);
    return shown;
  }

  /** Only the first call counts, and none once the data of a login contain the reward. */
  handleClientReward(): void {
    if (this.since !== SocketMgr.Ins.logins) return;
    together(() => this.parsers.forEach((parser) => parser.apply()));
  }
}
