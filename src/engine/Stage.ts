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

/** Most rounds of arranging. More mean that two components undo each other's work. */
const ROUNDS = 50;

type Step = (dt: number) => void;

/** Runs the scene frame by frame. Nothing moves outside of `step`. */
export class Stage {
  static get Ins(): Stage {
    return ins(Stage);
  }

  /** The canvas in design units; taller or wider than 720 × 1280 on devices of another shape. */
  readonly size = { width: 720, height: 1280 };
  /** Width of what a wide window shows beside the canvas, on each side. */
  side = 0;
  /** Parts of the canvas covered by the device at its top and bottom. */
  readonly insets = { top: 0, bottom: 0 };
  /** Nodes changed since the last frame was drawn. */
  readonly dirty: Node[] = [];
  scene: Node | null = null;
  /** Most frames per second, or 0 for the display's own rate. */
  frameRate = 0;
  /** Called for an error in a step or component, after which the frame goes on. By default it throws, which stops a headless run. */
  report = (error: unknown): void => {
    throw error;
  };
  /** Components that are arranging. Their own changes don't call them again. */
  private readonly arrangingNow = new Set<Component>();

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
    this.on(Phase.Layout, () => this.arrangeAll());
  }

  /** Returns an area as fractions of the canvas and what is shown beside it, from the upper left corner. */
  onCanvas({ x, y, width, height }: Rect): CanvasPlace {
    const whole = this.size.width + 2 * this.side;
    return {
      x: 0.5 + x / whole,
      y: 0.5 - (y + height) / this.size.height,
      width: width / whole,
      height: height / this.size.height,
    };
  }

  /** Sets the size of the canvas, of the parts that the device covers, and of the area beside it. */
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

  /** Starts a scene and destroys the one before. */
  run(scene: Node): void {
    this.scene?.destroy();
    this.scene = scene;
    scene.setSize(this.size.width, this.size.height);
    scene.setAsScene(true);
  }

  on(phase: Phase, step: Step): () => void {
    let list = this.steps.get(phase);
    if (!list) this.steps.set(phase, (list = new Set()));
    list.add(step);
    return () => list.delete(step);
  }

  /** Factor of the game's speed, for developers. */
  speed = 1;

  /** Runs one frame. `dt` is in seconds. */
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

  /** Lets a component arrange its nodes by the end of the frame. */
  arrange(c: Component): void {
    if (this.arrangingNow.has(c)) return;
    this.arranging.add(c);
    if (c.sizesNode) c.node.invalidateSize();
  }

  /** Lets a component arrange at once. */
  arrangeNow(c: Component): void {
    this.arrangingNow.add(c);
    try {
      this.guard(() => c.arrange!());
    } finally {
      this.arrangingNow.delete(c);
    }
  }

  /** Called when a component starts running. */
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

  /** Calls each running component once, even if it stops and restarts meanwhile. */
  private each(running: Set<Component>, call: (c: Component) => void): void {
    for (const c of [...running]) if (running.has(c) && this.started.has(c)) this.guard(() => call(c));
  }

  /** Arranges all components that wait for it. One can make others necessary, around it and within. */
  arrangeAll(): void {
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
        if (c.sizesNode) c.node.updateSize();
        else this.arrangeNow(c);
      }
    }
  }
}
