import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ListItemRenderComponent } from "@/component/ui/list/ListItemRenderComponent";
import { ListView } from "@/component/ui/list/ListView";
import { MiniGameSaveGoatMapLO } from "@/config/minigame";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { EditBox, EditEvent } from "@/engine/components/EditBox";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { editorDesk } from "@/platform/editorDesk";
import { Piece } from "@/rules/saveGoat/board";
import { MiniGameSaveGoatView } from "../MiniGameSaveGoatView";
import type { SaveGoatLevel } from "../SaveGoatManager";
import { EditorManager } from "./EditorManager";

interface Brush {
  id: Piece;
  icon: string;
}

const BRUSHES: readonly Brush[] = [
  { id: Piece.Brick, icon: "soil1" }, { id: Piece.Rock, icon: "rock" }, { id: Piece.Goat, icon: "goat" },
  { id: Piece.Balloon, icon: "balloon" }, { id: Piece.Hive, icon: "hive" }, { id: Piece.Ink, icon: "drop" },
];
const OPACITY = { full: 255, half: 130 };
const EMPTY: SaveGoatLevel = { time: 8, tips: "", beeCount: 5, stoneCrackPercent: 60, points: [], mapData: [] };

@RefClass
export class GoatBrushItem extends bind(ListItemRenderComponent<Brush>, { img_piece: GameSprite }) {
  override setData(data: Brush): void {
    super.setData(data);
    this.ui.img_piece.source = `miniGameSaveGoat/ui/${data.icon}`;
  }
}

/** Editor for the goat's puzzle. A stroke that saves the goat in a trial becomes the solution. The saved file holds the level's row. */
@RefClass
export class GoatEditor extends bind(MiniGameSaveGoatView, {
  editLayer: EditorManager, brushes: ListView, EditBox_p: EditBox, buttonTest: CommonButtonComponent, buttonSave: CommonButtonComponent,
  buttonLoad: CommonButtonComponent, buttonClear: CommonButtonComponent,
}) {
  override skinName = "miniGameSaveGoat/prefabs/goatEditor";
  private level = EMPTY;
  private savedLevel = EMPTY;

  override addEvents(): void {
    super.addEvents();
    const { editLayer, brushes, EditBox_p, buttonTest, buttonSave, buttonLoad, buttonClear } = this.ui;
    editLayer.onChange = () => this.change({ mapData: editLayer.rows });
    this.onPick(brushes, this.choose);
    this.listen(EditBox_p.node, EditEvent.Return, () => {
      const [time = 0, beeCount = 0, stoneCrackPercent = 0] = EditBox_p.string.split(",").map(Number);
      this.change({ time, beeCount, stoneCrackPercent });
    });
    this.onPress(buttonTest, () => (editLayer.editMode ? this.tryOut() : this.edit()));
    this.onPress(buttonSave, this.save);
    this.onPress(buttonLoad, () => this.edit(this.savedLevel));
    this.onPress(buttonClear, () => this.edit({ ...this.level, points: [], mapData: [] }));
  }

  override updateView(levelId: number): void {
    const { brushes } = this.ui;
    const row = MiniGameSaveGoatMapLO.get(levelId);
    if (row) {
      const { time, tips, beeCount, stoneCrackPercent, points, mapData } = row;
      this.savedLevel = { time, tips, beeCount, stoneCrackPercent, points, mapData };
    }
    this.ui.scene.host = this;
    brushes.dataProvider = [...BRUSHES];
    this.choose(BRUSHES[0]!);
    this.edit(this.savedLevel);
  }

  private choose(chosenBrush: Brush): void {
    const { editLayer, brushes } = this.ui;
    editLayer.brush = chosenBrush.id;
    for (const [i, brush] of BRUSHES.entries()) {
      brushes.getItemNodeByIndex(i)!.opacity = brush === chosenBrush ? OPACITY.full : OPACITY.half;
    }
  }

  /** Changes the level and drops its solution, which may no longer work. */
  private change(changes: Partial<SaveGoatLevel>): void {
    this.edit({ ...this.level, ...changes, points: [] });
  }

  private edit(level = this.level): void {
    const { scene, editLayer, EditBox_p, buttonTest } = this.ui;
    this.level = level;
    editLayer.rows = level.mapData ?? [];
    editLayer.enableEditor();
    EditBox_p.string = [level.time, level.beeCount, level.stoneCrackPercent].join();
    buttonTest.string = i18n("试玩");
    scene.initLevel(this.levelId, level);
  }

  private tryOut(): void {
    if (!this.ui.editLayer.rows.join("").includes(Piece.Goat)) return PopMgr.Ins.show(i18n("先放一只山羊"));
    this.ui.editLayer.disableEditor();
    this.ui.buttonTest.string = i18n("编辑");
  }

  override onSuccess(): void {
    const points = this.ui.scene.board.stroke.flatMap(({ x, y }) => [Math.round(x), Math.round(y)]);
    this.after(1, () => this.edit({ ...this.level, points }));
  }

  override onFail(): void {
    this.edit();
  }

  private save(): void {
    if (!this.level.points?.length) return PopMgr.Ins.show(i18n("先试玩一次，救下山羊"));
    this.savedLevel = this.level;
    // All levels are of type 1.
    editorDesk.now.download(`goat_${this.levelId}.json`, JSON.stringify({ id: this.levelId, type: 1, ...this.level }));
  }
}
