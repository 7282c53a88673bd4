import { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import { BaseItem } from "@/component/ui/item/BaseItem";
import { ListView } from "@/component/ui/list/ListView";
import { HeroLO } from "@/config/hero";
import type { Triple } from "@/config/table";
import { NumberFormatUtils } from "@/core/utils/NumberFormatUtils";
import { BaseView } from "@/core/view/BaseView";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { bind } from "@/extension/view/ResBase";
import type { Hero_GameDef_S2C as Hero } from "@/proxy/proto/GameDefProto";
import { HeroProxy } from "@/proxy/proxy/HeroProxy";
import { potentialOf } from "@/rules/heroGrowth";
import { ownRows } from "@/rules/rows";
import { BagModule, BagModuleEventType } from "../../bag/BagModule";
import { EntityDataLoader } from "../../common/entites/EntityDataLoader";
import { openScreen } from "../../common/openScreen";
import { EHeroEventType } from "../EHeroEventType";
import { chargedCost, HeroModule } from "../HeroModule";
import { HeroUtils } from "../HeroUtils";
import { exchangeChips } from "../views/HeroChipExchangePanel";
import { HeroPotentialityAttrView } from "../views/HeroPotentialityAttrView";
import { HeroPotentialityLevelView } from "../views/HeroPotentialityLevelView";
import { HeroUpStarAutoExchangePanel } from "../views/HeroUpStarAutoExchangePanel";

interface Subject {
  hero?: Hero;
  /** Whether it's another player's hero. */
  noSelf?: boolean;
  /** Whether it's the partner of a void hero, shown in its place. */
  isNoHero?: boolean;
}

/** Seconds for which gains are shown. */
const GAINS_SECONDS = 3;
/** Colour of the heroes whose chips can be exchanged. */
const RED = 6;
const tenfold = ([type, code, num]: Triple): Triple => [type, code, 10 * num];

/** The potential page of a hero with all its stars. */
@RefClass
export class HeroUpPotentialitySubView extends bind(BaseView, {
  lb_potential: GameLabel,
  attrs: ListView,
  bonus: ListView,
  lb_noBonus: GameLabel,
  material: Node,
  materialItem: BaseItem,
  lb_held: GameLabel,
  btn_one: ColorCostBtnComponent,
  btn_ten: ColorCostBtnComponent,
  btn_up: ColorCostBtnComponent,
  lb_full: GameLabel,
  btn_exchange: GameButton,
  btn_overview: GameButton,
}) {
  static override readonly demo = () => ({ hero: HeroModule.Ins.getHeroBySubType(1009) });

  override skinName = "hero/prefabs/subviews/heroUpPotentialitySubView";
  private hero: Hero = {};
  private noSelf = false;
  private isNoHero = false;
  private timer = 0;

  override addEvents(): void {
    const { btn_one, btn_ten, btn_up, btn_exchange, btn_overview } = this.ui;
    this.onPress(btn_one, this.onCultivate);
    this.onPress(btn_ten, this.onCultivate10);
    this.onPress(btn_up, this.onUpLevel);
    this.onPress(btn_exchange, this._onClickExBtn);
    this.onPress(btn_overview, () => openScreen(HeroPotentialityAttrView, this.hero));
    this.listen(HeroModule.Ins, EHeroEventType.HeroListUpdate, this.updateHero);
    this.listen(HeroModule.Ins, EHeroEventType.HeroPotentialityUpdate, this.updateAtt);
    this.listen(BagModule.Ins, BagModuleEventType.Update, this.updateInfo);
    this.undo(() => this.forgetGains());
  }

  override updateView({ hero, noSelf = false, isNoHero = false }: Subject = {}): void {
    Object.assign(this, { hero: hero ?? {}, noSelf, isNoHero });
    this.updateInfo();
  }

  updateHero(): void {
    this.hero = HeroModule.Ins.getHero(this.hero.uuid) ?? this.hero;
    this.updateInfo();
  }

  /** Shows new gains, and hides them some time after the last ones. */
  updateAtt(): void {
    TimeMgr.Ins.remove(this.timer);
    this.timer = TimeMgr.Ins.callLater(GAINS_SECONDS, () => this.clearAttrTip());
    this.updateHero();
  }

  clearAttrTip(): void {
    this.forgetGains();
    this.updateInfo();
  }

  private forgetGains(): void {
    TimeMgr.Ins.remove(this.timer);
    this.timer = 0;
    HeroModule.Ins.addFosterAttr = {};
  }

  updateInfo(): void {
    const potential = potentialOf(this.hero, ownRows);
    if (!potential) return;
    const { lb_potential, attrs, bonus, lb_noBonus, material, materialItem, lb_held } = this.ui;
    const { btn_one, btn_ten, btn_up, lb_full, btn_exchange } = this.ui;
    const { row, level, values, isFull, isLast } = potential;
    const canCultivate = !this.noSelf && !this.isNoHero;
    const gains = HeroModule.Ins.fosteredUuid === this.hero.uuid ? HeroModule.Ins.addFosterAttr : {};
    lb_potential.string = i18n`Lv.${level}`;
    attrs.dataProvider = values.map(({ type, value, cap }, i) => ({
      type, value, curBarMaxValue: cap, count: gains[i + 1],
    }));
    bonus.dataProvider = row.upgradeAttr.map(([type, value]) => ({ type, value, valuePrefix: "+" }));
    lb_noBonus.node.active = !row.upgradeAttr.length;
    const [cost] = row.fosterCosts;
    if (cost) {
      const [type, item] = cost;
      materialItem.data = { type, code: item };
      lb_held.string = NumberFormatUtils.formatNumStyle1(BagModule.Ins.getItemNumByID(item), "x");
      btn_one.cost = [cost];
      btn_ten.cost = [tenfold(cost)];
    }
    btn_up.cost = chargedCost(row.upgradeCosts);
    material.active = canCultivate;
    btn_one.node.active = btn_ten.node.active = canCultivate && !isFull;
    btn_up.node.active = canCultivate && isFull && !isLast;
    lb_full.node.active = canCultivate && isFull && isLast;
    const { code = 0 } = this.hero;
    btn_exchange.node.active = !this.noSelf && HeroUtils.isHeroMaxStar(code) && (HeroLO.get(code)?.color ?? 0) >= RED;
  }

  onCultivate(): void {
    const cost = potentialOf(this.hero, ownRows)?.row.fosterCosts[0];
    if (cost) this.sendCultivate(cost, 1);
  }

  onCultivate10(): void {
    const cost = potentialOf(this.hero, ownRows)?.row.fosterCosts[0];
    if (cost) this.sendCultivate(tenfold(cost), 10);
  }

  /** Cultivates the hero, or offers universal chips for what is missing. */
  sendCultivate(cost: Triple, count: number): void {
    const { uuid, code: heroCode } = this.hero;
    if (EntityDataLoader.Ins.checkEnough([cost])) HeroProxy.Ins.HeroFosterRequest({ uuid, count }).allowsEqual = true;
    else openScreen(HeroUpStarAutoExchangePanel, { heroCode: heroCode!, targetItem: cost, tips: "培养" });
  }

  onUpLevel(): void {
    openScreen(HeroPotentialityLevelView, this.hero);
  }

  _onClickExBtn(): void {
    exchangeChips(this.hero.code);
  }
}
