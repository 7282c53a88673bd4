import { Container, Graphics, Matrix, type Renderer, Sprite, Texture as PixiTexture, TextureSource, Ticker } from "pixi.js";
import type { Texture } from "../assets";
import { useCapture } from "../capture";
import { Drawable } from "../components/Drawable";
import { TextDrawable } from "../components/Label";
import { Mask } from "../components/Mask";
import type { Rect } from "../geometry";
import { Dirty, type Node } from "../Node";
import { drawOrder } from "../nodesAt";
import { Phase, Stage } from "../Stage";
import { type Leaf, leafFor } from "./leaves";
import { Letters } from "./paint";
import { type NodeBox, Parts } from "./parts";
import { pictures } from "./pictures";
import { clock } from "./shaders";
import { isOutOfSight } from "./sight";

/** Container of a node on the canvas. */
class Box extends Container implements NodeBox {
  /** What the node itself draws, behind its children. */
  view: Container | undefined;
  parts: Parts | undefined;
  drawing: { of: Drawable; leaf: Leaf } | undefined;
  clip: Graphics | Sprite | undefined;
  /** Changes of the node that weren't applied, as it was out of sight. */
  missed = 0;

  constructor(
    readonly mirror: Mirror,
    { name }: Node,
  ) {
    super({ label: name });
  }
}

const RAD = Math.PI / 180;
const LEAF = Dirty.Leaf | Dirty.Size | Dirty.Look | Dirty.Pose;
/** Changes that can wait until the node is in sight. Others are applied at once, so that pictures are loaded and texts painted by then. */
const CAN_WAIT = Dirty.Place | Dirty.Form | Dirty.Order | Dirty.Look | Dirty.Pose;

const isHidden = ({ opacity, culled }: Node): boolean => opacity <= 0 || culled;

/** Whether a node would be seen if it isn't hidden itself. */
function standsInSight({ activeInHierarchy, parent }: Node): boolean {
  if (!activeInHierarchy) return false;
  for (let ancestor = parent; ancestor; ancestor = ancestor.parent) if (isHidden(ancestor)) return false;
  return true;
}

/** Keeps a tree of containers like that of the scene, one per node. The node's own drawing comes first in it. */
export class Mirror {
  readonly root = new Container();
  private readonly stop: () => void;
  private readonly animatedNodes = new Set<Node>();
  /** Nodes with a `partOrder` whose parts have to be sorted again. */
  private readonly unsorted = new Set<Node>();
  /** Nodes whose texts are painted once they are near what a scroll view shows. */
  private readonly unpaintedNodes = new Set<Node>();
  private readonly letters: Letters;
  private shownScene: Node | null = null;
  /** Whether the next frame is drawn even without a change in it, as when the canvas was cleared. */
  isOutdated = false;

  constructor(private readonly renderer: Renderer) {
    this.letters = new Letters(renderer.resolution);
    this.stop = Stage.Ins.on(Phase.Render, (dt) => this.render(dt));
    useCapture((node, area, into) => this.capture(node, area, into));
  }

  destroy(): void {
    this.stop();
    const removeBoxes = (node: Node): void => {
      node.children.forEach(removeBoxes);
      this.removeBox(node);
    };
    if (this.shownScene) removeBoxes(this.shownScene);
    this.root.destroy();
    this.letters.destroy();
  }

  private render(dt: number): void {
    const { scene, size, side } = Stage.Ins;
    const isNewScene = scene !== this.shownScene;
    if (isNewScene) {
      this.shownScene = scene;
      this.root.removeChildren();
      if (scene) this.root.addChild(this.box(scene));
    }
    const hasChanged = this.applyChanges();
    if (!hasChanged && !isNewScene && !this.isOutdated && !this.isAnimated()) return;
    this.isOutdated = false;
    clock.uniforms.uTime += dt;
    this.root.position.set(size.width / 2 + side, size.height / 2);
    this.letters.flush();
    this.renderer.render(this.root);
    // Frees what hasn't been drawn for a while.
    Ticker.system.update();
  }

