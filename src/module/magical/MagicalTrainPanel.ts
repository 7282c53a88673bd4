import { TabBarComponent } from "@/component/ui/TabBarComponent";
import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { MagicalLO } from "@/config/equip";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { BaseView } from "@/core/view/BaseView";
import { ViewStackComponent } from "@/core/view/compoment/ViewStackComponent";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { Magical_GameDef_S2C as Magical } from "@/proxy/proto/GameDefProto";
import { isUntrained } from "@/rules/treasures";
import { openScreen } from "../common/openScreen";
import { NoticeMgr } from "../notice/NoticeMgr";
import { demoTreasure } from "./demoTreasure";
import { MagicalEngraveSubView } from "./MagicalEngraveSubView";
import { MagicalModule, MagicalModuleEventType as Event } from "./MagicalModule";
import { MagicalUpLevelSubView } from "./MagicalUpLevelSubView";
import { MagicalUpStarSubView } from "./MagicalUpStarSubView";

export enum MagicalTrainSubViewType {
  UpLevel = 0,
  UpStar = 1,
  Engrave = 2,
}

const { UpLevel, UpStar, Engrave } = MagicalTrainSubViewType;
const PAGES: Record<MagicalTrainSubViewType, new () => BaseView> = {
  [UpLevel]: MagicalUpLevelSubView,
  [UpStar]: MagicalUpStarSubView,
  [Engrave]: MagicalEngraveSubView,
};

/** Upgrades a treasure: levels, stars and engraving. */
@RefClass
export class MagicalTrainPanel extends bind(BaseView, {
  tabbar: TabBarComponent,
  subViewContent: ViewStackComponent,
  rebornBtn: CommonButtonComponent,
}) {
  static override readonly demo = demoTreasure;

  override skinName = "magical/prefabs/magicalTrainPanel";
  override isOpaque = true;
  private uuid = "";

  override addEvents(): void {
    this.listen(MagicalModule.Ins, Event.MagicalListUpdate, this.updateRedDots);
    this.onPress(this.ui.rebornBtn, this.reborn);
  }

  private get treasure(): Magical {
    return MagicalModule.Ins.getMagical(this.uuid) ?? {};
  }

  override updateView({ magicalInfo }: { magicalInfo: Magical }): void {
    this.uuid = magicalInfo.uuid ?? "";
    this._initTabbar();
  }

  private _initTabbar(): void {
    const { tabbar } = this.ui;
    const { MinUpStarMagicalColoe, MinEngraveMagicalColoe } = MagicalModule.Ins;
    const color = MagicalLO.get(this.treasure.code ?? 0)?.color ?? 0;
    tabbar.onItemSelectCallback = (type) => this._openSubView(type);
    tabbar.data = [
      { index: UpLevel, text: "升级" },
      ...(color >= MinUpStarMagicalColoe ? [{ index: UpStar, text: "升星" }] : []),
      ...(color >= MinEngraveMagicalColoe ? [{ index: Engrave, text: "刻印" }] : []),
    ];
    tabbar.setIndex(UpLevel);
    this.updateRedDots();
  }

  private _openSubView(type: MagicalTrainSubViewType): void {
    this.ui.subViewContent.open(PAGES[type], { magicalInfo: this.treasure });
  }

  private updateRedDots(): void {
    const { treasure } = this;
    this._updateNodeRed(UpLevel, MagicalModule.Ins.canUpLevel(treasure));
    this._updateNodeRed(UpStar, MagicalModule.Ins.canUpStar(treasure));
  }

  private _updateNodeRed(type: MagicalTrainSubViewType, isLit: boolean): void {
    const { node, data } = this.ui.tabbar;
    const tab = node.children[data.findIndex(({ index }) => index === type)];
    const dotParent = tab?.find("noticeParent");
    if (dotParent) NoticeMgr.Ins.setNoticeImg(dotParent, isLit);
  }

  private reborn(): void {
    const { treasure: magicalInfo } = this;
    if (magicalInfo.reformLevel) return PopMgr.Ins.show(i18n("请先还原改造"));
    if (isUntrained(magicalInfo)) return PopMgr.Ins.show(i18n("该神器尚未培养"));
    openScreen("MagicalRebornPanel", { magicalInfo });
  }
}
