import { List } from "@/extension/basecore/List";
import { BaseLog } from "@/extension/log/BaseLog";
import { type IPoolInstance, PoolMgr } from "@/extension/pool/PoolMgr";
import type { BattleResVo } from "@/module/battle/vos/BattleResVo";
import type { Blackboard } from "./Blackboard";
import { BtParserStatusType as Status } from "./types";

/** Description of a node. Presentations share it and never change it. */
export abstract class BaseBtNodeVo {
  /** Class that plays such nodes. */
  abstract get parser(): new () => BaseBtNodeParser;
}

/** Creates a node's description from the fields that differ from their defaults. */
export function node<T extends BaseBtNodeVo>(type: new () => T, fields: Partial<Omit<T, "parser">> = {}): T {
  return Object.assign(new type(), fields);
}

/**
 * Plays a node. The caller reads the outcome and then returns the parser to the pool with `onDestory`. Until then the parser keeps its
 * children, so that it can be played again.
 */
export abstract class BaseBtNodeParser<D extends BaseBtNodeVo = BaseBtNodeVo> extends BaseLog implements IPoolInstance {
  blackboard!: Blackboard;
  status = Status.Inactive;
  /** Outcome of a complete node. */
  success = false;
  protected _data!: D;
  private isPaused = false;
  /** Results that the node presents. Children made from its description share the list. */
  private results!: List<BattleResVo>;

  get isComplete(): boolean {
    return this.status === Status.Complete;
  }

  init(data: D, results: List<BattleResVo>): void {
    this._data = data;
    this.results = results;
    this.status = Status.Inactive;
  }

  /** Starts, or continues after a pause. The caller sets the blackboard first. */
  play(): void {
    const wasPaused = this.isPaused;
    this.isPaused = false;
    this.status = Status.Active;
    if (wasPaused) return;
    this.success = false;
    this.begin();
  }

  abstract onUpdate(dt: number): void;

  pause(): void {
    if (this.status !== Status.Active) return;
    this.status = Status.Inactive;
    this.isPaused = true;
  }

  /** Stops the node and returns it to the pool. */
  stop(): void {
    this.onDestory();
  }

  addChild(_child: BaseBtNodeParser): void {
    throw new Error("only composites and decorators have children");
  }

  /** Planned duration in seconds. */
  getCostTime(): number {
    return 0;
  }

  getSkillVos(): List<BattleResVo> {
    return this.results;
  }

  mergeSkillVo(results: List<BattleResVo>): void {
    this.results.addRange(results);
  }

  /** Returns the node and its children to the pool. */
  onDestory(): void {
    this.halt();
    PoolMgr.Ins.recover(this);
  }

  /** Stops the node. Played again, it starts from the beginning. */
  halt(): void {
    const hasBegun = this.isPaused || this.status === Status.Active;
    this.isPaused = false;
    this.status = Status.Inactive;
    if (hasBegun) this.end();
  }

  impl(): void {}

  recover(): void {
    this.blackboard = this._data = this.results = undefined!;
    this.success = false;
  }

  protected abstract begin(): void;

  /** Cleans up after the node has ended or was stopped. */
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

/** Creates the parser of a description, with its children. */
export const BehaviorTreeParserFactory = {
  createParser(data: BaseBtNodeVo, ...results: BattleResVo[]): BaseBtNodeParser {
    return createParser(data, List.of(results));
  },
};

export function createParser(data: BaseBtNodeVo, results: List<BattleResVo>): BaseBtNodeParser {
  const parser = PoolMgr.Ins.impl(data.parser);
  parser.init(data, results);
  return parser;
}
