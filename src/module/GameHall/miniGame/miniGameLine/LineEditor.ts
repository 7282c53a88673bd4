import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { type Edge, MiniGameLineLO } from "@/config/minigame";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { BaseView } from "@/core/view/BaseView";
import { Node, NodeEvent } from "@/engine/Node";
import type { TouchEvent } from "@/engine/Touch";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { editorDesk } from "@/platform/editorDesk";
import { GameHallModule, GameHallModuleEventType as Event } from "../../GameHallModule";
import { type GridPoint, MiniGameLineViewComponent } from "./MiniGameLineViewComponent";

/** Points per line of the grid, and the offset that centres them on the board. */
const GRID = { side: 9, offset: 0.5 };
const isSame = (a: GridPoint, b: GridPoint): boolean => a.join() === b.join();

/** Editor for the one-stroke puzzle: each tap extends the stroke. The saved file holds a row of `data/minigame/MiniGameLineLO.ts`. */
@RefClass
export class LineEditor extends bind(BaseView, {
  board: MiniGameLineViewComponent, pad: Node, lb_stroke: GameLabel, btn_back: CommonButtonComponent, btn_try: CommonButtonComponent,
  btn_save: CommonButtonComponent,
}) {
  static override readonly demo = 3;
  override skinName = "MiniGameLine/prefabs/lineEditor";
  override isOpaque = true;
  private level = 0;
  private stroke: GridPoint[] = [];

  override addEvents(): void {
    const { pad, btn_back, btn_try, btn_save } = this.ui;
    this.listen(pad, NodeEvent.TouchStart, this.extendStroke);
    this.onPress(btn_back, () => {
      this.stroke.pop();
      this.show();
    });
    this.onPress(btn_try, () => (pad.active ? this.tryOut() : this.show()));
    this.onPress(btn_save, () => editorDesk.now.download(`line_${this.level}.txt`, this.text));
    this.listen(GameHallModule.Ins, Event.OnLineSuccess, () => {
      PopMgr.Ins.show(i18n("一笔画完了"));
      this.show();
    });
  }

  /** A new level begins empty. */
  override updateView(level: number): void {
    const edges = MiniGameLineLO.get(level)?.mapData ?? [];
    this.level = level;
    this.stroke = edges.length ? [edges[0]![0], ...edges.map(([, to]) => to)] : [];
    this.show();
  }

  private get edges(): Edge[] {
    return this.stroke.slice(1).map((to, i) => [this.stroke[i]!, to]);
  }

  private get text(): string {
    return this.stroke.map((place) => place.join("")).join(" ");
  }

  private extendStroke(touch: TouchEvent): void {
    const { board, pad } = this.ui;
    const { x, y } = pad.toLocal(touch.point);
    const distanceTo = (place: GridPoint): number => Math.hypot(board.placeOf(place).x - x, board.placeOf(place).y - y);
    const grid = Array.from({ length: GRID.side * GRID.side }, (_, i): GridPoint => [i % GRID.side, Math.floor(i / GRID.side)]);
    const to = grid.sort((a, b) => distanceTo(a) - distanceTo(b))[0]!;
    const from = this.stroke.at(-1);
    const isDrawn = (start: GridPoint): boolean =>
      isSame(start, to) || this.edges.some((edge) => edge.some((end) => isSame(end, start)) && edge.some((end) => isSame(end, to)));
    if (from && isDrawn(from)) return PopMgr.Ins.show(i18n("这条线已经画过了"));
    this.stroke.push(to);
    this.show();
  }

  private show(): void {
    const { board, pad, lb_stroke, btn_try } = this.ui;
    board.setFigure(this.edges, GRID.offset);
    pad.active = true;
    lb_stroke.string = this.text || i18n("点一下，从哪里开始");
    btn_try.string = i18n("试玩");
  }

  private tryOut(): void {
    this.ui.pad.active = false;
    this.ui.btn_try.string = i18n("编辑");
  }
}
