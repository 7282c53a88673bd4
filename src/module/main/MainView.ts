import { BaseView } from "@/core/view/BaseView";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { bind } from "@/extension/view/ResBase";
import { CommonModule, CommonModuleEventType } from "../common/CommonModule";
import { BottomMenuView } from "./BottomMenuView";

/** Holds the bottom menu, over the full-screen views. */
@RefClass
export class MainView extends bind(BaseView, { bottomMenu: Node }) {
  override skinName = "main/prefabs/mainView";
  override isVital = true;
  override isBlockInputEvents = false;
  override ignoreWidgetBottomAdjust = true;
  private readonly menu = new BottomMenuView();

  override init(): void {
    this.menu.init(this.ui.bottomMenu);
  }

  override addEvents(): void {
    this.menu.show();
    this.undo(() => this.menu.dispose());
    // The other screens have their own buttons in the menu's place.
    this.listen(CommonModule.Ins, CommonModuleEventType.FullScreenChange, (_event, [isOfMenu]) => {
      this.ui.bottomMenu.active = !!isOfMenu;
    });
    this.listen(CommonModule.Ins, CommonModuleEventType.UnlockTypeUpdate, () => this.menu.updateValidState());
  }
}
