import { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import { ListView } from "@/component/ui/list/ListView";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { UIUtils } from "@/core/utils/UIUtils";
import { BaseView } from "@/core/view/BaseView";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { bind } from "@/extension/view/ResBase";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import type {
  Equip_GameDef_S2C as Equip,
  Fish_GameDef_S2C as Fish,
  HeroArtifact_GameDef_S2C as Toy,
  Magical_GameDef_S2C as Magical,
  Vehicle_GameDef_S2C as Vehicle,
} from "@/proxy/proto/GameDefProto";
import { EPropertyType_Property_Enum as Currency } from "@/proxy/proto/PropertyProto";
import { BagModule, BagModuleEventType } from "../bag/BagModule";
import { BattleFormationModule } from "../battleFormation/BattleFormationModule";
import { plainAttrRows } from "../common/attributes";
import { openScreen } from "../common/openScreen";
import { TankSlot } from "../fish_tank/TankSlot";
import { HeroModule } from "../hero/HeroModule";
import type { HeroSubject } from "../hero/subViews/HeroUpLevelSubView";
import { HeroArtifactModule } from "../heroArtifact/HeroArtifactModule";
import { ToySlot, type ToySlotData } from "../heroArtifact/ToySlot";
import { HorseSlot } from "../horse/HorseSlot";
import { MagicalModule } from "../magical/MagicalModule";
import { MagicalSlot, type MagicalSlotData } from "../magical/MagicalSlot";
import { NoticeMgr } from "../notice/NoticeMgr";
import { WalletModule } from "../wallet/WalletModule";
import { HeroEquipDataLoader } from "./EquipEntity";
import { showEquipUpgrade, showUpgradeAll, upgradeAllEquips, upgradeEquip } from "./equipStep";
import { EHeroEquipEventType, HeroEquipModule } from "./HeroEquipModule";
import { HeroEquipSubViewItem } from "./HeroEquipSubViewItem";
import { HeroEquipUtils } from "./HeroEquipUtils";

interface Subject extends HeroSubject {
  /** Gear of a hero that can only be viewed. */
  equipList?: Iterable<Equip>;
  heroArtifact?: Iterable<Toy>;
  heroMagical?: Iterable<Magical>;
  horseList?: Iterable<Vehicle>;
  horseLevel?: number;
  fishList?: Iterable<Fish>;
  fishTankLevel?: number;
  forceHideMagicBtn?: boolean;
}

/** The gear page of a hero. */
@RefClass
export class HeroEquipSubView extends bind(BaseView, {
  equipItem1: HeroEquipSubViewItem,
  equipItem2: HeroEquipSubViewItem,
  equipItem3: HeroEquipSubViewItem,
  equipItem4: HeroEquipSubViewItem,
  lb_name: GameLabel,
  lb_desc: GameLabel,
  equipAttrs: ListView,
  toySlot: ToySlot,
  magicalSlot: MagicalSlot,
  horseSlot: HorseSlot,
  fishTankGp: TankSlot,
  upLevelBtn: ColorCostBtnComponent,
  oneKeyUpLevelBtn: ColorCostBtnComponent,
  oneKeyRebornBtn: GameButton,
  maxLevelTips: GameLabel,
}) {
  static override readonly demo = () => ({ myHeroUuid: HeroModule.Ins.getHeroBySubType(1001)?.uuid });

  override skinName = "hero/prefabs/subviews/heroEquipSubView";
  private subject: Subject = {};
  private _curSelectEquipUuid = "";

  override init(): void {
    this.ui.horseSlot.node.active = !SDKMgr.Ins.isModuleBlock(Feature.Vehicle);
  }

  override addEvents(): void {
    const { upLevelBtn, oneKeyUpLevelBtn, oneKeyRebornBtn } = this.ui;
    this.listen(HeroEquipModule.Ins, EHeroEquipEventType.EquipListUpdate, this.draw);
    this.listen(BagModule.Ins, BagModuleEventType.Update, this.draw);
    this.listen(WalletModule.Ins, Currency.EPropertyTypeGold, this.draw);
    this.onPress(upLevelBtn, () => upgradeEquip(() => this.selected, this.ui.equipAttrs.node));
    this.onPress(oneKeyUpLevelBtn, () => upgradeAllEquips(this.pieces));
    this.onPress(oneKeyRebornBtn, () =>
      openScreen("HeroEquipResetPanel", { heroUuid: this.subject.myHeroUuid }),
    );
  }

  override updateView(subject: Subject = {}): void {
    this.subject = subject;
    this.draw();
  }

  private get pieces(): Equip[] {
    const { hero, myHeroUuid, equipList = [] } = this.subject;
    return hero ? [...equipList] : (HeroEquipModule.Ins.getHeroEquips(myHeroUuid) ?? []);
  }

  /** The chosen piece, or else the first one. */
  private get selected(): Equip | undefined {
    const { pieces } = this;
    return pieces.find(({ uuid }) => uuid === this._curSelectEquipUuid) ?? pieces[0];
  }

  private draw(): void {
    const { pieces, selected, ui } = this;
    const isMine = !this.subject.hero;
    [ui.equipItem1, ui.equipItem2, ui.equipItem3, ui.equipItem4].forEach((item, i) => {
      const euqipInfo = pieces[i];
      item.node.active = !!euqipInfo;
      NoticeMgr.Ins.setNoticeImg(item.node, isMine && !!euqipInfo && HeroEquipUtils.canUpgrade(euqipInfo), { x: 50, y: 60 }, 0.8);
      if (euqipInfo) item.data = { euqipInfo, selected: euqipInfo === selected, onClickItem: (uuid) => this.select(uuid) };
    });
    ui.toySlot.data = this.toy;
    ui.magicalSlot.data = this.treasure;
    ui.magicalSlot.node.active = !this.subject.forceHideMagicBtn;
    ui.horseSlot.data = { ...this.subject, heroUuid: this.subject.myHeroUuid };
    ui.fishTankGp.data = { ...this.subject, heroUuid: this.subject.myHeroUuid };
    const loader = selected && HeroEquipDataLoader.of(selected);
    UIUtils.showName(ui.lb_name, loader);
    ui.lb_desc.string = loader?.desc ?? UnlockMgr.Ins.checkPass(Feature.Equip).ext.tips ?? "";
    const attr = HeroEquipUtils.getEquipLevelCostCfg(selected?.code, selected?.level)?.attr ?? [];
    ui.equipAttrs.dataProvider = plainAttrRows(attr);
    ui.upLevelBtn.node.active = isMine && !!selected && showEquipUpgrade(ui.upLevelBtn, selected);
    ui.maxLevelTips.node.active = isMine && !!selected && !ui.upLevelBtn.node.active;
    if (isMine) showUpgradeAll(ui.oneKeyUpLevelBtn, pieces);
    else ui.oneKeyUpLevelBtn.node.active = false;
    NoticeMgr.Ins.setNoticeImg(ui.upLevelBtn.node, isMine && !!selected && HeroEquipUtils.canUpgrade(selected), { x: 112, y: 34 }, 0.8);
    ui.oneKeyRebornBtn.node.active = isMine && pieces.some(({ level }) => level);
  }

  private get toy(): ToySlotData {
    const { hero, heroArtifact = [], myHeroUuid = "", teamId } = this.subject;
    if (hero) return { toyInfo: [...heroArtifact][0], otherPlayerHeroCode: hero.code };
    if (!teamId) return { heroUuid: myHeroUuid };
    const [uuid] = BattleFormationModule.Ins._getTeamArtifactUuids(teamId, myHeroUuid);
    const choose = (): void => openScreen("BattleFormationArtifactSelectView", { teamId, heroUuid: myHeroUuid });
    return { toyInfo: HeroArtifactModule.Ins.getArtifact(uuid), choose };
  }

  private get treasure(): MagicalSlotData {
    const { hero, heroMagical = [], myHeroUuid = "", teamId } = this.subject;
    if (hero) return { magicalInfo: [...heroMagical][0] };
    if (!teamId) return { heroUuid: myHeroUuid };
    const [uuid] = BattleFormationModule.Ins._getTeamMagicalUuids(teamId, myHeroUuid);
    const choose = (): void => openScreen("BattleFormationMagicalSelectView", { teamId, heroUuid: myHeroUuid });
    return { magicalInfo: MagicalModule.Ins.getMagical(uuid), choose };
  }

  private select(uuid: string): void {
    this._curSelectEquipUuid = uuid;
    this.draw();
  }
}
