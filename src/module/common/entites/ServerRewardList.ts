import { List } from "@/extension/basecore/List";
import { SocketMgr } from "@/extension/socket/SocketMgr";
import type { BaseEntityParser } from "./BaseEntityParser";
import { batchEvents } from "./batchEvents";
import { RewardList } from "./RewardList";

/** A server's reward, to be shown and to be applied. */
export class ServerRewardList {
  readonly parsers: List<BaseEntityParser>;
  /** Set if the list is shown later. By code of each new thing: opens its presentation, and returns the screen's name. */
  presenters?: ReadonlyMap<number, () => string>;
  /** Number of the last login before it came. Undefined if that login's data include it. */
  private readonly loginNumber = SocketMgr.Ins.isAlreadyApplied ? undefined : SocketMgr.Ins.loginCount;

  constructor(parsers: Iterable<BaseEntityParser> = []) {
    this.parsers = List.of(parsers);
  }

  get length(): number {
    return this.parsers.length;
  }

  addParser(parser: BaseEntityParser): void {
    this.parsers.add(parser);
  }

  /** Returns the parsers for entities of a type. */
  getParsers(type: number): List<BaseEntityParser> {
    return List.of(this.parsers.getArray().filter(({ entity }) => entity.type === type));
  }

  /** The rewards that can be shown. */
  get rewardList(): RewardList {
    const list = new RewardList();
    for (const { loader } of this.parsers) if (loader) list.addEntity(loader);
    return list;
  }

  /** Applies the reward once, and not at all if the data of a login already include it. */
  handleClientReward(): void {
    if (this.loginNumber !== SocketMgr.Ins.loginCount) return;
    batchEvents(() => this.parsers.forEach((parser) => parser.apply()));
  }
}
