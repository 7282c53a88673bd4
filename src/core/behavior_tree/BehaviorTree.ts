import type { Node } from "@/engine/Node";
import { Stage } from "@/engine/Stage";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { Listening } from "@/extension/eventListener/Listener";
import { Blackboard } from "./Blackboard";
import type { BaseBtNodeParser } from "./BtNode";
import { BtParserStatusType as Status } from "./types";

export enum BehaviorTreeEventType {
  /** The main queue was empty and has got a tree. */
  Start = 0,
  Complete = 1,
}

/** Plays the trees of a scene: those of the main queue one after another, all others in parallel. */
@RefClass
export class BehaviorTree extends Listening(BaseComponent) {
  /** Node with the blackboard. By default its own. */
  blackboardNode: Node | null = null;
  /** A fixed step in seconds, in place of the frame's. */
  customDt = 0;
  private readonly queue: BaseBtNodeParser[] = [];
  private readonly syncRuns = new Set<BaseBtNodeParser>();
  private readonly cmdRuns = new Set<BaseBtNodeParser>();
  /** Removed trees. They return to the pool after the step, as one of them may be running. */
  private readonly dropped: BaseBtNodeParser[] = [];
  private isStopping = false;
  private isStepping = false;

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
    this.runTree(parser, 0);
  }

  /** Plays a tree that the player has triggered. */
  addCmdRun(parser: BaseBtNodeParser): void {
    this.cmdRuns.add(parser);
    this.runTree(parser, 0);
  }

  /** Removes all trees. `delayStop` first plays the main queue's current one to its end. */
  skip(delayStop = false): void {
    if (delayStop && this.queue.length) this.isStopping = true;
    else this.clear();
  }

  clear(): void {
    this.isStopping = false;
    this.dropped.push(...this.queue.splice(0), ...this.syncRuns, ...this.cmdRuns);
    this.syncRuns.clear();
    this.cmdRuns.clear();
    if (!this.isStepping) this.recycleDropped();
  }

  override update(dt: number): void {
    if (this.blackboard.isHeld) return;
    const step = (this.customDt || dt) * this.blackboard.getTimeScale();
    this.isStepping = true;
    for (const runs of [this.syncRuns, this.cmdRuns]) {
      for (const parser of [...runs]) {
        if (!runs.has(parser) || !this.runTree(parser, step)) continue;
        // If the tree has cleared the runner, it's among the dropped ones already.
        if (runs.delete(parser)) this.dropped.push(parser);
      }
    }
    this.playQueue(step);
    this.isStepping = false;
    this.recycleDropped();
  }

  override onDestroy(): void {
    this.clear();
  }

  private get blackboard(): Blackboard {
    return (this.blackboardNode ?? this.node).getComponent(Blackboard)!;
  }

  /** Plays the queue. Each tree starts in the frame in which the one before it ends. */
  private playQueue(step: number): void {
    while (this.queue.length) {
      const parser = this.queue[0]!;
      const isOver = this.runTree(parser, step);
      // The tree may have cleared the queue.
      if (!isOver || parser !== this.queue[0]) return;
      this.queue.shift();
      this.dropped.push(parser);
      if (this.isStopping) this.clear();
      if (!this.queue.length) this.dispatchEvent(BehaviorTreeEventType.Complete);
    }
  }

  /** Returns whether the tree is over. One that throws is, too: otherwise it would block the others for ever. */
  private runTree(parser: BaseBtNodeParser, step: number): boolean {
    let isOver = true;
    Stage.Ins.guard(() => {
      if (parser.status === Status.Active) parser.onUpdate(step);
      else if (parser.status === Status.Inactive) {
        parser.blackboard = this.blackboard;
        parser.play();
      }
      isOver = parser.isComplete;
    });
    return isOver;
  }

  private recycleDropped(): void {
    for (const parser of this.dropped.splice(0)) parser.stop();
  }
}
