import { Container, Graphics, Matrix, type Renderer, Sprite, Texture as PixiTexture, TextureSource } from "pixi.js";
import type { Texture } from "../assets";
import { useCapture } from "../capture";
import { Drawable } from "../components/Drawable";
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

/** Container of a node on the canvas. */
class Box extends Container implements NodeBox {
  /** What the node itself draws, behind its children. */
  view: Container | undefined;
  parts: Parts | undefined;
  drawing: { of: Drawable; leaf: Leaf } | undefined;
  clip: Graphics | Sprite | undefined;

  constructor(
    readonly mirror: Mirror,
    { name }: Node,
  ) {
    super({ label: name });
  }
}

const RAD = Math.PI / 180;
const LEAF = Dirty.Leaf | Dirty.Size | Dirty.Look;

/** Keeps a tree of containers like that of the scene, one per node. The node's own drawing comes first in it. */
export class Mirror {
  readonly root = new Container();
  private readonly stop: () => void;
  private readonly animatedNodes = new Set<Node>();
  /** Nodes with a `partOrder` whose parts have to be sorted again. */
  private readonly unsorted = new Set<Node>();
  private readonly letters: Letters;
  private shownScene: Node | null = null;
  /** Whether the canvas was cleared. If so, the next frame is drawn even without a change. */
  wasCleared = false;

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
    const { dirty, scene, size, side } = Stage.Ins;
    const isAnimated = [...this.animatedNodes].some((node) => node.activeInHierarchy);
    if (!dirty.length && !isAnimated && !this.wasCleared && scene === this.shownScene) return;
    this.wasCleared = false;
    clock.uniforms.uTime += dt;
    if (scene !== this.shownScene) {
      this.shownScene = scene;
      this.root.removeChildren();
      if (scene) this.root.addChild(this.box(scene));
    }
    this.applyChanges();
    this.root.position.set(size.width / 2 + side, size.height / 2);
    this.letters.flush();
    this.renderer.render(this.root);
  }

  /** Draws a node with its subtree into a texture. */
  private capture(node: Node, area: Rect, into: Texture): void {
    const box = this.box(node);
    this.applyChanges();
    const { width, height } = area;
    const source = pictures.put(into, () => new TextureSource({ width, height, resolution: this.renderer.resolution }));
    const transform = new Matrix().translate(-area.x, area.y + height);
    this.renderer.render({ container: box, target: new PixiTexture({ source }), transform, clear: true, clearColor: [0, 0, 0, 0] });
  }

  private box(node: Node): Box {
    const existing = node.view as Box | undefined;
    if (existing?.mirror === this) return existing;
    const box = new Box(this, node);
    node.view = box;
    node.dirty = 0;
    this.apply(node, box, ~0);
    return box;
  }

  /** Applies the changes of all nodes. */
  private applyChanges(): void {
    const { dirty } = Stage.Ins;
    // First removes all nodes that have moved: one may now be below its former child.
    for (const { view, parent } of dirty) {
      const box = view as Box | undefined;
      if (parent && box?.parent !== parent.view) box?.removeFromParent();
    }
    for (const node of dirty) this.update(node);
    this.sortParts();
  }

  private update(node: Node): void {
    const box = node.view as Box | undefined;
    if (!node.isValid) this.removeBox(node);
    else if (box?.mirror === this) this.apply(node, box, node.dirty);
  }

  private removeBox(node: Node): void {
    const box = node.view as Box | undefined;
    if (box?.mirror !== this) return;
    this.animatedNodes.delete(node);
    node.view = undefined;
    // Nodes that have moved elsewhere wouldn't be drawn there while they are in the layers.
    box.parts?.clear();
    box.drawing?.leaf.destroy();
    box.clip?.destroy();
    box.destroy();
  }

  private apply(node: Node, box: Box, dirty: number): void {
    if (dirty & Dirty.Place) box.position.set(node.x, -node.y);
    // Most changes are only movements.
    if (dirty === Dirty.Place) return;
    if (dirty & Dirty.Form) {
      box.scale.set(node.scaleX, node.scaleY);
      box.rotation = -node.angle * RAD;
    }
    if (dirty & Dirty.Look) {
      box.alpha = node.opacity / 255;
      box.visible = node.opacity > 0 && !node.culled;
    }
    if (dirty & LEAF) this.draw(node, box);
    if (dirty & (Dirty.Leaf | Dirty.Size)) clip(node, box);
    if (dirty & Dirty.Children) this.order(node, box);
  }

  private draw(node: Node, box: Box): void {
    const drawable = node.components.find((component): component is Drawable => component instanceof Drawable && component.enabled);
    const { drawing, view } = box;
    if (drawing?.of !== drawable) {
      drawing?.leaf.destroy();
      box.drawing = drawable && { of: drawable, leaf: leafFor(drawable, this.letters) };
    }
    box.view = box.drawing?.leaf.update(node);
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
    for (const node of this.unsorted) {
      if (node.activeInHierarchy) (node.view as Box).parts?.sort(node);
    }
    this.unsorted.clear();
  }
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
