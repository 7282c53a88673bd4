import { RefClass } from "@/extension/basecore/ClassUtils";
import { Component, watched } from "../Component";
import type { Point, Rect, Size } from "../geometry";
import { Stage } from "../Stage";
import { Widget } from "./Widget";

const SHARE = { none: 0.5, start: 0, center: 0.5, end: 1 };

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
    const { node, scaled, itemScale, type, align } = this;
    if (type === "free") return;
    const items = node.children
      .filter((child) => child.active && !child.getComponent(Widget)?.enabled)
      .map((child) => ({
        child,
        width: child.width * (scaled ? Math.abs(child.scaleX) : itemScale),
        height: child.height * (scaled ? Math.abs(child.scaleY) : itemScale),
      }));
    const maxWidth = Math.max(0, ...items.map((item) => item.width));
    const maxHeight = Math.max(0, ...items.map((item) => item.height));
    const place = ({ child, width, height }: (typeof items)[0], { x, y }: Point): void => {
      if (type !== "column" || align !== "none") child.x = x + width * child.anchorX;
      if (type !== "row" || align !== "none") child.y = y + height * child.anchorY;
    };

    if (type === "grid") {
      const cells = this.cells(items.length, { width: maxWidth, height: maxHeight });
      this.fit(cells.size);
      items.forEach((item, i) => {
        const { x, y } = cells.at(i);
        place(item, { x: x + (maxWidth - item.width) / 2, y: y + (maxHeight - item.height) / 2 });
      });
      return;
    }

    const isRow = type === "row";
    const gap = isRow ? this.spacingX : this.spacingY;
    const length = items.reduce((sum, item) => sum + (isRow ? item.width : item.height) + gap, items.length && -gap);
    this.fit(this.withPadding(isRow ? length : maxWidth, isRow ? maxHeight : length));
    let offset = 0;
    for (const item of items) {
      if (isRow) {
        const start = this.origin({ width: length, height: item.height });
        place(item, this.corner(start.x + offset, start.y, item));
        offset += item.width + gap;
      } else {
        const start = this.origin({ width: item.width, height: length });
        place(item, this.corner(start.x, start.y + offset, item));
        offset += item.height + gap;
      }
    }
  }

  /**
   * Returns the arrangement of equal cells, for lists that only create those in view. Such a list sets the node's size first, as the
   * positions depend on it.
   */
  cells(count: number, cell: Size): Cells {
    const stepX = cell.width + this.spacingX;
    const stepY = cell.height + this.spacingY;
    const fillsColumns = this.type === "grid" && this.rows > 0;
    let columns = this.type === "column" ? 1 : count;
    if (fillsColumns) columns = Math.ceil(count / this.rows);
    else if (this.type === "grid") {
      const fitting = this.fitWidth ? count : Math.max(1, Math.floor((this.room.width + this.spacingX) / stepX));
      columns = Math.min(count, this.columns || fitting);
    }
    const rows = fillsColumns ? Math.min(count, this.rows) : columns && Math.ceil(count / columns);
    const content = { width: columns && columns * stepX - this.spacingX, height: rows && rows * stepY - this.spacingY };
    const at = (index: number): Point => {
      const column = fillsColumns ? Math.floor(index / rows) : index % columns;
      const row = fillsColumns ? index % rows : Math.floor(index / columns);
      const start = this.origin(content);
      return this.corner(start.x + column * stepX, start.y + row * stepY, cell);
    };
    /** Whether the lines of cells follow each other to the side: columns, or the single cells of a row. */
    const isHorizontal = fillsColumns || this.type === "row";
    let cellsPerLine = isHorizontal ? 1 : columns;
    if (fillsColumns) cellsPerLine = rows;
    return {
      columns,
      rows,
      size: this.withPadding(content.width, content.height),
      at,
      within: ({ x, y, width, height }) => {
        if (!count) return [0, 0];
        const first = at(0);
        // Distances from the first cell to those that only just don't overlap the area.
        const before = isHorizontal ? x - cell.width - first.x : y - cell.height - first.y;
        const behind = isHorizontal ? x + width - first.x : y + height - first.y;
        const step = isHorizontal ? stepX * (this.fromRight ? -1 : 1) : stepY * (this.fromBottom ? 1 : -1);
        const lines = [before / (step || 1), behind / (step || 1)];
        const begin = Math.max(0, Math.floor(Math.min(...lines)) + 1) * cellsPerLine;
        const end = Math.max(begin, Math.ceil(Math.max(...lines)) * cellsPerLine);
        return [Math.min(begin, count), Math.min(end, count)];
      },
    };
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
    return { x: (this.room.width - width) * SHARE[across!], y: (this.room.height - height) * SHARE[down!] };
  }

  private withPadding(width: number, height: number): Size {
    return { width: width + this.paddingLeft + this.paddingRight, height: height + this.paddingTop + this.paddingBottom };
  }

  private fit({ width, height }: Size): void {
    if (this.fitWidth) this.node.width = width;
    if (this.fitHeight) this.node.height = height;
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
