import type { Point } from "@/engine/geometry";
import { NodeEvent } from "@/engine/Node";
import type { TouchEvent } from "@/engine/Touch";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { State } from "@/extension/basecore/state";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { CELL, COLUMNS, type Piece, piecesOf, ROWS } from "@/rules/saveGoat/board";

/** Something that covers a cell. */
export interface MapItem {
  id: Piece;
}

const openEditor = new State<EditorManager | undefined>(() => undefined);

/** The cells of a level that is being built. */
@RefClass
export class EditorManager extends BaseComponent {
  static get ins(): EditorManager | undefined {
    return openEditor.value;
  }

  /** By column and row. */
  colliderMap: (MapItem | undefined)[][] = [];
  /** The cells that `checkCollider` searches; the upper bounds are excluded. */
  readonly range: [fromColumn: number, toColumn: number, fromRow: number, toRow: number] = [0, 0, 0, 0];
  brush: Piece | undefined;
  onChange = (): void => {};
  private isErasing = false;
  private isEditing = false;

  get editMode(): boolean {
    return this.isEditing;
  }

  override onLoad(): void {
    openEditor.value = this;
  }

  override onEnable(): void {
    this.listen(this.node, NodeEvent.TouchStart, (touch: TouchEvent) => {
      this.isErasing = this.findItem(touch)?.id === this.brush;
      this.paint(touch);
    });
    this.listen(this.node, NodeEvent.TouchMove, (touch: TouchEvent) => this.paint(touch));
  }

  override onDestroy(): void {
    if (openEditor.value === this) openEditor.value = undefined;
  }

  enableEditor(): void {
    this.isEditing = this.node.active = true;
  }

  disableEditor(): void {
    this.isEditing = this.node.active = false;
  }

  get rows(): string[] {
    return Array.from({ length: ROWS }, (_, row) => this.colliderMap.map((column) => column[row]?.id ?? ".").join(""));
  }

  set rows(rows: readonly string[]) {
    this.colliderMap = Array.from({ length: COLUMNS }, () => Array<undefined>(ROWS).fill(undefined));
    for (const { piece, column, row } of piecesOf(rows)) this.colliderMap[column]![row] = { id: piece };
  }

  /** Returns the first piece in the range. */
  checkCollider(): MapItem | undefined {
    const [fromColumn, toColumn, fromRow, toRow] = this.range;
    return this.colliderMap.slice(fromColumn, toColumn).flatMap((column) => column.slice(fromRow, toRow)).find(Boolean);
  }

  /** Converts a world position to one relative to the middle of the cells. */
  getUIpos(point: Point): Point {
    return this.node.toLocal(point);
  }

  private cellAt({ point }: TouchEvent): { column: number; row: number } {
    const { x, y } = this.getUIpos(point);
    return { column: Math.floor(x / CELL + COLUMNS / 2), row: Math.floor(ROWS / 2 - y / CELL) };
  }

  private findItem(touch: TouchEvent): MapItem | undefined {
    const { column, row } = this.cellAt(touch);
    Object.assign(this.range, [column, column + 1, row, row + 1]);
    return this.checkCollider();
  }

  private paint(touch: TouchEvent): void {
    const { column, row } = this.cellAt(touch);
    const cells = this.colliderMap[column];
    const newPiece = this.isErasing ? undefined : this.brush;
    if (!cells || row < 0 || row >= ROWS || cells[row]?.id === newPiece) return;
    cells[row] = newPiece && { id: newPiece };
    this.onChange();
  }
}
