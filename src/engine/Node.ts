import { type AnyClass, ClassUtils } from "@/extension/basecore/ClassUtils";
import type { Component } from "./Component";
import { Emitter } from "./Emitter";
import { apply, boundsOf, IDENTITY, inRect, invert, type Matrix, multiply, type Point, type Rect } from "./geometry";
import { Stage } from "./Stage";

/** Flags for the changes of a node, for the renderer. */
export const Dirty = {
  /** `x` or `y`. */
  Place: 1,
  /** Width, height or anchor. */
  Size: 2,
  /** Opacity, colour or `culled`. */
  Look: 4,
  Children: 8,
  Active: 16,
  /** What the node's own component draws, or its clipping. */
  Leaf: 32,
  /** `zIndex`. */
  Order: 64,
  /** Scale or angle. */
  Form: 128,
  /** How a model stands: it shows the same pictures elsewhere. */
  Pose: 256,
} as const;

export const NodeEvent = {
  SizeChanged: "size-changed",
  /** The node was scaled or turned. */
  FormChanged: "form-changed",
  ChildrenChanged: "children-changed",
  /** A drawing component was enabled on the node or below it. The argument is that component. */
  DrawableShown: "drawable-shown",
  TouchStart: "touch-start",
  TouchMove: "touch-move",
  /** The finger left the canvas over the node. */
  TouchEnd: "touch-end",
  /** The finger left the canvas elsewhere, or the touch was taken away. */
  TouchCancel: "touch-cancel",
  /** The mouse wheel was turned over the node or its children. The argument is a `WheelEvent`. */
  Wheel: "wheel",
  /** A tap on a link in a text, with its handler and parameter. */
  TextLink: "text-link",
} as const;

/** Changes to which layouts and alignments react. */
const ARRANGES = Dirty.Size | Dirty.Children | Dirty.Active;

const RAD = Math.PI / 180;

/** Numbers of a node whose changes matter to others. */
const WATCHED = {
  scaleX: { initial: 1, dirty: Dirty.Form },
  scaleY: { initial: 1, dirty: Dirty.Form },
  angle: { initial: 0, dirty: Dirty.Form },
  width: { initial: 0, dirty: Dirty.Size },
  height: { initial: 0, dirty: Dirty.Size },
  anchorX: { initial: 0.5, dirty: Dirty.Size },
  anchorY: { initial: 0.5, dirty: Dirty.Size },
  opacity: { initial: 255, dirty: Dirty.Look },
  color: { initial: 0xffffff, dirty: Dirty.Look },
  zIndex: { initial: 0, dirty: Dirty.Order },
} as const;
const INITIAL_VALUES = Object.values(WATCHED).map(({ initial }): number => initial);

/**
 * A node of the scene. y points up and `angle` turns counter-clockwise, in degrees; children stand around their
 * parent's anchor point. `opacity` (0 to 255) fades the subtree, `color` tints only what the node itself draws.
 */
export class Node {
  /** Counter-clockwise degrees. */
  declare angle: number;
  declare scaleX: number;
  declare scaleY: number;
  declare width: number;
  declare height: number;
  declare anchorX: number;
  declare anchorY: number;
  declare opacity: number;
  declare color: number;
  /** Draw order among siblings; the order of `children` stays. */
  declare zIndex: number;

  readonly components: Component[] = [];
  /** Whether this is the root of a prefab inside another one. */
  isPrefab = false;
  /** Mouse cursor over the node. */
  cursor: "" | "pointer" | "text" = "";
  /** Whether the node and its subtree ignore touches, as while they disappear. */
  ignoresTouches = false;
  /** Whether a touch at a world point also reaches what lies beneath. By default the node keeps it. */
  letsThrough: ((at: Point) => boolean) | undefined;
  /** Whether the node and its subtree react to one finger at a time only. */
  oneFinger = false;
  /** Whether a tap pays for something, or uses up one of a few tries. It is ignored right after a window above has closed. */
  pays = false;
  /** Whether a `partOrder` above takes this node and all below it as one part. */
  isPart = false;
  /** The changes that the renderer has not drawn yet. */
  dirty = 0;
  /** Belongs to the renderer. */
  view: unknown;
  /** The watched numbers by index. Access by name would cost more than all else in a change. */
  private readonly values = INITIAL_VALUES.slice();
  private atX = 0;
  private atY = 0;
  private readonly childNodes: Node[] = [];
  private parentNode: Node | null = null;
  private isActive = true;
  private isLive = false;
  private isDestroyed = false;
  private isClipping = false;
  private isCulled = false;
  private isGroup = false;
  private partNames: readonly string[] | null = null;
  /** Whether a component still has to compute the node's size. */
  private unsized = false;
  private events: Emitter | undefined;

