import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { BaseItem } from "@/component/ui/item/BaseItem";
import { ListView } from "@/component/ui/list/ListView";
import { COLOR_CONFIG } from "@/core/constant/ClientEnum";
import { JumpMgr } from "@/core/manager/JumpMgr";
import { BasePanel } from "@/core/view/BasePanel";
import { parseColor } from "@/engine/color";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import type { Magical_GameDef_S2C as Magical } from "@/proxy/proto/GameDefProto";
import { MagicalProxy } from "@/proxy/proxy/MagicalProxy";
import { openScreen } from "../common/openScreen";
import { HeroDataLoader } from "../hero/HeroEntity";
import { HeroModule } from "../hero/HeroModule";
import { NoticeMgr } from "../notice/NoticeMgr";
import { MagicalDataLoader } from "./MagicalEntity";
import { MagicalModule, MagicalModuleEventType as Event } from "./MagicalModule";
import { MagicalTrainPanel } from "./MagicalTrainPanel";
import { treasureRows } from "./treasureRows";

/** The treasure, or the uuid of one that the player has. */
interface TreasureDetail {
  magicalInfo?: Magical;
  myMagicalUuid?: string;
  /** The hero for whom the treasure can be exchanged or taken off. */
  heroUuid?: string;
  showGoWearBtn?: boolean;
  notShowOperateBtn?: boolean;
  justShowSelectBtn?: boolean;
  selectBtnCB?(treasure: Magical): void;
}

/** Details of a treasure. */
@RefClass
export class MagicalDetailPanel extends bind(BasePanel, {
  magicalItem: BaseItem,
  magicalName: GameLabel,
  magicalQuality: GameLabel,
  heroNode: Node,
  heroIcon: GameSprite,
  magicalDesc: GameLabel,
  basicAttrList: ListView,
  randomAttrGroup: Node,
  randomAttrList: ListView,
  upStarAttrGroup: Node,
  upStarAttrList: ListView,
  transformAttrGroup: Node,
  transformAttrList: ListView,
  transformLevel: GameLabel,
  upBtn: CommonButtonComponent,
  wearBtn: CommonButtonComponent,
  goWearBtn: CommonButtonComponent,
  offBtn: CommonButtonComponent,
  selectBtn: CommonButtonComponent,
}) {
  static override demo(): TreasureDetail {
    const [heroUuid = ""] = MagicalModule.Ins.heroUuid2MagicalUuidMap.getKeys().getArray();
    return { myMagicalUuid: MagicalModule.Ins.getHeroMagical(heroUuid)?.uuid, heroUuid };
  }

  override skinName = "magical/prefabs/magicalDetailPanel";
  private detail: TreasureDetail = {};

  override addEvents(): void {
    const { upBtn, wearBtn, goWearBtn, offBtn, selectBtn } = this.ui;
    this.listen(MagicalModule.Ins, Event.MagicalListUpdate, () => this.updateView(this.detail));
    this.onPress(upBtn, () => {
      openScreen(MagicalTrainPanel, { magicalInfo: this.treasure! });
    });
    this.onPress(wearBtn, () => {
      openScreen("MagicalSelectPanel", { heroUuid: this.detail.heroUuid });
      this.close();
    });
    this.onPress(goWearBtn, () => JumpMgr.Ins.jumpTo(Feature.Equip));
    this.onPress(offBtn, () => {
      const uuid = this.treasure?.uuid;
      const isDone = (): boolean => !MagicalModule.Ins.getMagical(uuid)?.heroUuid;
      this.whenDone(MagicalProxy.Ins.PutDownMagicalRequest({ uuid }), isDone, () => this.close());
    });
    this.onPress(selectBtn, this._onSelectBtnClick);
  }

  private get treasure(): Magical | undefined {
    const { magicalInfo, myMagicalUuid } = this.detail;
    return magicalInfo ?? MagicalModule.Ins.getMagical(myMagicalUuid);
  }

  override updateView(detail: TreasureDetail): void {
    this.detail = detail;
    const { treasure } = this;
    if (!treasure) return this.close();
    const { magicalItem, magicalName, magicalQuality, heroNode, heroIcon, magicalDesc } = this.ui;
    const loader = MagicalDataLoader.of(treasure);
    const { qualityName = "", color = "#ffffff" } = COLOR_CONFIG[loader.color] ?? {};
    magicalItem.isShowNumLabel = false;
    magicalItem.loader = loader;
    magicalName.string = loader.name;
    magicalName.node.color = magicalQuality.node.color = parseColor(color);
    magicalQuality.string = i18n`品质：${i18n(qualityName)}`;
    const wearer = HeroModule.Ins.getHero(treasure.heroUuid ?? "");
    heroNode.active = !!wearer;
    heroIcon.source = wearer ? HeroDataLoader.of(wearer).icon : "";
    magicalDesc.string = loader.desc;
    this._updateAttrAndSkill(treasure);
    this.showButtons(treasure);
  }

  private _updateAttrAndSkill(treasure: Magical): void {
    const { ui } = this;
    const { base, entries, star, reform } = treasureRows(treasure);
    ui.basicAttrList.dataProvider = base;
    ui.randomAttrList.dataProvider = entries;
    ui.upStarAttrList.dataProvider = star;
    ui.transformAttrList.dataProvider = reform;
    ui.transformLevel.string = treasure.reformLevel ? i18n`Lv.${treasure.reformLevel}` : "";
    ui.randomAttrGroup.active = entries.length > 0;
    ui.upStarAttrGroup.active = star.length > 0;
    ui.transformAttrGroup.active = reform.length > 0;
  }

  private showButtons({ uuid = "", heroUuid: wearerUuid }: Magical): void {
    const { upBtn, wearBtn, goWearBtn, offBtn, selectBtn } = this.ui;
    const { heroUuid, showGoWearBtn, notShowOperateBtn, justShowSelectBtn } = this.detail;
    const canOperate = !notShowOperateBtn && !justShowSelectBtn && !!MagicalModule.Ins.getMagical(uuid);
    upBtn.node.active = canOperate;
    wearBtn.node.active = canOperate && !!heroUuid;
    offBtn.node.active = canOperate && !!heroUuid && wearerUuid === heroUuid;
    goWearBtn.node.active = canOperate && !!showGoWearBtn;
    selectBtn.node.active = !!justShowSelectBtn;
    const canUpgrade = canOperate && !!wearerUuid && MagicalModule.Ins.isHeroMagicalHaveRed(wearerUuid);
    NoticeMgr.Ins.setNoticeImg(upBtn.node, canUpgrade, { x: 70, y: 26 });
  }

  private _onSelectBtnClick(): void {
    if (this.treasure) this.detail.selectBtnCB?.(this.treasure);
    this.close();
  }
}
