import { BaseItem } from "@/component/ui/item/BaseItem";
import { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import { commonProgressBar } from "@/component/ui/commonProgressBar";
import { ListView } from "@/component/ui/list/ListView";
import { SkillBaseLO } from "@/config/battle";
import { HeroAwakeLO, HeroLO } from "@/config/hero";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { BTN_COLOR, SKILL_CODE } from "@/core/constant/ClientEnum";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { BaseView } from "@/core/view/BaseView";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { Outcome } from "@/extension/socket/SentRequest";
import { bind } from "@/extension/view/ResBase";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import type { Hero_GameDef_S2C as Hero } from "@/proxy/proto/GameDefProto";
import { EPropertyType_Property_Enum as Currency } from "@/proxy/proto/PropertyProto";
import { HeroProxy } from "@/proxy/proxy/HeroProxy";
import { openAwakening } from "@/rules/heroGrowth";
import { ownRows } from "@/rules/rows";
import { BagModule, BagModuleEventType } from "../../bag/BagModule";
import { EntityDataLoader } from "../../common/entites/EntityDataLoader";
import { openScreen, stillHere } from "../../common/openScreen";
import { ResourceBarComponent } from "../../common/ResourceBarComponent";
import { HeroSkillAwakeComp, LAST_AWAKENING } from "../../heroSkill/HeroSkillAwakeComp";
import { SkillItemComponent } from "../../heroSkill/SkillItemComponent";
import { HeroTransformModule } from "../../heroTransform/HeroTransformModule";
import { NoticeMgr } from "../../notice/NoticeMgr";
import { PlayerModule } from "../../player/PlayerModule";
import { WalletModule } from "../../wallet/WalletModule";
import { EHeroEventType } from "../EHeroEventType";
import { HeroDataLoader } from "../HeroEntity";
import { chargedCost, HeroModule } from "../HeroModule";
import { HeroUtils } from "../HeroUtils";
import { gainsOf } from "../preview";
import { HeroAwakeView } from "../views/HeroAwakeView";
import { exchangeChips } from "../views/HeroChipExchangePanel";
import { HeroUpStarAutoExchangePanel } from "../views/HeroUpStarAutoExchangePanel";
import { HeroAwakeSuccessView, HeroUpStarSuccessView } from "../views/successViews";

/** The star page. At some stars the hero has to awaken before the next one. */
@RefClass
export class HeroUpStarSubView extends bind(BaseView, {
  star_node: Node,
  full: Node,
  chips: GameLabel,
  btnEx: GameButton,
  next: Node,
  nowItem: BaseItem,
  nextItem: BaseItem,
  attrs: ListView,
  chipItem: BaseItem,
  chipBar: commonProgressBar,
  addBtn: GameButton,
  upStarBtn: ColorCostBtnComponent,
  awake_node: Node,
  nowSkill: SkillItemComponent,
  awakeSkill: HeroSkillAwakeComp,
  lb_awakeDesc: GameLabel,
  awakeAttrs: ListView,
  awakeIcon: GameSprite,
  heroAwakeBtn: GameButton,
  btn_transform: GameButton,
  ColorCostBtn_awake: ColorCostBtnComponent,
  awakeResources: ResourceBarComponent,
}) {
  static override readonly demo = () => ({ myHeroUuid: HeroModule.Ins.getHeroBySubType(1002)?.uuid });

  override skinName = "hero/prefabs/subviews/heroUpStarSubView";
  private uuid = "";

  override addEvents(): void {
    const { btnEx, addBtn, upStarBtn, heroAwakeBtn, btn_transform, ColorCostBtn_awake } = this.ui;
    this.listen(HeroModule.Ins, EHeroEventType.HeroListUpdate, this.draw);
    this.listen(BagModule.Ins, BagModuleEventType.Update, this.draw);
    this.listen(WalletModule.Ins, Currency.EPropertyTypeGold, this.draw);
    this.onPress(btnEx, () => exchangeChips(this.hero?.code));
    this.onPress(addBtn, () => openScreen(HeroUpStarAutoExchangePanel, { heroCode: this.hero!.code! }));
    this.onPress(heroAwakeBtn, () => openScreen(HeroAwakeView, this.hero!));
    this.onPress(btn_transform, () => openScreen("TransformMainView"));
    this.onPress(upStarBtn, this.upStar);
    this.onPress(ColorCostBtn_awake, this.awaken);
  }

  override updateView({ myHeroUuid = "" }: { myHeroUuid?: string } = {}): void {
    this.uuid = myHeroUuid;
    this.draw();
  }

  private get hero(): Hero | undefined {
    return HeroModule.Ins.getHero(this.uuid);
  }

  isAwakeView(): boolean {
    return !!openAwakening(this.hero ?? {}, ownRows);
  }

  private draw(): void {
    const { hero } = this;
    if (!hero) return;
    const { star_node, awake_node, full, next } = this.ui;
    const isAwakening = this.isAwakeView();
    const isFull = HeroUtils.isHeroMaxStar(hero.code);
    awake_node.active = isAwakening;
    star_node.active = !isAwakening;
    full.active = isFull;
    next.active = !isFull;
    if (isAwakening) this.updateAwakeView();
    else if (isFull) this.drawFull(hero);
    else this.drawNext(hero);
    this._updateRed();
  }

  private drawFull({ code = 0 }: Hero): void {
    const [, chip] = HeroLO.get(code)?.chipRewards[0] ?? [];
    const isOpen = UnlockMgr.Ins.checkPass(Feature.HeroTransform).allow;
    this.ui.btn_transform.node.active = isOpen && HeroTransformModule.Ins.checkCanTransform(this.uuid);
    this.ui.chips.string = chip === undefined ? "" : `x${BagModule.Ins.getItemNumByID(chip)}`;
  }

  private drawNext(hero: Hero): void {
    const { nowItem, nextItem, attrs, chipItem, chipBar, upStarBtn } = this.ui;
    const nextCode = HeroUtils.nextStar(hero.code);
    nowItem.loader = HeroDataLoader.of(hero);
    nextItem.loader = HeroDataLoader.of({ ...hero, code: nextCode });
    attrs.dataProvider = gainsOf(hero, { code: nextCode }).map(([type, gain]) => ({
      type, gain, value: hero.attr?.getValue(type) ?? 0,
    }));
    const [chipCost, ...otherCosts] = HeroUtils.getHeroUpStarCost(hero.code);
    if (!chipCost) return;
    const [type, code, needed] = chipCost;
    chipItem.data = { type, code };
    chipBar.init(BagModule.Ins.getItemNumByID(code), needed);
    upStarBtn.color = HeroModule.Ins.isHeroCanUpStar(hero) ? BTN_COLOR.YELLOW : BTN_COLOR.GRAY;
    upStarBtn.cost = otherCosts;
    // Set by hand, as the chips aren't part of the button's own price.
    upStarBtn.node.pays = true;
    if (!UnlockMgr.Ins.checkPass(Feature.HeroUpStar).allow) upStarBtn.showLock(Feature.HeroUpStar);
  }

  /** The picture of the next awakening. */
  _getHeroAwakeIcon(): string {
    return `hero/new_ui/subView/juese_img_xing${Math.min((this.hero?.awakeLevel ?? 0) + 1, 3)}`;
  }

  updateAwakeView(): void {
    const hero = this.hero!;
    const row = openAwakening(hero, ownRows);
    if (!row) return;
    const { nowSkill, awakeSkill, lb_awakeDesc, awakeAttrs, awakeIcon, ColorCostBtn_awake, awakeResources } = this.ui;
    const { oldSkill, newSkill } = this.skillsOf(hero, row);
    nowSkill.data = { code: oldSkill };
    const levels = { heroCurAwakedLevel: LAST_AWAKENING, skillAwakeLevel: row.awakeLevel };
    awakeSkill.data = { code: newSkill, showSkillType: false, isShowAwakeLb: true, ...levels };
    lb_awakeDesc.string = SkillBaseLO.get(newSkill)?.desc ?? "";
    awakeIcon.source = this._getHeroAwakeIcon();
    const previous = HeroAwakeLO.rows.find(({ subType, awakeLevel }) => subType === row.subType && awakeLevel === row.awakeLevel - 1);
    awakeAttrs.dataProvider = row.attr.map(([type, value], i) => {
      const [, previousValue = 0] = previous?.attr[i] ?? [];
      return { type, value: value - previousValue, valuePrefix: "+", typeTxtColor: GeneralConfig.getAttrColor(type) };
    });
    const cost = chargedCost(row.cost);
    ColorCostBtn_awake.cost = cost;
    awakeResources.data = { data: cost.map(([type, code]) => [type, code]) };
  }

  /** Returns the skill that an awakening changes. */
  private skillsOf(hero: Hero, row: HeroAwakeLO): { oldSkill: number; newSkill: number } {
    const column = SKILL_CODE[row.awakeLevel] as "actSkill";
    return { oldSkill: HeroLO.get(hero.code ?? 0)?.[column] ?? 0, newSkill: row[column] };
  }

  _updateRed(): void {
    const { addBtn, upStarBtn, ColorCostBtn_awake } = this.ui;
    const hero = this.hero!;
    const mark = (node: Node, show: boolean, place: { x: number; y: number }): void => {
      NoticeMgr.Ins.setNoticeImg(node, show, place, 0.8);
    };
    mark(ColorCostBtn_awake.node, HeroModule.Ins.isHeroCanAwake(hero), { x: 118, y: 34 });
    mark(upStarBtn.node, HeroModule.Ins.isHeroCanUpStar(hero), { x: 118, y: 34 });
    mark(addBtn.node, HeroUtils.canCompleteChips(hero.code), { x: 30, y: 30 });
  }

  private upStar(): void {
    if (!UnlockMgr.Ins.checkPass(Feature.HeroUpStar, true).allow) return;
    const { uuid } = this;
    const oldHero = this.hero!;
    const { code } = oldHero;
    const level = HeroUtils.getHeroUpStarNeedPlayerLevel(code);
    if ((PlayerModule.Ins.playerInfo?.level ?? 0) < level) return PopMgr.Ins.show(i18n`玩家达到${level}级后可升星`);
    if (HeroUtils.canCompleteChips(code)) return openScreen(HeroUpStarAutoExchangePanel, { heroCode: code! });
    if (!EntityDataLoader.Ins.checkEnough(HeroUtils.getHeroUpStarCost(code), true)) return;
    const isHere = stillHere();
    HeroProxy.Ins.HeroUpStarRequest({ uuid }, [
      () => {
        if (isHere()) openScreen(HeroUpStarSuccessView, { oldHero, newHero: HeroModule.Ins.getHero(uuid)! });
      },
    ]);
  }

  private awaken(): void {
    if (!UnlockMgr.Ins.checkPass(Feature.HeroAwaken, true).allow) return;
    const { uuid } = this;
    const oldHero = this.hero!;
    const row = openAwakening(oldHero, ownRows);
    if (!row || !EntityDataLoader.Ins.checkEnough(chargedCost(row.cost), true)) return;
    const skills = this.skillsOf(oldHero, row);
    const isHere = stillHere();
    HeroProxy.Ins.AwakeHeroRequest({ uuid }).whenEnded((outcome) => {
      const newHero = HeroModule.Ins.getHero(uuid);
      if (outcome === Outcome.Reply && isHere()) openScreen(HeroAwakeSuccessView, { oldHero, newHero: newHero!, ...skills });
    });
  }
}
