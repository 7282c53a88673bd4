import { ListView } from "@/component/ui/list/ListView";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { BaseView } from "@/core/view/BaseView";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { bind } from "@/extension/view/ResBase";
import { EPropertyType_Property_Enum as Currency } from "@/proxy/proto/PropertyProto";
import { BagModule, BagModuleEventType } from "../bag/BagModule";
import { CommonModule, CommonModuleEventType } from "../common/CommonModule";
import { openScreen } from "../common/openScreen";
import { ResourceBarComponent } from "../common/ResourceBarComponent";
import { FishTankEventType, FishTankModule } from "../fish_tank/FishTankModule";
import { HeroDermaModule, HeroDermaModuleEventType } from "../hero_derma/HeroDermaModule";
import { HorseEventType, HorseModule } from "../horse/HorseModule";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";
import { PlayerModule } from "../player/PlayerModule";
import { PlayerModuleEventType } from "../player/PlayerModuleEventType";
import { RuneModule, RuneModuleEventType } from "../rune/RuneModule";
import { SummonerModule, SummonerModuleEventType } from "../summoner/SummonerModule";
import { WalletModule } from "../wallet/WalletModule";
import { EHeroEventType } from "./EHeroEventType";
import { HeroModule } from "./HeroModule";
import { HeroUtils } from "./HeroUtils";
import type { MainRow } from "./items/HeroMainViewItem";

/** The trainer and the main team, each with a button for the next upgrade. */
@RefClass
export class HeroMainView extends bind(BaseView, {
  list: ListView,
  resources: ResourceBarComponent,
  btn_bag: GameButton,
  btn_formation: GameButton,
  btn_handbook: GameButton,
}) {
  override skinName = "hero/prefabs/heroMainView";
  override isOpaque = true;
  override ignoreWidgetTopAdjust = true;
  override ignoreWidgetBottomAdjust = true;

  override addEvents(): void {
    const { btn_bag, btn_formation, btn_handbook } = this.ui;
    this.onPress(btn_bag, () => openScreen("HeroBagView"));
    this.onPress(btn_formation, () => openScreen("HeroFormationView"));
    this.onPress(btn_handbook, () => openScreen("HandBookMainView"));
    this.undo(NoticeMgr.Ins.addNoticeListener(NoticeType.Hero_Chip_Compound, btn_bag.node, { x: 40, y: 44 }));
    this.undo(NoticeMgr.Ins.addNoticeListener(NoticeType.handBookEntryRedpoint, btn_handbook.node, { x: 40, y: 44 }));
    this.listen(HeroModule.Ins, EHeroEventType.HeroListUpdate, this.updateFormationHeroList);
    this.listen(BagModule.Ins, BagModuleEventType.Update, this.updateFormationHeroList);
    this.listen(WalletModule.Ins, Currency.EPropertyTypeGold, this.updateFormationHeroList);
    this.listen(SummonerModule.Ins, SummonerModuleEventType.SummonerInfoUpdate, this.updateFormationHeroList);
    this.listen(HeroDermaModule.Ins, HeroDermaModuleEventType.DermaInfoUpdate, this.updateFormationHeroList);
    const { RuneListUpdate, RuneCombineSkipUpdate } = RuneModuleEventType;
    this.listen(RuneModule.Ins, [RuneListUpdate, RuneCombineSkipUpdate], this.updateFormationHeroList);
    this.listen(HorseModule.Ins, HorseEventType.horseUpdate, this.updateFormationHeroList);
    this.listen(FishTankModule.Ins, FishTankEventType.FishTankClientInfoUpdate, this.updateFormationHeroList);
    this.listen(PlayerModule.Ins, [PlayerModuleEventType.PlayerFightUpdate, PlayerModuleEventType.LevelUp], this.updateFormationHeroList);
    this.listen(CommonModule.Ins, CommonModuleEventType.UnlockTypeUpdate, this.updateFormationHeroList);
  }

  override updateView(): void {
    // Level 1 and section 0 come first. Later ones cost more of the same.
    const costs = GeneralConfig.rewardsAdd(HeroUtils.getCanUpLevelAndCostInfo(1, 2).cost, HeroUtils.getHeroUpSectionCost());
    this.ui.resources.data = { data: costs.map(([type, code]) => [type, code]) };
    this.updateFormationHeroList();
  }

  updateFormationHeroList(): void {
    const heroes = HeroModule.Ins.uuidListOnPos.flatMap((uuid) => HeroModule.Ins.getHero(uuid) ?? []);
    const trainer: MainRow = { isSelf: true };
    this.ui.list.dataProvider = [trainer, ...heroes.map((heroInfo, i): MainRow => ({ heroInfo, showBg: i % 2 === 0 }))];
  }
}