  static {
    Object.entries(WATCHED).forEach(([name, { dirty }], i) =>
      Object.defineProperty(Node.prototype, name, {
        get(this: Node) {
          if (dirty === Dirty.Size) this.updateSize();
          return this.values[i];
        },
        set(this: Node, value: number) {
          if (this.values[i] === value) return;
          this.values[i] = value;
          this.markDirty(dirty);
          if (dirty === Dirty.Size) this.emit(NodeEvent.SizeChanged);
          else if (dirty === Dirty.Form) this.emit(NodeEvent.FormChanged);
          else if (dirty === Dirty.Order) this.parentNode?.markDirty(Dirty.Children);
        },
      }),
    );
  }

  constructor(public name = "") {}

  get isValid(): boolean {
    return !this.isDestroyed;
  }

  get parent(): Node | null {
    return this.parentNode;
  }

  set parent(value: Node | null) {
    if (value) value.addChild(this);
    else this.removeFromParent();
  }

  get children(): readonly Node[] {
    return this.childNodes;
  }

  get x(): number {
    return this.atX;
  }

  set x(value: number) {
    if (this.atX === value) return;
    this.atX = value;
    this.markDirty(Dirty.Place);
  }

  get y(): number {
    return this.atY;
  }

  set y(value: number) {
    if (this.atY === value) return;
    this.atY = value;
    this.markDirty(Dirty.Place);
  }

  /** Whether children are neither drawn nor touched outside the node's area. */
  get clips(): boolean {
    return this.isClipping;
  }

  set clips(value: boolean) {
    if (this.isClipping === value) return;
    this.isClipping = value;
    this.markDirty(Dirty.Leaf);
  }

  /** Whether the renderer treats the subtree separately: a change inside costs nothing outside. */
  get isRenderGroup(): boolean {
    return this.isGroup;
  }

  set isRenderGroup(value: boolean) {
    if (this.isGroup === value) return;
    this.isGroup = value;
    this.markDirty(Dirty.Children);
  }

  /**
   * Names of the children's parts in drawing order: the first part of all children is drawn, then the second of all, and so on. That is
   * less work, but the children must not overlap.
   */
  get partOrder(): readonly string[] | null {
    return this.partNames;
  }

  set partOrder(names: readonly string[] | null) {
    this.partNames = names;
    this.markDirty(Dirty.Children);
  }

  /** Whether the renderer skips the node and its subtree, which stay active. For what lies out of view. */
  get culled(): boolean {
    return this.isCulled;
  }

  set culled(value: boolean) {
    if (this.isCulled === value) return;
    this.isCulled = value;
    this.markDirty(Dirty.Look);
  }

  get active(): boolean {
    return this.isActive;
  }

  set active(value: boolean) {
    if (this.isActive === value) return;
    this.isActive = value;
    this.markDirty(Dirty.Active);
    this.parentNode?.markDirty(Dirty.Children);
    this.updateLive();
  }

  get activeInHierarchy(): boolean {
    return this.isLive;
  }

  set scale(value: number) {
    this.scaleX = this.scaleY = value;
  }

  get scale(): number {
    return this.scaleX;
  }

  setPosition(x: number, y: number): void {
    this.x = x;
    this.y = y;
  }

  setSize(width: number, height: number): void {
    this.width = width;
    this.height = height;
  }

  // Tree