  private isAnimated(): boolean {
    return [...this.animatedNodes].some((node) => !isHidden(node) && standsInSight(node));
  }

  /** Draws a node with its subtree into a texture. */
  private capture(node: Node, area: Rect, into: Texture): void {
    const box = this.box(node);
    this.applyChanges();
    this.isOutdated = true;
    this.catchUp(node);
    // The picture may show more than a scroll view around it.
    for (const unpainted of this.unpaintedNodes) if (unpainted.isUnder(node)) this.draw(unpainted, unpainted.view as Box, true);
    this.sortParts();
    const { width, height } = area;
    const source = pictures.put(into, () => new TextureSource({ width, height, resolution: this.renderer.resolution }));
    const transform = new Matrix().translate(-area.x, area.y + height);
    this.renderer.render({ container: box, target: new PixiTexture({ source }), transform, clear: true, clearColor: [0, 0, 0, 0] });
  }

  private box(node: Node): Box {
    const existing = node.view as Box | undefined;
    if (existing?.mirror === this) {
      // Its parent may be new here, and so have nothing to catch up on.
      if (!existing.parent) this.catchUp(node);
      return existing;
    }
    const box = new Box(this, node);
    node.view = box;
    node.dirty = 0;
    this.apply(node, box, ~0);
    return box;
  }

  /** Applies the changes of all nodes that are in sight. Returns whether there are any. */
  private applyChanges(): boolean {
    const { dirty } = Stage.Ins;
    // First removes all nodes that have moved: one may now be below its former child.
    for (const node of dirty) {
      const { parent } = node;
      const box = node.view as Box | undefined;
      if (parent && box?.parent !== parent.view) box?.removeFromParent();
      // Drawing asks for sizes, which may be outdated in a closed screen. Computing them can move nodes, too.
      if (node.dirty & ~CAN_WAIT && box && node.isValid) node.updateSize();
    }
    let hasChanged = false;
    for (const node of dirty) {
      // Most changes are only movements. Applying them costs less than asking whether they are in sight.
      if (hasChanged && node.dirty === Dirty.Place) place(node);
      else if (this.update(node)) hasChanged = true;
    }
    if (dirty.length) for (const node of this.unpaintedNodes) this.draw(node, node.view as Box);
    this.sortParts();
    return hasChanged;
  }

  /** Returns whether the change is in sight. */
  private update(node: Node): boolean {
    const box = node.view as Box | undefined;
    if (!node.isValid) this.removeBox(node);
    if (!node.isValid || box?.mirror !== this) return false;
    const wasVisible = box.visible;
    const isSeen = (wasVisible || !isHidden(node)) && standsInSight(node);
    box.missed |= node.dirty;
    if (!isSeen && !(node.dirty & ~CAN_WAIT)) return false;
    this.applyMissed(node, box);
    if (isSeen && (!wasVisible || node.dirty & Dirty.Active)) this.catchUp(node);
    return isSeen;
  }

  /** Applies what a node and its subtree have missed while they were out of sight. */
  private catchUp(node: Node): void {
    const box = node.view as Box | undefined;
    if (!node.active || !box) return;
    if (box.missed) this.applyMissed(node, box);
    if (box.parts) this.unsorted.add(node);
    if (!isHidden(node)) node.children.forEach((child) => this.catchUp(child));
  }

  private applyMissed(node: Node, box: Box): void {
    const { missed } = box;
    box.missed = 0;
    this.apply(node, box, missed);
  }

  private removeBox(node: Node): void {
    const box = node.view as Box | undefined;
    if (box?.mirror !== this) return;
    this.animatedNodes.delete(node);
    this.unpaintedNodes.delete(node);
    node.view = undefined;
    // Nodes that have moved elsewhere wouldn't be drawn there while they are in the layers.
    box.parts?.clear();
    box.drawing?.leaf.destroy();
    box.clip?.destroy();
    box.destroy();
  }

