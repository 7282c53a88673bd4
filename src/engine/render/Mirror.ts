import { Container, Graphics, Matrix, type Renderer, Texture as PixiTexture, TextureSource } from "pixi.js";
import type { Texture } from "../assets";
import { useCapture } from "../capture";
import { Drawable } from "../components/Drawable";
import type { Rect } from "../geometry";
import { Dirty, type Node } from "../Node";
import { Phase, Stage } from "../Stage";
import { drawOrder } from "../Touch";
import { leafFor, type Leaf } from "./leaves";
import { Letters } from "./paint";
import { pictures } from "./pictures";
import { clock } from "./shaders";

interface Entry {
  readonly box: Container;
  /** What the node itself draws, behind its children. */
  view?: Container;
  drawing?: { of: Drawable; leaf: Leaf };
  clip?: Graphics;
}

const RAD = Math.PI / 180;
const LEAF = Dirty.Leaf | Dirty.Size | Dirty.Look;

/** Keeps a tree of containers like the scene's: one a node, the node's own drawing first in it. */
export class Mirror {
  readonly root = new Container();
  private readonly entries = new WeakMap<Node, Entry>();
  private readonly stop: () => void;
  private readonly moving = new Set<Node>();
  private readonly letters: Letters;
  private shown: Node | null = null;

  constructor(private readonly renderer: Renderer) {
    this.letters = new Letters(renderer.resolution);
    this.stop = Stage.Ins.on(Phase.Render, (dt) => this.render(dt));
    useCapture((node, area, into) => this.capture(node, area, into));
  }

  destroy(): void {
    this.stop();
    this.root.destroy({ children: true });
  }

  private render(dt: number): void {
    const { dirty, scene, size } = Stage.Ins;
    const moves = [...this.moving].some((node) => node.activeInHierarchy);
    if (!dirty.length && !moves && scene === this.shown) return;
    clock.uniforms.uTime += dt;
    if (scene !== this.shown) {
      this.shown = scene;
      this.root.removeChildren();
      if (scene) this.root.addChild(this.entry(scene).box);
    }
    for (const node of dirty) this.update(node);
    this.root.position.set(size.width / 2, size.height / 2);
    this.letters.flush();
    this.renderer.render(this.root);
  }

  /** Draws a node with all below it into a texture. */
  private capture(node: Node, area: Rect, into: Texture): void {
    const { box } = this.entry(node);
    for (const changed of Stage.Ins.dirty) this.update(changed);
    const { width, height } = area;
    const source = pictures.put(into, () => new TextureSource({ width, height, resolution: this.renderer.resolution }));
    const transform = new Matrix().translate(-area.x, area.y + height);
    this.renderer.render({ container: box, target: new PixiTexture({ source }), transform, clear: true, clearColor: [0, 0, 0, 0] });
  }

  private entry(node: Node): Entry {
    let entry = this.entries.get(node);
    if (!entry) {
      entry = { box: new Container({ label: node.name, isRenderGroup: node.isWindow }) };
      this.entries.set(node, entry);
      this.apply(node, entry, ~0);
    }
    return entry;
  }

  private update(node: Node): void {
    const entry = this.entries.get(node);
    if (!entry) return;
    if (node.isValid) return this.apply(node, entry, node.dirty);
    this.moving.delete(node);
    this.entries.delete(node);
    entry.drawing?.leaf.destroy();
    entry.clip?.destroy();
    entry.box.destroy();
  }

  private apply(node: Node, entry: Entry, dirty: number): void {
    const { box } = entry;
    if (dirty & Dirty.Place) {
      box.position.set(node.x, -node.y);
      box.scale.set(node.scaleX, node.scaleY);
      box.rotation = -node.angle * RAD;
    }
    if (dirty & Dirty.Look) {
      box.alpha = node.opacity / 255;
      box.visible = node.opacity > 0;
    }
    if (dirty & LEAF) this.draw(node, entry);
    if (dirty & (Dirty.Leaf | Dirty.Size)) clip(node, entry);
    if (dirty & Dirty.Children) this.order(node, entry);
  }

  private draw(node: Node, entry: Entry): void {
    const drawable = node.components.find((c): c is Drawable => c instanceof Drawable && c.enabled);
    const { drawing, view } = entry;
    if (drawing?.of !== drawable) {
      drawing?.leaf.destroy();
      entry.drawing = drawable && { of: drawable, leaf: leafFor(drawable, this.letters) };
    }
    entry.view = entry.drawing?.leaf.update(node);
    if (entry.drawing?.leaf.moves()) this.moving.add(node);
    else this.moving.delete(node);
    if (entry.view !== view) this.order(node, entry);
  }

  private order(node: Node, { box, view, clip }: Entry): void {
    const wanted = drawOrder(node)
      .filter((child) => child.active)
      .map((child) => this.entry(child).box);
    if (view) wanted.unshift(view);
    if (clip) wanted.push(clip);
    const { children } = box;
    if (wanted.length === children.length && wanted.every((child, i) => child === children[i])) return;
    box.removeChildren();
    if (wanted.length) box.addChild(...wanted);
  }
}

function clip(node: Node, entry: Entry): void {
  const { box } = entry;
  if (node.clips) {
    const { x, y, width, height } = node.rect;
    if (!entry.clip) box.mask = box.addChild((entry.clip = new Graphics()));
    entry.clip.clear().rect(x, -y - height, width, height).fill(0xffffff);
  } else if (entry.clip) {
    box.mask = null;
    entry.clip.destroy();
    entry.clip = undefined;
  }
}
