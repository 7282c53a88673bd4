import { List } from "@/extension/basecore/List";
import { BaseLog } from "@/extension/log/BaseLog";
import { type IPoolInstance, PoolMgr } from "@/extension/pool/PoolMgr";
import type { BattleResVo } from "@/module/battle/vos/BattleResVo";
import type { Blackboard } from "./Blackboard";
import { BtParserStatusType as Status } from "./types";

/** Describes a node. Presentations share it and never change it. */
export abstract class BaseBtNodeVo {
  /** Plays such nodes. */
  abstract get parser(): new () => BaseBtNodeParser;
}

/** Describes a node by what sets it apart from others of its kind. */
export function node<T extends BaseBtNodeVo>(type: new () => T, fields: Partial<Omit<T, "parser">> = {}): T {
  return Object.assign(new type(), fields);
}

/**
 * Plays a node. Who plays one reads its outcome and then gives it back with `onDestory`; a node gives back its children
 * only with itself, so that it can be played again.
 */
export abstract class BaseBtNodeParser<D extends BaseBtNodeVo = BaseBtNodeVo> extends BaseLog implements IPoolInstance {
  blackboard!: Blackboard;
  status = Status.Inactive;
  /** Once it is complete: whether it did what it was to do. */
  success = false;
  protected _data!: D;
  private paused = false;
  /** What it shows. A node made from a description shares them with all below it. */
  private results!: List<BattleResVo>;

  get isComplete(): boolean {
    return this.status === Status.Complete;
  }

  init(data: D, results: List<BattleResVo>): void {
    this._data = data;
    this.results = results;
    this.status = Status.Inactive;
  }

  /** From the beginning, or from where it was paused. The player sets the blackboard first. */
  play(): void {
    const goesOn = this.paused;
    this.paused = false;
    this.status = Status.Active;
    if (goesOn) return;
    this.success = false;
    this.begin();
  }

  abstract onUpdate(dt: number): void;

  pause(): void {
    if (this.status !== Status.Active) return;
    this.status = Status.Inactive;
    this.paused = true;
  }

  /** Breaks it off and gives it back. */
  stop(): void {
    this.onDestory();
  }

  addChild(_child: BaseBtNodeParser): void {
    throw new Error("only composites and decorators have children");
  }

  /** The seconds that it is planned to take. */
  getCostTime(): number {
    return 0;
  }

  getSkillVos(): List<BattleResVo> {
    return this.results;
  }

  mergeSkillVo(results: List<BattleResVo>): void {
    this.results.addRange(results);
  }

  /** Gives it back to the pool with all below it. */
  onDestory(): void {
    this.halt();
    PoolMgr.Ins.recover(this);
  }

  /** Breaks it off where it stands; played again, it begins anew. */
  halt(): void {
    const underWay = this.paused || this.status === Status.Active;
    this.paused = false;
    this.status = Status.Inactive;
    if (underWay) this.end();
  }

  impl(): void {}

  recover(): void {
    this.blackboard = this._data = this.results = undefined!;
    this.success = false;
  }

  protected abstract begin(): void;

  /** Clears away what it has under way, however it ended. */
  protected end(): void {}

  protected finish(success = true): void {
    this.success = success;
    this.status = Status.Complete;
    this.end();
  }

  /** Plays a child from its beginning. */
  protected start(child: BaseBtNodeParser): void {
    child.halt();
    child.blackboard = this.blackboard;
    child.play();
  }
}

/** Makes what plays a described node and all below it. */
export const BehaviorTreeParserFactory = {
  createParser(data: BaseBtNodeVo, ...results: BattleResVo[]): BaseBtNodeParser {
    return create(data, List.of(results));
  },
};

export function create(data: BaseBtNodeVo, results: List<BattleResVo>): BaseBtNodeParser {
  const parser = PoolMgr.Ins.impl(data.parser);
  parser.init(data, results);
  return parser;
}
