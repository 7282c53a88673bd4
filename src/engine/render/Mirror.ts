import { Container, type Renderer } from "pixi.js";
import type { Drawable } from "../components/Drawable";
import { Dirty, type Node } from "../Node";
import { Phase, Stage } from "../Stage";
import { drawOrder } from "../Touch";
import { leafFor, type Leaf } from "./leaves";

interface Entry {
  readonly box: Container;
  leaf?: { of: Drawable; view: Leaf };
}

const RAD = Math.PI / 180;

/** Keeps a tree of containers like the scene's: one a node, the node's own drawing first in it. */
export class Mirror {
  readonly root = new Container();
  private readonly entries = new WeakMap<Node, Entry>();
  private shown: Node | null = null;
  /** The canvas itself changed. */
  stale = false;

  constructor(private readonly renderer: Renderer) {
    Stage.Ins.on(Phase.Render, () => this.render());
  }

  destroy(): void {
    this.root.destroy({ children: true });
  }

  private render(): void {
    const { dirty, scene, size } = Stage.Ins;
    if (!dirty.length && !this.stale && scene === this.shown) return;
    this.stale = false;
    if (scene !== this.shown) {
      this.shown = scene;
      this.root.removeChildren();
      if (scene) this.root.addChild(this.entry(scene).box);
    }
    // Reading a picture's size can touch further nodes, which join the list.
    for (const node of dirty) this.update(node);
    this.root.position.set(size.width / 2, size.height / 2);
    this.renderer.render(this.root);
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
    if (node.isValid) this.apply(node, entry, node.dirty);
    else {
      entry.box.destroy({ children: false });
      entry.leaf?.view.destroy();
      this.entries.delete(node);
    }
  }

  private apply(node: Node, entry: Entry, dirty: number): void {
    const { box } = entry;
    if (dirty & Dirty.Place) {
      box.position.set(node.x, -node.y);
      box.scale.set(node.scaleX, node.scaleY);
      box.rotation = -node.angle * RAD;
    }
    if (dirty & Dirty.Look) box.alpha = node.opacity / 255;
    if (dirty & (Dirty.Active | Dirty.Look)) box.visible = node.active && node.opacity > 0;
    if (dirty & (Dirty.Leaf | Dirty.Size | Dirty.Look)) this.applyLeaf(node, entry);
    if (dirty & (Dirty.Children | Dirty.Leaf)) this.applyChildren(node, entry);
  }

  private applyLeaf(node: Node, entry: Entry): void {
    const drawable = node.components.find((c) => leafFor(c) && c.enabled) as Drawable | undefined;
    if (entry.leaf?.of !== drawable) {
      entry.leaf?.view.destroy();
      entry.leaf = drawable && { of: drawable, view: leafFor(drawable)!(drawable) };
      this.applyChildren(node, entry);
    }
    entry.leaf?.view.update(node);
  }

  private applyChildren(node: Node, entry: Entry): void {
    const { box, leaf } = entry;
    const wanted = [...(leaf ? [leaf.view.box] : []), ...drawOrder(node).map((child) => this.entry(child).box)];
    const same = wanted.length === box.children.length && wanted.every((child, i) => child === box.children[i]);
    if (same) return;
    box.removeChildren();
    if (wanted.length) box.addChild(...wanted);
  }
}