  addChild(child: Node, index = this.childNodes.length): void {
    if (this === child || this.isUnder(child)) throw new Error(`${child.name} can't stand under itself`);
    child.detach();
    child.parentNode = this;
    this.childNodes.splice(index, 0, child);
    this.childrenChanged();
    child.markDirty(Dirty.Place | Dirty.Active);
    child.updateLive();
  }

  removeFromParent(): void {
    this.detach();
    this.updateLive();
  }

  destroyAllChildren(): void {
    for (const child of [...this.childNodes]) child.destroy();
  }

  /** Whether the node is a descendant of another one. */
  isUnder(ancestor: Node): boolean {
    for (let node = this.parentNode; node; node = node.parentNode) if (node === ancestor) return true;
    return false;
  }

  get siblingIndex(): number {
    return this.parentNode ? this.parentNode.childNodes.indexOf(this) : 0;
  }

  set siblingIndex(index: number) {
    const { parentNode } = this;
    if (!parentNode || this.siblingIndex === index) return;
    parentNode.childNodes.splice(this.siblingIndex, 1);
    parentNode.childNodes.splice(index, 0, this);
    parentNode.childrenChanged();
  }

  /** Returns the descendant with that name. Upper levels come first, the contents of nested prefabs last. */
  find(name: string): Node | null {
    const nodes = [...this.childNodes];
    const nodesInPrefabs: Node[] = [];
    for (const list of [nodes, nodesInPrefabs]) {
      // The list grows while it's searched.
      for (const node of list) {
        if (node.name === name) return node;
        (node.isPrefab ? nodesInPrefabs : list).push(...node.childNodes);
      }
    }
    return null;
  }

  /** Makes this node the root of the running scene. */
  setAsScene(): void {
    this.setLive(true);
  }

  /** Destroys the node, its components and its subtree at once. */
  destroy(): void {
    this.setLive(false);
    // A component may have destroyed it as it stopped.
    if (this.isDestroyed) return;
    this.detach();
    this.destroySubtree();
  }

  // Components

  addComponent<T extends Component>(type: new () => T): T {
    const component = new type();
    this.attach(component);
    component._load();
    component._startOrStop();
    return component;
  }

  /** Adds a component without starting it. Its steps begin when the node is next activated, for instances that are built as a whole. */
  attach(component: Component): void {
    component.node = this;
    if (component.sizesNode) this.invalidateSize();
    this.components.push(component);
  }

  removeComponent(component: Component): void {
    const index = this.components.indexOf(component);
    if (index < 0) return;
    this.components.splice(index, 1);
    component._end();
    this.markDirty(Dirty.Leaf);
  }

  getComponent<T extends Component>(type: AnyClass<T> | string): T | null {
    const cls = typeof type === "string" ? ClassUtils.getClass(type) : type;
    if (!cls) return null;
    return (this.components.find((component) => component instanceof cls) as T | undefined) ?? null;
  }

  getComponents<T extends Component>(type: AnyClass<T>): T[] {
    return this.components.filter((component): component is T => component instanceof type);
  }

  /** On this node or below it, depth first. */
  getComponentsInChildren<T extends Component>(type: AnyClass<T>): T[] {
    return [...this.getComponents(type), ...this.childNodes.flatMap((child) => child.getComponentsInChildren(type))];
  }

  getComponentInChildren<T extends Component>(type: AnyClass<T>): T | null {
    return this.getComponentsInChildren(type)[0] ?? null;
  }

  // Events

  on(type: string, handler: (...args: never[]) => void, owner?: unknown): void {
    this.events ??= new Emitter();
    this.events.on(type, handler, owner);
  }

  off(type: string, handler: (...args: never[]) => void, owner?: unknown): void {
    this.events?.off(type, handler, owner);
  }

  /** Removes all listeners of an owner. */
  offOwner(owner: unknown): void {
    this.events?.offOwner(owner);
  }

  hasListener(type: string): boolean {
    return !!this.events?.has(type);
  }

  emit(type: string, ...args: unknown[]): void {
    this.events?.emit(type, ...args);
  }

  // Space

