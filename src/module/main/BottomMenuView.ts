import { SubView } from "@/core/view/SubView";
import type { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import type { EventArgs } from "@/extension/eventListener/Listener";
import { GameLabel } from "@/extension/game/GameLabel";
import { ResBase } from "@/extension/view/ResBase";
import { CommonModule, CommonModuleEventType } from "../common/CommonModule";
import {
  BottomMenuAdventureBtn,
  BottomMenuBagBtn,
  type BottomMenuBaseSubBtn,
  BottomMenuCampaignBtn,
  BottomMenuCrystalBtn,
  BottomMenuEquipmentBtn,
  BottomMenuHeroBtn,
  BottomMenuViewEventType,
} from "./BottomMenuBtns";
import { readyScreens } from "./readyScreens";

/** The menu at the bottom of the main screen: a tab for each state of the main menu. */
@RefClass
export class BottomMenuView extends SubView {
  private readonly _heroBtn = new BottomMenuHeroBtn();
  private readonly _equipmentBtn = new BottomMenuEquipmentBtn();
  private readonly _crystalBtn = new BottomMenuCrystalBtn();
  private readonly _adventureBtn = new BottomMenuAdventureBtn();
  private readonly _bagBtn = new BottomMenuBagBtn();
  private readonly _campaignBtn = new BottomMenuCampaignBtn();
  /** Tabs by node name. */
  private readonly tabs: Record<string, BottomMenuBaseSubBtn> = {
    hero: this._heroBtn,
    equipment: this._equipmentBtn,
    crystal: this._crystalBtn,
    adventure: this._adventureBtn,
    bag: this._bagBtn,
    campaign: this._campaignBtn,
  };

  override init(root: Node): void {
    super.init(root);
    for (const [name, tab] of Object.entries(this.tabs)) {
      const node = this.ResBase.getNode(name)!;
      tab.init(node);
      tab.setNameLabel(ResBase.getNode(node, "lb_name")!.getComponent(GameLabel)!);
    }
  }

  override addEvents(): void {
    for (const tab of Object.values(this.tabs)) {
      tab.show();
      this.listen(tab, BottomMenuViewEventType.Click, this._btnClick);
      this.undo(() => tab.dispose());
    }
    this.undo(readyScreens());
    this.listen(CommonModule.Ins, CommonModuleEventType.BeforeRestart, this._beforeRestart);
    this.listen(CommonModule.Ins, CommonModuleEventType.SwitchMainViewSubView, this.switchSubViewHandler);
    this.switchSubViewHandler();
  }

  updateValidState(): void {
    for (const tab of Object.values(this.tabs)) tab.UpdateValidState();
  }

  private _btnClick(_event: number, [tab]: EventArgs): void {
    CommonModule.Ins.switchMainState(tab.module);
  }

  private switchSubViewHandler(): void {
    for (const tab of Object.values(this.tabs)) tab.isSelect = tab.module === CommonModule.Ins.state;
  }

  private _beforeRestart(): void {
    for (const tab of Object.values(this.tabs)) tab.isSelect = tab === this._adventureBtn;
  }
}
