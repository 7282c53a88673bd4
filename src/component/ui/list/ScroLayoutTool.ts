import { type Cells, Layout } from "@/engine/components/Layout";
import type { Point } from "@/engine/geometry";
import type { Node } from "@/engine/Node";
import { ViewAnimation } from "@/extension/view/animation/ViewAnimation";
import type { ScrollerListComponent } from "./ScrollerListComponent";

/** An item on its way in; `left` seconds from now, until when it doesn't show. */
interface Entrance {
  node: Node;
  left: number;
  opacity: number;
}

/** Places the items of a list as the layout of its content says, and brings them in. */
export class ScroLayoutTool {
  private myScrollComp!: ScrollerListComponent;
  private readonly _animationDelayTimes: Entrance[] = [];
  private readonly playing = new Set<Node>();
  private cells: Cells = { columns: 0, rows: 0, size: { width: 0, height: 0 }, at: () => ({ x: 0, y: 0 }), within: () => [0, 0] };
  private count = 0;
  private shift: Point = { x: 0, y: 0 };
  /** What the places depend on. */
  private form = "";

  init(list: ScrollerListComponent): void {
    this.myScrollComp = list;
  }

  get colCount(): number {
    return this.cells.columns;
  }

  get rowCount(): number {
    return this.cells.rows;
  }

  /** Makes room for a number of entries; tells whether that moved their places. */
  layOut(count: number): boolean {
    const { content, scrollerView, itemWidth, itemHeight, autoFitCenter } = this.myScrollComp;
    this.count = count;
    const layout = content.getComponent(Layout) ?? Object.assign(content.addComponent(Layout), { type: "column" });
    // It would place the few items that there are.
    layout.enabled = false;
    const { size } = (this.cells = layout.cells(count, { width: itemWidth, height: itemHeight }));
    if (layout.fitWidth) content.width = size.width;
    if (layout.fitHeight) content.height = size.height;
    const room = (side: "width" | "height"): number => (autoFitCenter ? Math.max(0, scrollerView.node[side] - content[side]) / 2 : 0);
    this.shift = { x: scrollerView.horizontal ? room("width") : 0, y: scrollerView.vertical ? -room("height") : 0 };
    const form = [count, itemWidth, itemHeight, content.width, content.height, this.shift.x, this.shift.y].join();
    const moved = form !== this.form;
    this.form = form;
    return moved;
  }

  /** The entries in view: the first one and the one after the last. */
  getWindow(): [begin: number, end: number] {
    const { content, scrollerView } = this.myScrollComp;
    const { x, y, width, height } = scrollerView.node.rect;
    return this.cells.within({ x: x - content.x - this.shift.x, y: y - content.y - this.shift.y, width, height });
  }

  getItemPosition(index: number): Point {
    const { itemWidth, itemHeight, itemAnchorX, itemAnchorY } = this.myScrollComp;
    const { x, y } = this.cells.at(index);
    return { x: x + itemWidth * itemAnchorX + this.shift.x, y: y + itemHeight * itemAnchorY + this.shift.y };
  }

  /** The offset of the view at which an entry stands at its upper left. */
  getScrollOffset(index: number): Point {
    const [at, first, last] = [index, 0, this.count - 1].map((i) => this.cells.at(i)) as [Point, Point, Point];
    return { x: at.x - Math.min(first.x, last.x), y: Math.max(first.y, last.y) - at.y };
  }

  /** Has an item play its entrance after some seconds; until then it doesn't show. */
  setNodeAnimation(node: Node, delay = 0): void {
    this.finish(node);
    if (!node.getComponent(ViewAnimation)) return;
    this._animationDelayTimes.push({ node, left: delay, opacity: node.opacity });
    node.opacity = 0;
    this.myScrollComp.schedule(this.tick);
  }

  /** Ends an entrance at once, for an item that is to show something else. */
  finish(node: Node): void {
    const waits = this._animationDelayTimes.findIndex((one) => one.node === node);
    if (waits >= 0) node.opacity = this._animationDelayTimes.splice(waits, 1)[0]!.opacity;
    else if (!this.playing.delete(node)) return;
    for (const one of node.getComponents(ViewAnimation)) one.finish();
    this.myScrollComp.onAnimationDoneImmediately(node);
  }

  private readonly tick = (dt: number): void => {
    for (const one of this._animationDelayTimes) one.left -= dt;
    const due = this._animationDelayTimes.filter(({ left }) => left <= 0);
    for (const one of due) {
      this._animationDelayTimes.splice(this._animationDelayTimes.indexOf(one), 1);
      this.play(one);
    }
    if (!this._animationDelayTimes.length) this.myScrollComp.unschedule(this.tick);
  };

  private play({ node, opacity }: Entrance): void {
    const all = node.getComponents(ViewAnimation);
    let left = all.length;
    node.opacity = opacity;
    this.playing.add(node);
    this.myScrollComp.openAniStart?.(node);
    for (const one of all) {
      one.playOpen(() => {
        if (--left || !this.playing.delete(node)) return;
        this.myScrollComp.openAniComplete?.(node);
      });
    }
  }
}