  get matrix(): Matrix {
    const sin = Math.sin(this.angle * RAD);
    const cos = Math.cos(this.angle * RAD);
    return [cos * this.scaleX, sin * this.scaleX, -sin * this.scaleY, cos * this.scaleY, this.x, this.y];
  }

  get worldMatrix(): Matrix {
    let matrix = IDENTITY;
    for (let node: Node | null = this; node; node = node.parentNode) matrix = multiply(node.matrix, matrix);
    return matrix;
  }

  /** A point measured from this node's anchor, in world coordinates. */
  toWorld(point: Point = { x: 0, y: 0 }): Point {
    return apply(this.worldMatrix, point);
  }

  /** A world point measured from this node's anchor. */
  toLocal(point: Point): Point {
    return apply(invert(this.worldMatrix), point);
  }

  /** The node's own area, measured from its anchor. */
  get rect(): Rect {
    const { width, height } = this;
    return { x: -width * this.anchorX, y: -height * this.anchorY, width, height };
  }

  /** The smallest upright world rectangle around the node's area. */
  get worldRect(): Rect {
    const { x, y, width, height } = this.rect;
    const { worldMatrix } = this;
    const corners = [{ x, y }, { x: x + width, y }, { x, y: y + height }, { x: x + width, y: y + height }];
    return boundsOf(corners.map((corner) => apply(worldMatrix, corner)));
  }

  /** Whether a world point lies on the node's area. */
  hit(point: Point): boolean {
    const toLocal = invert(this.worldMatrix);
    // A node scaled to 0 would be hit everywhere.
    return toLocal.some(Boolean) && inRect(apply(toLocal, point), this.rect);
  }

  // Changes

  /** Notes changes (flags of `Dirty`) for the renderer, and for components that arrange nodes around it. */
  markDirty(changes: number): void {
    if (!this.dirty) Stage.Ins.dirty.push(this);
    this.dirty |= changes;
    if (changes & ARRANGES) this.arrangeAround(changes);
  }

  /** Marks the node's size as outdated, and with it the sizes of its ancestors that depend on it. */
  invalidateSize(): void {
    for (let node: Node | null = this; node && !node.unsized; node = node.parentNode) {
      if (node !== this && !node.components.some((component) => component.sizesNode)) return;
      node.unsized = true;
    }
  }

  /** Has the components compute an outdated size. */
  updateSize(): void {
    if (!this.unsized) return;
    this.unsized = false;
    for (const component of this.components) {
      if (component.sizesNode && component.enabled) Stage.Ins.arrangeNow(component);
    }
  }

  private arrangeAround(changes: number): void {
    const affectedNodes = [this, this.parentNode, ...(changes & Dirty.Size ? this.childNodes : [])];
    for (const node of affectedNodes) {
      for (const component of node?.components ?? []) if (component.arrange) Stage.Ins.arrange(component);
    }
  }

  private childrenChanged(): void {
    this.markDirty(Dirty.Children);
    this.emit(NodeEvent.ChildrenChanged);
  }

  private detach(): void {
    const { parentNode } = this;
    if (!parentNode) return;
    parentNode.childNodes.splice(parentNode.childNodes.indexOf(this), 1);
    this.parentNode = null;
    parentNode.childrenChanged();
  }

  private updateLive(): void {
    this.setLive(this.isActive && !this.isDestroyed && !!this.parentNode?.isLive);
  }

  private setLive(live: boolean): void {
    if (live === this.isLive) return;
    const components = this.setSubtreeLive(live);
    if (live) for (const component of components) component._load();
    for (const component of components) component._startOrStop();
  }

  /** Activates or deactivates the subtree, and returns its components. */
  private setSubtreeLive(live: boolean): Component[] {
    this.isLive = live;
    return [...this.components, ...this.childNodes.flatMap((child) => (child.isActive ? child.setSubtreeLive(live) : []))];
  }

  private destroySubtree(): void {
    this.isDestroyed = true;
    for (const child of [...this.childNodes]) child.destroySubtree();
    for (const component of this.components) component._end();
    this.events = undefined;
    this.markDirty(Dirty.Children);
  }
}
