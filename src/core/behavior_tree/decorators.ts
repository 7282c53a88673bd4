import { SkillEffectLO } from "@/config/battle";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { List } from "@/extension/basecore/List";
import type { BattleResVo } from "@/module/battle/vos/BattleResVo";
import { ESkillType_Battle_Enum } from "@/proxy/proto/BattleProto";
import { BaseBtNodeParser, BaseBtNodeVo, createParser, node } from "./BtNode";
import { type CompositeBtNodeParser, ParallelBtNodeVo, SequenceBtNodeVo } from "./composites";
import { BtParserStatusType as Status, CompositeType } from "./types";

export abstract class BaseDecoratorBtNodeVo extends BaseBtNodeVo {
  Child: BaseBtNodeVo | null = null;
}

/** Plays its child and has the same outcome. */
export class DecoratorBtNodeParser<D extends BaseDecoratorBtNodeVo = BaseDecoratorBtNodeVo> extends BaseBtNodeParser<D> {
  protected _parser: BaseBtNodeParser | undefined;

  override init(data: D, results: List<BattleResVo>): void {
    super.init(data, results);
    if (data.Child) this.addChild(createParser(data.Child, results));
  }

  override addChild(child: BaseBtNodeParser): void {
    this._parser?.onDestory();
    this._parser = child;
  }

  override getCostTime(): number {
    return this._parser?.getCostTime() ?? 0;
  }

  override onUpdate(dt: number): void {
    this._parser!.onUpdate(dt);
    this.checkChild();
  }

  override recover(): void {
    this._parser?.onDestory();
    this._parser = undefined;
    super.recover();
  }

  protected override begin(): void {
    if (!this._parser) return this.finish();
    this.start(this._parser);
    this.checkChild();
  }

  protected override end(): void {
    if (!this._parser?.isComplete) this._parser?.halt();
  }

  protected checkChild(): void {
    if (this._parser!.isComplete) this.onChildDone(this._parser!.success);
  }

  protected onChildDone(success: boolean): void {
    this.finish(success);
  }
}

/** Succeeds whatever its child does. */
@RefClass
export class TrueBtNodeVo extends BaseDecoratorBtNodeVo {
  get parser() {
    return TrueBtNodeParser;
  }
}
class TrueBtNodeParser extends DecoratorBtNodeParser {
  protected override onChildDone(): void {
    this.finish();
  }
}

/** Waits, then plays its child once. */
@RefClass
export class DelayBtNodeVo extends BaseDecoratorBtNodeVo {
  /** Seconds. */
  Duration = 0;
  /** Formula for additional seconds. */
  DurationExpression = "";

  get parser() {
    return DelayBtNodeParser;
  }
}
class DelayBtNodeParser extends DecoratorBtNodeParser<DelayBtNodeVo> {
  private remainingSeconds = 0;
  private hasStarted = false;

  override getCostTime(): number {
    return super.getCostTime() + this._data.Duration;
  }

  override onUpdate(dt: number): void {
    this.remainingSeconds -= dt;
    if (this.remainingSeconds >= 0) return;
    this.remainingSeconds = 0;
    if (this.hasStarted) return super.onUpdate(dt);
    this.hasStarted = true;
    super.begin();
  }

  protected override begin(): void {
    const { Duration, DurationExpression } = this._data;
    this.hasStarted = false;
    this.remainingSeconds = Duration;
    if (!DurationExpression) return;
    const { blackboard } = this;
    this.remainingSeconds += Number(blackboard.doExpress(DurationExpression, { skillVoList: this.getSkillVos(), blackboard })) || 0;
  }
}

/** Starts its child in parallel to all other trees, and ends at once. */
@RefClass
export class SyncRunBtNodeVo extends BaseDecoratorBtNodeVo {
  get parser() {
    return SyncRunBtNodeParser;
  }
}
class SyncRunBtNodeParser extends DecoratorBtNodeParser {
  protected override begin(): void {
    const { Child } = this._data;
    const child = this._parser ?? (Child && createParser(Child, this.getSkillVos()));
    // The runner returns it to the pool.
    this._parser = undefined;
    if (child) this.blackboard.addSyncRun(child);
    this.finish();
  }
}

