import { UIMgr } from "@/core/manager/UIMgr";
import { BaseView } from "@/core/view/BaseView";
import { NodeEvent } from "@/engine/Node";
import type { TouchEvent } from "@/engine/Touch";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { bind } from "@/extension/view/ResBase";
import { openScreen } from "../common/openScreen";
import { GMView } from "./GMView";

/** Pixels from which a touch is a drag, not a tap. */
const DRAG_DISTANCE = 12;

/** Floating button that opens the console. It can be dragged. */
@RefClass
export class GMButton extends bind(BaseView, { btn_gm: GameButton }) {
  override skinName = "gm/prefabs/gm_button";
  override isBlockInputEvents = false;
  private wasDragged = false;

  override addEvents(): void {
    const { btn_gm } = this.ui;
    this.listen(btn_gm.node, NodeEvent.TouchStart, () => {
      this.wasDragged = false;
    });
    this.listen(btn_gm.node, NodeEvent.TouchMove, this.drag);
    this.onPress(btn_gm, () => {
      if (this.wasDragged) return;
      if (UIMgr.Ins.isOpen(GMView)) UIMgr.Ins.close(GMView);
      else openScreen(GMView);
    });
  }

  private drag({ x, y, startX, startY, dx, dy }: TouchEvent): void {
    this.wasDragged ||= Math.hypot(x - startX, y - startY) > DRAG_DISTANCE;
    const { node } = this.ui.btn_gm;
    if (this.wasDragged) node.setPosition(node.x + dx, node.y + dy);
  }
}
