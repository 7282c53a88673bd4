import { RefClass } from "@/extension/basecore/ClassUtils";
import type { List } from "@/extension/basecore/List";
import type { BattleResVo } from "@/module/battle/vos/BattleResVo";
import { BaseBtNodeParser, BaseBtNodeVo, createParser } from "./BtNode";
import { BtParserStatusType as Status, ParallelResultBtType } from "./types";

export abstract class BaseCompositeBtNodeVo extends BaseBtNodeVo {
  Children: (BaseBtNodeVo | null)[] = [];
}

export abstract class CompositeBtNodeParser<D extends BaseCompositeBtNodeVo = BaseCompositeBtNodeVo> extends BaseBtNodeParser<D> {
  protected readonly _children: BaseBtNodeParser[] = [];

  get length(): number {
    return this._children.length;
  }

  get last(): BaseBtNodeParser | undefined {
    return this._children.at(-1);
  }

  override init(data: D, results: List<BattleResVo>): void {
    super.init(data, results);
    for (const child of data.Children) if (child) this.addChild(createParser(child, results));
  }

  override addChild(child: BaseBtNodeParser): void {
    this._children.push(child);
  }

  override recover(): void {
    for (const child of this._children) child.onDestory();
    this._children.length = 0;
    super.recover();
  }

  protected override end(): void {
    for (const child of this._children) if (!child.isComplete) child.halt();
  }

  protected costs(): number[] {
    return this._children.map((child) => child.getCostTime());
  }
}

/** Plays its children one after another, until one has the outcome `endsWith`. */
abstract class RowParser extends CompositeBtNodeParser {
  protected abstract readonly endsWith: boolean;
  private index = 0;

  protected override begin(): void {
    this.index = 0;
    this.startNext();
  }

  override onUpdate(dt: number): void {
    const child = this._children[this.index]!;
    child.onUpdate(dt);
    if (!child.isComplete) return;
    this.index++;
    if (child.success === this.endsWith) this.finish(this.endsWith);
    else this.startNext();
  }

  /** Starts the next children, up to one that takes time. */
  private startNext(): void {
    for (; this.index < this._children.length; this.index++) {
      const child = this._children[this.index]!;
      this.start(child);
      if (!child.isComplete) return;
      if (child.success === this.endsWith) return this.finish(this.endsWith);
    }
    this.finish(!this.endsWith);
  }
}

/** Plays its children one after another, until one fails. */
@RefClass
export class SequenceBtNodeVo extends BaseCompositeBtNodeVo {
  get parser() {
    return SequenceBtNodeParser;
  }
}
class SequenceBtNodeParser extends RowParser {
  protected readonly endsWith = false;

  override getCostTime(): number {
    return this.costs().reduce((sum, cost) => sum + cost, 0);
  }
}

/** Tries its children one after another until one succeeds. */
@RefClass
export class SelectorBtNodeVo extends BaseCompositeBtNodeVo {
  get parser() {
    return SelectorBtNodeParser;
  }
}
class SelectorBtNodeParser extends RowParser {
  protected readonly endsWith = true;

  override getCostTime(): number {
    return Math.max(0, ...this.costs());
  }
}

/** Plays all its children at once. Succeeds if all children that it waited for succeed. */
@RefClass
export class ParallelBtNodeVo extends BaseCompositeBtNodeVo {
  Result = ParallelResultBtType.All;

  get parser() {
    return ParallelBtNodeParser;
  }
}
class ParallelBtNodeParser extends CompositeBtNodeParser<ParallelBtNodeVo> {
  override getCostTime(): number {
    const costs = this.costs();
    if (!costs.length) return 0;
    return this._data.Result === ParallelResultBtType.Once ? Math.min(...costs) : Math.max(...costs);
  }

  override onUpdate(dt: number): void {
    for (const child of this._children) if (child.status === Status.Active) child.onUpdate(dt);
    this.finishIfDone();
  }

  protected override begin(): void {
    for (const child of this._children) this.start(child);
    this.finishIfDone();
  }

  private finishIfDone(): void {
    const completeChildren = this._children.filter((child) => child.isComplete);
    const neededCount = this._data.Result === ParallelResultBtType.Once ? Math.min(1, this.length) : this.length;
    if (completeChildren.length >= neededCount) this.finish(completeChildren.every((child) => child.success));
  }
}

/** Plays a random child. */
@RefClass
export class RandomBtNodeVo extends BaseCompositeBtNodeVo {
  get parser() {
    return RandomBtNodeParser;
  }
}
class RandomBtNodeParser extends CompositeBtNodeParser {
  private chosen: BaseBtNodeParser | undefined;

  override getCostTime(): number {
    return Math.max(0, ...this.costs());
  }

  override onUpdate(dt: number): void {
    this.chosen!.onUpdate(dt);
    this.checkChild();
  }

  protected override begin(): void {
    this.chosen = this._children[Math.floor(Math.random() * this.length)];
    if (!this.chosen) return this.finish();
    this.start(this.chosen);
    this.checkChild();
  }

  private checkChild(): void {
    if (this.chosen!.isComplete) this.finish(this.chosen!.success);
  }
}
