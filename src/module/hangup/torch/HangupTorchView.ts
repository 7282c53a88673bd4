import { TabBarComponent } from "@/component/ui/TabBarComponent";
import { BasePanel } from "@/core/view/BasePanel";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import { NoticeType } from "../../notice/NoticeType";
import { HangupPathUtils } from "../HangupPathUtils";
import { HangupTorchSubView1 } from "./HangupTorchSubView1";
import { HangupTorchSubView2 } from "./HangupTorchSubView2";

const gsd = (name: string): string => HangupPathUtils.getPath(`ui_gsd/gsd_${name}`);
const tab = (index: number, text: string, icon: string) => ({
  index, text,
  background: gsd("btn_wxz"), backgroundSelected: gsd("btn_yxz"),
  icon: gsd(`img_${icon}2`), iconSelect: gsd(`img_${icon}1`),
});
const NONE = -1;

/** Feeds the torch of the idle stages, or of the race, and gives it a face. */
@RefClass
export class HangupTorchView extends bind(BasePanel, {
  tabBar: TabBarComponent,
  lb_title: GameLabel,
  tournamentText: GameLabel,
  view1: Node,
  view2: Node,
}) {
  static override readonly demo = { battleType: BattleType.EBattleTypeHangUpSystem };
  override skinName = "hangup/prefabs/view/hangupTorchView";
  private readonly dishes = new HangupTorchSubView1();
  private readonly emojis = new HangupTorchSubView2();
  private readonly tabs = [
    tab(0, "料 理", "fz"),
    { ...tab(1, "表 情", "gou"), notice: NoticeType.HangupEmoji },
  ];
  private current = NONE;

  override init(): void {
    const { tabBar, view1, view2 } = this.ui;
    this.dishes.init(view1);
    this.emojis.init(view2);
    tabBar.setData(this.tabs.map((data) => ({ ...data, text: i18n(data.text) })));
    tabBar.onItemSelectCallback = (index) => this.updateTab(index);
  }

  override initRunData(data: { battleType: BattleType }): void {
    this.ui.tabBar.setIndex(0, false);
    this.dishes.initRunData(data);
    this.ui.tournamentText.node.active = data.battleType === BattleType.EBattleTypeHangUpCompetition;
    this.current = NONE;
  }

  override addEvents(): void {
    this.updateTab(Math.max(this.current, 0));
  }

  override removeEvents(): void {
    this.dishes.hide();
    this.emojis.hide();
  }

  override onClose(): void {
    this.emojis.clear();
    this.current = NONE;
  }

  updateTab(index: number): void {
    const views = [this.dishes, this.emojis];
    this.current = index;
    views[1 - index]!.hide();
    views[index]!.show();
    this.ui.lb_title.string = i18n(this.tabs[index]!.text);
  }

  getCurTab(): number {
    return this.current;
  }

  getItem(index: number): Node | undefined {
    return this.dishes.getItem(index);
  }

  getSelectItemCode(): number {
    return this.dishes.getSelectItemCode();
  }
}
