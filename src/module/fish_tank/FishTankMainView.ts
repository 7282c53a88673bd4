import { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ListView } from "@/component/ui/list/ListView";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { TabBarComponent } from "@/component/ui/TabBarComponent";
import { FishingBoxUpgradeLO, FishTypeLO } from "@/config/fishing";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { Dictionary } from "@/extension/basecore/Dictionary";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { EPropertyType_Property_Enum as Currency } from "@/proxy/proto/PropertyProto";
import type { Fish_GameDef_S2C as Fish } from "@/proxy/proto/GameDefProto";
import { FishTankProxy } from "@/proxy/proxy/FishTankProxy";
import { tankAttrs } from "@/rules/fishTank";
import { ownRows } from "@/rules/rows";
import { openScreen, stillHere } from "../common/openScreen";
import { ResourceBarComponent } from "../common/ResourceBarComponent";
import { FishingEventType, FishingModule } from "../fishing/FishingModule";
import { HeroModule } from "../hero/HeroModule";
import { NoticeMgr } from "../notice/NoticeMgr";
import { FishTankFishSwimCmp } from "./components/FishTankFishSwimCmp";
import { FishTankEventType, FishTankModule, TANK_DOTS } from "./FishTankModule";
import { bonusLine, slotLines } from "./tankLines";
import type { FishTankFishItemVo, FishTankMainViewVo } from "./vos/FishTankMainViewVo";

/** Fish types from this one on have no tab. */
const MaxType = 5;
const TAB = {
  background: ResPathUtils.getCommonTexturePath("tab/common_bth_cwanniu_02"),
  backgroundSelected: ResPathUtils.getCommonTexturePath("tab/common_bth_cwanniu_07"),
};
/** Minimum number of slots on display, locked ones included. */
const MIN_SLOTS = 4;