/** Plays its child again, a frame later, until it succeeds. */
@RefClass
export class ReplaceUntilSuccessBtNodeVo extends BaseDecoratorBtNodeVo {
  get parser() {
    return ReplaceUntilSuccessBtNodeParser;
  }
}
class ReplaceUntilSuccessBtNodeParser extends DecoratorBtNodeParser {
  private hasFailed = false;

  override onUpdate(dt: number): void {
    if (!this.hasFailed) return super.onUpdate(dt);
    this.hasFailed = false;
    super.begin();
  }

  protected override onChildDone(success: boolean): void {
    this.hasFailed = !success;
    if (success) this.finish();
  }
}

/** Groups the presentations of a cast's results: which results share one, and when each starts. */
@RefClass
export class HitBtNodeVo extends BaseDecoratorBtNodeVo {
  Type = CompositeType.Parallel;
  /** Whether the results of one skill share a presentation. */
  IsMerge = false;
  /** Above 0, the hits of a skill that strikes several times (effects of the type `ChenXia`) are shown one by one. */
  MergeCount = 0;
  /** Seconds from one start to the next. */
  IntervalTime = 0;

  get parser() {
    return HitBtNodeParser;
  }
}
const sequence = new SequenceBtNodeVo();
const parallel = new ParallelBtNodeVo();
const always = new TrueBtNodeVo();

class HitBtNodeParser extends DecoratorBtNodeParser<HitBtNodeVo> {
  declare protected _parser: CompositeBtNodeParser | undefined;
  /** The first result's skill. Results of others are never merged. */
  private skillId: number | undefined;
  /** Presents the skill's results. Later ones are merged into it. */
  private merged: BaseBtNodeParser | undefined;
  /** Whether the skill's next result starts a new presentation. */
  private needsBranch = false;

  override addChild(child: BaseBtNodeParser): void {
    if (this.status !== Status.Inactive) {
      this.logError("DecoratorBtNodeParser cannot add child in running");
      return child.onDestory();
    }
    const { IsMerge, MergeCount, IntervalTime } = this._data;
    const results = child.getSkillVos();
    const isOneOfSeveralHits = results.some(({ skill }) => SkillEffectLO.get(skill.effectId)?.type === ESkillType_Battle_Enum.ChenXia);
    const skillId = results.get(0)?.skill.skillId;
    const isSameSkill = !this.merged || skillId === this.skillId;
    if (!IsMerge) this.branch(child, IntervalTime);
    else if (this.merged && isSameSkill && !this.needsBranch) {
      this.merged.mergeSkillVo(results);
      child.onDestory();
    } else {
      this.branch(child);
      if (isSameSkill) {
        this.skillId = skillId;
        this.merged = child;
        this.needsBranch = false;
      }
    }
    if (isSameSkill && MergeCount > 0) this.needsBranch ||= isOneOfSeveralHits;
  }

  override recover(): void {
    super.recover();
    this.skillId = undefined;
    this.merged = undefined;
    this.needsBranch = false;
  }

  protected override begin(): void {
    this.blackboard.writeStringData("hit_brance_num", this._parser?.length ?? 0);
    super.begin();
  }

  private branch(child: BaseBtNodeParser, interval = 0): void {
    const inOrder = this._data.Type === CompositeType.Sequence;
    this._parser ??= createParser(inOrder ? sequence : parallel, new List()) as CompositeBtNodeParser;
    const delay = node(DelayBtNodeVo, { Duration: this._parser.length * interval });
    const delayed = interval > 0 ? wrapParser(delay, child) : child;
    // A branch that fails must not stop the next ones.
    this._parser.addChild(inOrder ? wrapParser(always, delayed) : delayed);
  }
}

function wrapParser(data: BaseDecoratorBtNodeVo, child: BaseBtNodeParser): BaseBtNodeParser {
  const parser = createParser(data, new List());
  parser.addChild(child);
  return parser;
}