  private apply(node: Node, box: Box, dirty: number): void {
    if (dirty & Dirty.Place) place(node);
    if (dirty & Dirty.Form) {
      box.scale.set(node.scaleX, node.scaleY);
      box.rotation = -node.angle * RAD;
    }
    if (dirty & Dirty.Look) {
      box.alpha = node.opacity / 255;
      box.visible = !isHidden(node);
    }
    if (dirty & LEAF) this.draw(node, box);
    if (dirty & (Dirty.Leaf | Dirty.Size)) clip(node, box);
    if (dirty & Dirty.Children) this.order(node, box);
  }

  private draw(node: Node, box: Box, isNeeded = false): void {
    const drawable = node.components.find((component): component is Drawable => component instanceof Drawable && component.enabled);
    // What the node has shown so far may reach into sight.
    if (!isNeeded && !box.view && drawable instanceof TextDrawable && isOutOfSight(drawable)) {
      this.unpaintedNodes.add(node);
      return;
    }
    this.unpaintedNodes.delete(node);
    const { drawing, view } = box;
    if (drawing?.of !== drawable) {
      drawing?.leaf.destroy();
      box.drawing = drawable && { of: drawable, leaf: leafFor(drawable, this.letters) };
    }
    // One that can't be drawn, such as a text on a phone without memory for its canvas, mustn't stop the others.
    Stage.Ins.guard(() => {
      box.view = box.drawing?.leaf.update(node);
    });
    if (box.drawing?.leaf.isAnimated()) this.animatedNodes.add(node);
    else this.animatedNodes.delete(node);
    if (box.view !== view) this.order(node, box);
  }

  private order(node: Node, box: Box): void {
    const { children, view, clip } = box;
    // PixiJS can't end the group of a hidden box: its children would stay in it.
    if (node.isRenderGroup || box.parentRenderGroup) box.isRenderGroup = node.isRenderGroup;
    if (node.partOrder) {
      box.parts ??= new Parts(box);
      this.unsorted.add(node);
    } else if (box.parts) {
      box.parts.clear();
      box.parts = undefined;
    }
    const newChildren = drawOrder(node)
      .filter((child) => child.active)
      .map((child): Container => this.box(child));
    if (view) newChildren.unshift(view);
    if (box.parts) newChildren.push(...box.parts.layers);
    if (clip) newChildren.push(clip);
    for (let ancestor: Node | null = node; ancestor; ancestor = ancestor.parent) {
      if (ancestor.partOrder) this.unsorted.add(ancestor);
    }
    if (newChildren.length === children.length && newChildren.every((child, i) => child === children[i])) return;
    box.removeChildren();
    if (newChildren.length) box.addChild(...newChildren);
  }

  private sortParts(): void {
    // Clearing a set takes long if it has ever been large.
    if (!this.unsorted.size) return;
    for (const node of this.unsorted) {
      const parts = (node.view as Box | undefined)?.parts;
      // While it's inactive, its parts may move elsewhere. They are sorted as it catches up.
      if (node.activeInHierarchy) parts?.sort(node);
      else parts?.clear();
    }
    this.unsorted.clear();
  }
}

function place({ view, x, y }: Node): void {
  (view as Box | undefined)?.position.set(x, -y);
}

function clip(node: Node, box: Box): void {
  const frame = node.clips ? node.getComponent(Mask)?.frame : undefined;
  const ClipClass = frame ? Sprite : Graphics;
  if (box.clip && !(node.clips && box.clip instanceof ClipClass)) {
    box.mask = null;
    box.clip.destroy();
    box.clip = undefined;
  }
  if (!node.clips) return;
  const { x, y, width, height } = node.rect;
  if (!box.clip) {
    box.clip = new ClipClass();
    box.addChild(box.clip);
    box.setMask({ mask: box.clip, channel: "alpha" });
  }
  if (box.clip instanceof Graphics) box.clip.clear().rect(x, -y - height, width, height).fill(0xffffff);
  else {
    box.clip.texture = pictures.texture(frame!, () => node.markDirty(Dirty.Leaf));
    box.clip.position.set(x, -y - height);
    box.clip.setSize(width, height);
  }
}
