import { ins } from "@/extension/basecore/state";
import type { CanvasPlace } from "@/platform/overlay";
import type { Component } from "./Component";
import type { Rect } from "./geometry";
import type { Node } from "./Node";

/** The steps of a frame, in order. */
export enum Phase {
  Input,
  Loads,
  Update,
  Schedule,
  Tween,
  Skeleton,
  LateUpdate,
  Layout,
  Render,
}

/** More than this are two arrangements that never agree. */
const ROUNDS = 50;

type Step = (dt: number) => void;

/** The running scene and its frame: nothing moves but by `step`. */
export class Stage {
  static get Ins(): Stage {
    return ins(Stage);
  }

  /** The canvas in design units; taller or wider than 720 × 1280 on devices of another shape. */
  readonly size = { width: 720, height: 1280 };
  /** What a wide window shows beyond the canvas, on its left as on its right. */
  side = 0;
  /** Parts of the canvas covered by the device at its top and bottom. */
  readonly insets = { top: 0, bottom: 0 };
  /** Nodes changed since the last frame was drawn. */
  readonly dirty: Node[] = [];
  scene: Node | null = null;
  /** Frames a second that the host draws at most; 0 for as many as the display shows. */
  frameRate = 0;
  /** Hears of an error in a step or component, without which the frame goes on; a headless run is stopped by it. */
  report = (error: unknown): void => {
    throw error;
  };
  /** The components that arrange right now; their own changes don't call them again. */
  private readonly busy = new Set<Component>();

  private readonly steps = new Map<Phase, Set<Step>>();
  private readonly starting = new Set<Component>();
  private readonly started = new WeakSet<Component>();
  private readonly updating = new Set<Component>();
  private readonly lateUpdating = new Set<Component>();
  private readonly arranging = new Set<Component>();

  constructor() {
    this.on(Phase.Update, (dt) => {
      for (const c of this.starting) {
        this.starting.delete(c);
        this.started.add(c);
        if (c.start) this.guard(() => c.start!());
      }
      this.each(this.updating, (c) => c.update!(dt));
    });
    this.on(Phase.LateUpdate, (dt) => this.each(this.lateUpdating, (c) => c.lateUpdate!(dt)));
    this.on(Phase.Layout, () => this.settle());
  }

  /** Where an area lies on the whole canvas. */
  onCanvas({ x, y, width, height }: Rect): CanvasPlace {
    const whole = this.size.width + 2 * this.side;
    return {
      x: 0.5 + x / whole,
      y: 0.5 - (y + height) / this.size.height,
      width: width / whole,
      height: height / this.size.height,
    };
  }

  /** Takes a new size of the canvas, with the parts that the device covers and the window beside it. */
  resize(width: number, height: number, top = 0, bottom = 0, side = 0): void {
    this.side = side;
    Object.assign(this.size, { width, height });
    Object.assign(this.insets, { top, bottom });
    this.scene?.setSize(width, height);
    const again = (node: Node): void => {
      for (const c of node.components) if (c.arrange) this.arrange(c);
      node.children.forEach(again);
    };
    if (this.scene) again(this.scene);
  }

  /** Puts a node on the canvas as the scene; the one before it is destroyed. */
  run(scene: Node): void {
    this.scene?.destroy();
    this.scene = scene;
    scene.setSize(this.size.width, this.size.height);
    scene.become(true);
  }

  on(phase: Phase, step: Step): () => void {
    let list = this.steps.get(phase);
    if (!list) this.steps.set(phase, (list = new Set()));
    list.add(step);
    return () => list.delete(step);
  }

  /** How much faster than the device's clock the frames pass; for developers. */
  speed = 1;

  /** One frame; `dt` in seconds. */
  step(dt: number): void {
    for (let phase = Phase.Input; phase <= Phase.Render; phase++) {
      for (const step of this.steps.get(phase) ?? []) this.guard(() => step(dt));
    }
    for (const node of this.dirty) node.dirty = 0;
    this.dirty.length = 0;
  }

  /** Runs a part of the frame; an error in it is reported and the rest goes on. */
  guard(run: () => void): void {
    try {
      run();
    } catch (error) {
      this.report(error);
    }
  }

  dispose(): void {
    this.scene?.destroy();
  }

  /** Has a component arrange its nodes by the end of the frame. */
  arrange(c: Component): void {
    if (this.busy.has(c)) return;
    this.arranging.add(c);
    if (c.sizesNode) c.node.loseSize();
  }

  /** Has it do so now. */
  arrangeNow(c: Component): void {
    this.busy.add(c);
    try {
      this.guard(() => c.arrange!());
    } finally {
      this.busy.delete(c);
    }
  }

  /** A component starts running. */
  enter(c: Component): void {
    if (!this.started.has(c)) this.starting.add(c);
    if (c.update) this.updating.add(c);
    if (c.lateUpdate) this.lateUpdating.add(c);
    if (c.arrange) this.arrange(c);
  }

  leave(c: Component): void {
    this.starting.delete(c);
    this.updating.delete(c);
    this.lateUpdating.delete(c);
    this.arranging.delete(c);
  }

  /** One that stops and runs again on the way has had its turn. */
  private each(running: Set<Component>, call: (c: Component) => void): void {
    for (const c of [...running]) if (running.has(c) && this.started.has(c)) this.guard(() => call(c));
  }

  /** Arranges all that waits for it. One arrangement can call for others, around it and within. */
  settle(): void {
    for (let round = 0; this.arranging.size; round++) {
      if (round === ROUNDS) {
        const names = [...this.arranging].map((c) => c.node.name);
        this.arranging.clear();
        this.report(new Error(`no end to arranging ${names}`));
      }
      const now = [...this.arranging];
      this.arranging.clear();
      for (const c of now) {
        if (!c.enabledInHierarchy) continue;
        if (c.sizesNode) c.node.findSize();
        else this.arrangeNow(c);
      }
    }
  }
}