/** A hero's fish tank, with its fish and its level. */
@RefClass
export class FishTankMainView extends bind(BasePanel, {
  lb_hero: GameLabel,
  tank: FishTankFishSwimCmp,
  lb_tank_level: GameLabel,
  lb_bonus: GameLabel,
  btn_attr: CommonButtonComponent,
  fish_tab_bar: TabBarComponent,
  fish_list: ScrollerListComponent,
  next: ListView,
  btn_upgrade: ColorCostBtnComponent,
  resourceBar: ResourceBarComponent,
  backBtn: GameButton,
}) {
  static override readonly demo = (): FishTankMainViewVo => ({ heroUuid: HeroModule.Ins.uuidListOnPos[0]! });

  override skinName = "fish_tank/prefabs/fish_tank_main_view";
  private data: FishTankMainViewVo | undefined;
  private curSelectFishType = 1;

  override addEvents(): void {
    const { btn_attr, btn_upgrade, fish_tab_bar, backBtn } = this.ui;
    this.onPress(backBtn, () => this.close());
    this.onPress(btn_attr, this.showAttrs);
    this.onPress(btn_upgrade, this.upgrade);
    fish_tab_bar.onItemSelectCallback = (type) => {
      this.curSelectFishType = type;
      this.ui.fish_list.scrollerView.scrollToTop();
      this._updateFishList();
    };
    this.listen(FishTankModule.Ins, FishTankEventType.FishTankClientInfoUpdate, this.draw);
    this.listen(FishingModule.Ins, FishingEventType.FishingListUpdate, this.draw);
  }

  override initRunData(data: FishTankMainViewVo): void {
    this.data = data;
    const { heroUuid, showFishInfos } = data;
    TANK_DOTS.forEach((key, i) => {
      NoticeMgr.Ins.registerCB(key, () => !showFishInfos && FishTankModule.Ins.canPutIn(heroUuid, FishTypeLO.rows[i]?.type ?? 0));
      NoticeMgr.Ins.updateNotice(key);
    });
    this.initTabbar();
  }

  private initTabbar(): void {
    this.ui.fish_tab_bar.data = FishTypeLO.rows.flatMap(({ type: index, name: text }, i) =>
      index < MaxType ? { index, text, notice: TANK_DOTS[i], ...TAB } : [],
    );
    this.ui.fish_tab_bar.setIndex(1);
  }

  override updateView(): void {
    this.draw();
  }

  override onClose(): void {
    this.curSelectFishType = 1;
  }

  private get level(): number {
    const { heroUuid = "", showFishInfos } = this.data ?? {};
    return showFishInfos ? (showFishInfos.level ?? 1) : (FishTankModule.Ins.getFishTankClientInfoByUuid(heroUuid)?.level ?? 1);
  }

  private get fish(): Fish[] {
    const { heroUuid = "", showFishInfos } = this.data ?? {};
    if (!showFishInfos) return FishTankModule.Ins.getFishByHeroUuid(heroUuid);
    return [...showFishInfos.fishInfo.getValues()].flatMap((group) => [...group.getValues()]);
  }

  private draw(): void {
    const { heroUuid = "", showFishInfos } = this.data!;
    this.ui.lb_hero.string = HeroModule.Ins.getHeroNameFromCode(HeroModule.Ins.getHero(heroUuid)?.code ?? 0) ?? "";
    this.ui.tank.FishNum = 8;
    this.ui.tank.data = { heroUuid, showFish: showFishInfos?.fishInfo, fishScale: 0.5 };
    NoticeMgr.Ins.updateNotice(TANK_DOTS);
    this._updateFishList();
    this.showLevel();
  }

  _updateFishList(): void {
    if (!this.data) return;
    const { heroUuid, teamId, showFishInfos } = this.data;
    const { curSelectFishType: fishType } = this;
    const maxCount = FishTankModule.Ins.tankLevelFishTypeNumMap.getValue(fishType)?.getValues().getArray().at(-1) ?? 0;
    const slots = Array.from({ length: Math.max(maxCount, MIN_SLOTS) }, (_, i): FishTankFishItemVo => ({
      pos: i + 1,
      isNull: i >= maxCount,
      unlockLevel: FishTankModule.Ins.unlockLevelOf(fishType, i + 1),
      heroUuid,
      teamId,
      fishType,
      breederAttrValue: FishTankModule.Ins.tankBonus,
      justShowFish: !!showFishInfos,
      showFishTankLevel: showFishInfos?.level ?? 1,
      showFish: showFishInfos?.fishInfo.getValue(fishType)?.getValue(i + 1),
    }));
    this.ui.fish_list.replaceAll(slots);
  }

  // The level

  private showLevel(): void {
    const { lb_tank_level, lb_bonus, btn_upgrade, next, resourceBar } = this.ui;
    const row = FishingBoxUpgradeLO.get(this.level);
    const nextRow = FishingBoxUpgradeLO.get(row?.nextLevel ?? 0);
    lb_tank_level.string = i18n`鱼缸 ${this.level}级`;
    lb_bonus.string = row?.attributeBonuses ? i18n`鱼缸内生物全属性+${row.attributeBonuses / 100}%` : "";
    const isMine = !this.data?.showFishInfos;
    btn_upgrade.node.active = isMine && !!nextRow;
    btn_upgrade.setCost(row?.costs.triples, BTN_COLOR.YELLOW);
    next.dataProvider = isMine && row && nextRow ? [...slotLines(row, nextRow), bonusLine(row, nextRow)] : [];
    resourceBar.node.active = isMine;
    resourceBar.setData({ data: [[Entity.EEntityTypeMoney, Currency.EPropertyTypeFishGold]] });
  }

  private upgrade(): void {
    const { heroUuid = "" } = this.data ?? {};
    if (!FishingBoxUpgradeLO.get(this.level)?.costs.checkEnough(true)) return;
    const isHere = stillHere();
    FishTankProxy.Ins.FishTankUpGradeRequest({ heroUuid }, [({ fishTankClientInfo }) => {
      if (isHere()) openScreen("FishTankUpgradeResultView", { level: fishTankClientInfo?.level ?? 1 });
    }]);
  }

  private showAttrs(): void {
    const attrs = tankAttrs(this.fish, this.level, FishTankModule.Ins.tankBonus, ownRows);
    if (attrs.length) openScreen("SummonerDestinyAttrPanel", { attrDic: Dictionary.of(attrs) });
    else PopMgr.Ins.show(i18n("暂无属性"));
  }
}
