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
const MAX_ROUNDS = 50;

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
  /** Factor of the game's speed, for developers. */
  speed = 1;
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
  /** Components that wait for the end of the frame to arrange. */
  private readonly toArrange = new Set<Component>();

  constructor() {
    this.on(Phase.Update, (dt) => {
      for (const component of this.starting) {
        this.starting.delete(component);
        this.started.add(component);
        if (component.start) this.guard(() => component.start!());
      }
      this.callEach(this.updating, (component) => component.update!(dt));
    });
    this.on(Phase.LateUpdate, (dt) => this.callEach(this.lateUpdating, (component) => component.lateUpdate!(dt)));
    this.on(Phase.Layout, () => this.arrangeAll());
  }

  /** Returns an area as fractions of the canvas and what is shown beside it, from the upper left corner. */
  onCanvas({ x, y, width, height }: Rect): CanvasPlace {
    const shownWidth = this.size.width + 2 * this.side;
    return {
      x: 0.5 + x / shownWidth,
      y: 0.5 - (y + height) / this.size.height,
      width: width / shownWidth,
      height: height / this.size.height,
    };
  }

  /** Sets the size of the canvas, of the parts that the device covers, and of the area beside it. */
  resize(width: number, height: number, top = 0, bottom = 0, side = 0): void {
    this.side = side;
    Object.assign(this.size, { width, height });
    Object.assign(this.insets, { top, bottom });
    this.scene?.setSize(width, height);
    if (this.scene) this.arrangeSubtree(this.scene);
  }

  private arrangeSubtree(node: Node): void {
    for (const component of node.components) if (component.arrange) this.arrange(component);
    for (const child of node.children) this.arrangeSubtree(child);
  }

  /** Starts a scene and destroys the one before. */
  run(scene: Node): void {
    this.scene?.destroy();
    this.scene = scene;
    scene.setSize(this.size.width, this.size.height);
    scene.setAsScene();
  }

  on(phase: Phase, step: Step): () => void {
    let steps = this.steps.get(phase);
    if (!steps) {
      steps = new Set();
      this.steps.set(phase, steps);
    }
    steps.add(step);
    return () => steps.delete(step);
  }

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
  arrange(component: Component): void {
    if (this.arrangingNow.has(component)) return;
    this.toArrange.add(component);
    if (component.sizesNode) component.node.invalidateSize();
  }

  /** Lets a component arrange at once. */
  arrangeNow(component: Component): void {
    this.arrangingNow.add(component);
    try {
      this.guard(() => component.arrange!());
    } finally {
      this.arrangingNow.delete(component);
    }
  }

  /** Called when a component starts running. */
  enter(component: Component): void {
    if (!this.started.has(component)) this.starting.add(component);
    if (component.update) this.updating.add(component);
    if (component.lateUpdate) this.lateUpdating.add(component);
    if (component.arrange) this.arrange(component);
  }

  leave(component: Component): void {
    this.starting.delete(component);
    this.updating.delete(component);
    this.lateUpdating.delete(component);
    this.toArrange.delete(component);
  }

  /** Calls each running component once, even if it stops and restarts meanwhile. */
  private callEach(running: Set<Component>, call: (component: Component) => void): void {
    for (const component of [...running]) {
      if (running.has(component) && this.started.has(component)) this.guard(() => call(component));
    }
  }

  /** Arranges all components that wait for it. One can make others necessary, around it and within. */
  arrangeAll(): void {
    for (let round = 0; this.toArrange.size; round++) {
      if (round === MAX_ROUNDS) {
        const names = [...this.toArrange].map((component) => component.node.name);
        this.toArrange.clear();
        this.report(new Error(`no end to arranging ${names}`));
      }
      const components = [...this.toArrange];
      this.toArrange.clear();
      for (const component of components) {
        if (!component.enabledInHierarchy) continue;
        if (component.sizesNode) component.node.updateSize();
        else this.arrangeNow(component);
      }
    }
  }
}
