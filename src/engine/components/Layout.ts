import { RefClass } from "@/extension/basecore/ClassUtils";
import { Component, watched } from "../Component";
import type { Point, Rect, Size } from "../geometry";
import type { Node } from "../Node";
import { Stage } from "../Stage";
import { Widget } from "./Widget";

/** Share of the free space that lies before the content. */
const SPACE_BEFORE = { none: 0.5, start: 0, center: 0.5, end: 1 };

/** Arrangement of equal cells in a layout. */
export interface Cells {
  columns: number;
  rows: number;
  /** Size of a node that contains them. */
  size: Size;
  /** The lower left corner of a cell, measured from the node's anchor. */
  at(index: number): Point;
  /** Returns the cells that overlap an area, in whole lines: the first index, and the one after the last. */
  within(area: Rect): [begin: number, end: number];
}

/**
 * Places the active children in a row, a column or a grid of equal cells, from left to right and from the top down. Children with a
 * `Widget` are left out: a frame can grow with its content and keep its title in place. Updates by the end of the frame, or at once with
 * `updateLayout` or when its size is read. A child's scale counts only if `scaled` is set, so that a button may shrink under the finger.
 */
@RefClass
export class Layout extends Component {
  override readonly sizesNode = true;
  /** "free" leaves the children where they stand. */
  @watched declare type: "row" | "column" | "grid" | "free";
  @watched declare spacingX: number;
  @watched declare spacingY: number;
  @watched declare paddingLeft: number;
  @watched declare paddingRight: number;
  @watched declare paddingTop: number;
  @watched declare paddingBottom: number;
  /** Whether the node takes the width or the height of its content. */
  @watched declare fitWidth: boolean;
  @watched declare fitHeight: boolean;
  /** Position of the content in a longer row, column or grid line. */
  @watched declare justify: "start" | "center" | "end";
  /** Position of each child across the row or column. "none" leaves that coordinate alone. */
  @watched declare align: "start" | "center" | "end" | "none";
  /** Columns of a grid, or 0 for as many as fit. */
  @watched declare columns: number;
  /** Rows of a grid that is filled column by column, or 0 for one that is filled row by row. */
  @watched declare rows: number;
  /** Whether the first child is on the right. */
  @watched declare fromRight: boolean;
  /** Whether the first child is at the bottom. */
  @watched declare fromBottom: boolean;
  @watched declare scaled: boolean;
  /** Scale of all children at rest. `scaled` uses each child's own instead. */
  @watched declare itemScale: number;

  constructor() {
    super();
    this.type = "row";
    this.spacingX = this.spacingY = 0;
    this.paddingLeft = this.paddingRight = this.paddingTop = this.paddingBottom = 0;
    this.fitWidth = this.fitHeight = true;
    this.justify = "start";
    this.align = "center";
    this.columns = this.rows = 0;
    this.itemScale = 1;
    this.fromRight = this.fromBottom = this.scaled = false;
  }

  changed(): void {
    if (this.node) Stage.Ins.arrange(this);
  }

  /** Arranges at once. */
  updateLayout(): void {
    if (this.enabled) Stage.Ins.arrangeNow(this);
  }

  override arrange(): void {
    if (this.type === "free") return;
    const items = this.itemsToArrange();
    if (this.type === "grid") this.arrangeGrid(items);
    else this.arrangeLine(items);
  }

  /**
   * Returns the arrangement of equal cells, for lists that only create those in view. Such a list sets the node's size first, as the
   * positions depend on it.
   */
  cells(count: number, cell: Size): Cells {
    const { spacingX, spacingY, fillsColumns } = this;
    // An empty list can scroll to its start, too: that is where its first cell would be.
    const perLine = Math.max(1, Math.min(count, this.cellsPerLine(count, cell.width)));
    const lines = Math.ceil(count / perLine);
    const [columns, rows] = fillsColumns ? [lines, perLine] : [perLine, lines];
    const content = { width: lengthOf(columns, cell.width, spacingX), height: lengthOf(rows, cell.height, spacingY) };
    return {
      columns,
      rows,
      size: this.withPadding(content),
      at: (index) => {
        const [line, place] = [Math.floor(index / perLine), index % perLine];
        const [column, row] = fillsColumns ? [line, place] : [place, line];
        const start = this.origin(content);
        return this.corner(start.x + column * (cell.width + spacingX), start.y + row * (cell.height + spacingY), cell);
      },
      within: (area) => {
        const [begin, end] = this.linesWithin(area, content, cell);
        return [Math.min(begin * perLine, count), Math.min(end * perLine, count)];
      },
    };
  }

  private itemsToArrange(): Item[] {
    const { scaled, itemScale } = this;
    const children = this.node.children.filter((child) => child.active && !child.getComponent(Widget)?.enabled);
    return children.map((child) => ({
      child,
      width: child.width * (scaled ? Math.abs(child.scaleX) : itemScale),
      height: child.height * (scaled ? Math.abs(child.scaleY) : itemScale),
    }));
  }

