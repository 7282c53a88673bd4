import { ListView } from "@/component/ui/list/ListView";
import { ModuleOpenLO } from "@/config/system";
import { UIMgr } from "@/core/manager/UIMgr";
import { NodeRecordEventType } from "@/core/nodeRecord/NodeRecordEventType";
import { NodeRecordMgr } from "@/core/nodeRecord/NodeRecordMgr";
import { BasePanel } from "@/core/view/BasePanel";
import { NodeEvent } from "@/engine/Node";
import type { TouchEvent } from "@/engine/Touch";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { UIAnimationScale } from "@/extension/view/animation/ViewAnimation";
import { bind } from "@/extension/view/ResBase";
import { CommonModule } from "./CommonModule";

/** A newly opened feature. Each appears after the one before. */
@RefClass
export class ModuleOpenItem extends bind(BaseComponent<ModuleOpenLO>, { img_icon: GameSprite, lb_name: GameLabel }) {
  index = 0;

  override setData(row: ModuleOpenLO): void {
    super.setData(row);
    this.ui.img_icon.source = row.pic;
    this.ui.lb_name.string = row.name;
    const entrance = this.getComponent(UIAnimationScale)!;
    entrance.openDelay = 0.2 * this.index;
    entrance.playOpen();
  }
}

interface ModuleOpenData {
  /** The screen that announces them. */
  viewName: string;
  /** Replaces the features that wait to be announced. */
  rows?: ModuleOpenLO[];
}

/** Announces newly opened features. */
@RefClass
export class ModuleOpenView extends bind(BasePanel, { list: ListView, lb_desc: GameLabel }) {
  /** Seconds. */
  static readonly AutoCloseTime = 5;
  static override get demo(): ModuleOpenData {
    return { viewName: "HangUpView", rows: ModuleOpenLO.rows.slice(0, 2) };
  }

  override skinName = "resources/prefabs/view/common/moduleOpenView";
  override isClickMaskerToClose = false;
  override ignoreWidgetTopAdjust = true;
  override ignoreWidgetBottomAdjust = true;
  override tapDelaySeconds = 0.5;
  private shown: Partial<ModuleOpenData> = {};

  override addEvents(): void {
    // Scrolling the list doesn't close the view.
    this.listen(this.root, NodeEvent.TouchEnd, ({ holder }: TouchEvent) => {
      if (!holder) UIMgr.Ins.dismiss(this);
    });
  }

  override updateView(data?: ModuleOpenData): void {
    if (data) this.shown = data;
    this.ui.list.dataProvider = [];
    this.ui.lb_desc.string = "";
  }

  override onOpenAnimationCompleted(): void {
    const { viewName, rows = viewName ? CommonModule.Ins.getNextModuleIds(viewName) : [] } = this.shown;
    if (!rows.length) return this.close();
    const { list, lb_desc } = this.ui;
    // A few features are centred.
    const isLong = rows.length > 2;
    list.content.fitWidth = isLong;
    list.scrollView!.horizontal = isLong;
    if (!isLong) list.content.node.width = list.node.width;
    list.dataProvider = rows;
    lb_desc.string = rows.length === 1 ? rows[0]!.desc : "";
    for (const { id } of rows) CommonModule.Ins.addHasShowModule(id);
    NodeRecordMgr.Ins.dispatchEvent(NodeRecordEventType.Unlock, rows);
    this.after(ModuleOpenView.AutoCloseTime, () => this.close());
  }
}
