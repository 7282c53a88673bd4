import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ListView } from "@/component/ui/list/ListView";
import { FishColorLO, FishTypeLO } from "@/config/fishing";
import { BasePanel } from "@/core/view/BasePanel";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { colorChoices, kindChoices } from "../choices";
import { FishingHostSwitchType as Switch } from "../FishingEnum";
import { FishingModule } from "../FishingModule";

/** Where the drop-down list of each filter opens. */
const LIST_POSITIONS: Readonly<Record<Switch, readonly [x: number, y: number]>> = { [Switch.Color]: [86, 143], [Switch.Type]: [86, 83] };

/** Settings of automatic fishing: which fish to keep. It sells the others. */
@RefClass
export class FishingHostView extends bind(BasePanel, {
  btn_rarity: CommonButtonComponent,
  btn_type: CommonButtonComponent,
  node_list: Node,
  list: ListView,
  btn_start: CommonButtonComponent,
  btn_close: GameButton,
}) {
  override skinName = "fishing/prefabs/fishingHostView";
  private _curClickType = Switch.Color;

  override addEvents(): void {
    this.onPress(this.ui.btn_rarity, this._onBtnRarityClick);
    this.onPress(this.ui.btn_type, this._onBtnTypeClick);
    this.onPress(this.ui.btn_start, this.start);
    this.onPress(this.ui.btn_close, this.close);
  }

  override updateView(): void {
    const color = FishColorLO.get(FishingModule.Ins.getHostFilter(Switch.Color));
    const type = FishTypeLO.get(FishingModule.Ins.getHostFilter(Switch.Type));
    this.ui.node_list.active = false;
    this.ui.btn_rarity.string = i18n`${color?.name ?? ""}及以上`;
    this.ui.btn_type.string = type?.name ?? i18n("全部种类");
  }

  /** With a list open, only closes that: it reaches beyond the panel, where a tap that misses it would close all. */
  override quit(): void {
    const { node_list } = this.ui;
    if (node_list.active) node_list.active = false;
    else super.quit();
  }

  _onBtnRarityClick(): void {
    this.toggleList(Switch.Color);
  }

  _onBtnTypeClick(): void {
    this.toggleList(Switch.Type);
  }

  private toggleList(kind: Switch): void {
    const { node_list, list } = this.ui;
    this._curClickType = kind;
    node_list.active = !node_list.active;
    node_list.setPosition(...LIST_POSITIONS[kind]);
    const choicesOf = kind === Switch.Color ? colorChoices : kindChoices;
    list.dataProvider = choicesOf(FishingModule.Ins.getHostFilter(kind), (value) => {
      FishingModule.Ins.setHostFilter(this._curClickType, value);
      this.updateView();
    });
  }

  private start(): void {
    FishingModule.Ins.hostFishing = true;
    this.close();
  }
}