  /** Arranges a row or a column. */
  private arrangeLine(items: readonly Item[]): void {
    const isRow = this.type === "row";
    const gap = isRow ? this.spacingX : this.spacingY;
    const steps = items.map((item) => (isRow ? item.width : item.height) + gap);
    const length = items.length ? steps.reduce((sum, step) => sum + step) - gap : 0;
    const { width, height } = largest(items);
    this.fit(this.withPadding(isRow ? { width: length, height } : { width, height: length }));
    let offset = 0;
    items.forEach((item, i) => {
      const { x, y } = this.origin(isRow ? { width: length, height: item.height } : { width: item.width, height: length });
      this.place(item, isRow ? this.corner(x + offset, y, item) : this.corner(x, y + offset, item));
      offset += steps[i]!;
    });
  }

  /** Centres each child in a cell that is large enough for all. */
  private arrangeGrid(items: readonly Item[]): void {
    const cell = largest(items);
    const cells = this.cells(items.length, cell);
    this.fit(cells.size);
    items.forEach((item, i) => {
      const { x, y } = cells.at(i);
      this.place(item, { x: x + (cell.width - item.width) / 2, y: y + (cell.height - item.height) / 2 });
    });
  }

  private fit({ width, height }: Size): void {
    if (this.fitWidth) this.node.width = width;
    if (this.fitHeight) this.node.height = height;
  }

  /** Puts a child's lower left corner at a point. */
  private place({ child, width, height }: Item, { x, y }: Point): void {
    const { type, align } = this;
    if (type !== "column" || align !== "none") child.x = x + width * child.anchorX;
    if (type !== "row" || align !== "none") child.y = y + height * child.anchorY;
  }

  /** Whether cells fill one column after another, rather than row after row. A single row counts as columns of one cell. */
  private get fillsColumns(): boolean {
    return this.type === "row" || (this.type === "grid" && this.rows > 0);
  }

  /** Returns how many cells a column or row can hold before the next one begins. */
  private cellsPerLine(count: number, cellWidth: number): number {
    if (this.type !== "grid") return 1;
    if (this.rows || this.columns) return this.rows || this.columns;
    return this.fitWidth ? count : Math.max(1, Math.floor((this.room.width + this.spacingX) / (cellWidth + this.spacingX)));
  }

  /** Returns which columns or rows overlap an area: the first, and the one after the last. */
  private linesWithin(area: Rect, content: Size, cell: Size): [begin: number, end: number] {
    const start = this.origin(content);
    const first = this.corner(start.x, start.y, cell);
    if (this.fillsColumns) {
      const distance = this.fromRight ? first.x + cell.width - area.x - area.width : area.x - first.x;
      return partsWithin(distance, area.width, cell.width, this.spacingX);
    }
    const distance = this.fromBottom ? area.y - first.y : first.y + cell.height - area.y - area.height;
    return partsWithin(distance, area.height, cell.height, this.spacingY);
  }

  private withPadding({ width, height }: Size): Size {
    return { width: width + this.paddingLeft + this.paddingRight, height: height + this.paddingTop + this.paddingBottom };
  }

  /** The space for children. */
  private get room(): Size {
    return {
      width: this.node.width - this.paddingLeft - this.paddingRight,
      height: this.node.height - this.paddingTop - this.paddingBottom,
    };
  }

  /** Returns how far right and down content of this size begins. */
  private origin({ width, height }: Size): Point {
    const { justify, align } = this;
    const places = { row: [justify, align], column: [align, justify], grid: [justify, "start"], free: [] } as const;
    const [across, down] = places[this.type];
    return { x: (this.room.width - width) * SPACE_BEFORE[across!], y: (this.room.height - height) * SPACE_BEFORE[down!] };
  }

  /** Returns the lower left corner of an area, from the node's anchor. `across` and `down` count from where the first child begins. */
  private corner(across: number, down: number, area: Size): Point {
    const { room, node } = this;
    const x = this.fromRight ? room.width - across - area.width : across;
    const y = this.fromBottom ? room.height - down - area.height : down;
    return {
      x: this.paddingLeft + x - node.width * node.anchorX,
      y: node.height * (1 - node.anchorY) - this.paddingTop - y - area.height,
    };
  }
}

/** A child with the size that it takes up. */
interface Item extends Size {
  child: Node;
}

const largest = (items: readonly Item[]): Size => ({
  width: Math.max(0, ...items.map((item) => item.width)),
  height: Math.max(0, ...items.map((item) => item.height)),
});

/** Returns the length of some equal parts with gaps between them. */
const lengthOf = (count: number, length: number, gap: number): number => (count ? count * (length + gap) - gap : 0);

/** Returns which of such parts overlap a stretch that begins at a distance from the first one. */
function partsWithin(distance: number, stretch: number, length: number, gap: number): [begin: number, end: number] {
  const step = length + gap || 1;
  const begin = Math.max(0, Math.floor((distance - length) / step) + 1);
  return [begin, Math.max(begin, Math.ceil((distance + stretch) / step))];
}
