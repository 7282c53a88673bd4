import type { Node } from "@/engine/Node";
import { Stage } from "@/engine/Stage";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { Listening } from "@/extension/eventListener/Listener";
import { Blackboard } from "./Blackboard";
import type { BaseBtNodeParser } from "./BtNode";
import { BtParserStatusType as Status } from "./types";

export enum BehaviorTreeEventType {
  /** The main queue has something to play. */
  Start = 0,
  Complete = 1,
}

/** Plays the trees of a scene: those of the main queue one after another, all others at once beside it. */
@RefClass
export class BehaviorTree extends Listening(BaseComponent) {
  /** Carries the blackboard. */
  blackboardNode: Node | null = null;
  /** A fixed step in seconds, in place of the frame's. */
  customDt = 0;
  private readonly queue: BaseBtNodeParser[] = [];
  private readonly syncRuns = new Set<BaseBtNodeParser>();
  private readonly cmdRuns = new Set<BaseBtNodeParser>();
  /** Taken off the lists; what runs right now may be among them, so that they are given back after the step. */
  private readonly dropped: BaseBtNodeParser[] = [];
  private stopping = false;
  private stepping = false;

  get isDone(): boolean {
    return !this.queue.length;
  }

  get isSyncDone(): boolean {
    return !this.syncRuns.size;
  }

  override onLoad(): void {
    this.blackboard.runner = this;
  }

  add(parser: BaseBtNodeParser): void {
    this.queue.push(parser);
    if (this.queue.length === 1) this.dispatchEvent(BehaviorTreeEventType.Start);
  }

  addSyncRun(parser: BaseBtNodeParser): void {
    this.syncRuns.add(parser);
    this.isOver(parser, 0);
  }

  /** For what the player sets off. */
  addCmdRun(parser: BaseBtNodeParser): void {
    this.cmdRuns.add(parser);
    this.isOver(parser, 0);
  }

  /** With a delayed stop, what plays in the main queue is played to its end. */
  skip(delayStop = false): void {
    if (delayStop && this.queue.length) this.stopping = true;
    else this.clear();
  }

  clear(): void {
    this.stopping = false;
    this.dropped.push(...this.queue.splice(0), ...this.syncRuns, ...this.cmdRuns);
    this.syncRuns.clear();
    this.cmdRuns.clear();
    if (!this.stepping) this.giveBack();
  }

  override update(dt: number): void {
    if (this.blackboard.isHeld) return;
    const step = (this.customDt || dt) * this.blackboard.getTimeScale();
    this.stepping = true;
    for (const runs of [this.syncRuns, this.cmdRuns]) {
      for (const parser of [...runs]) if (runs.has(parser) && this.isOver(parser, step) && runs.delete(parser)) this.dropped.push(parser);
    }
    this.playQueue(step);
    this.stepping = false;
    this.giveBack();
  }

  override onDestroy(): void {
    this.clear();
  }

  private get blackboard(): Blackboard {
    return (this.blackboardNode ?? this.node).getComponent(Blackboard)!;
  }

  /** The next one starts in the frame in which the one before it ends. */
  private playQueue(step: number): void {
    for (let [now] = this.queue; now && this.isOver(now, step) && now === this.queue[0]; [now] = this.queue) {
      this.dropped.push(this.queue.shift()!);
      if (this.stopping) this.clear();
      if (!this.queue.length) this.dispatchEvent(BehaviorTreeEventType.Complete);
    }
  }

  private isOver(parser: BaseBtNodeParser, step: number): boolean {
    // One that fails is over too, or all others would wait for it for ever.
    let over = true;
    Stage.Ins.guard(() => {
      if (parser.status === Status.Active) parser.onUpdate(step);
      else if (parser.status === Status.Inactive) {
        parser.blackboard = this.blackboard;
        parser.play();
      }
      over = parser.isComplete;
    });
    return over;
  }

  private giveBack(): void {
    for (const parser of this.dropped.splice(0)) parser.stop();
  }
}
