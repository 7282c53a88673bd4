import "@/component/effects/LightMoveEffect";
import { commonProgressBar } from "@/component/ui/commonProgressBar";
import { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import { BaseItem } from "@/component/ui/item/BaseItem";
import { ListView } from "@/component/ui/list/ListView";
import { VehiclesLO, VehiclesRefineLO, VehiclesUpgradeLO } from "@/config/summoner";
import type { Attribute, Triple } from "@/config/table";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { UIUtils } from "@/core/utils/UIUtils";
import { BaseView } from "@/core/view/BaseView";
import { Node } from "@/engine/Node";
import { type Tween, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { BagProxy } from "@/proxy/proxy/BagProxy";
import { VehicleProxy } from "@/proxy/proxy/VehicleProxy";
import { ownRows } from "@/rules/rows";
import { vehicleLevel, vehicleStar, vehicleStep } from "@/rules/vehicles";
import { BagModule, BagModuleEventType } from "../bag/BagModule";
import { EntityDataLoader } from "../common/entites/EntityDataLoader";
import { openScreen, stillHere } from "../common/openScreen";
import { canAfford } from "../common/SummonerSkinState";
import { type AttrChange, changesByType } from "../hero/items/HeroUpgradeAttrItem";
import type { SkillItemData } from "../heroSkill/SkillItemComponent";
import { NoticeMgr } from "../notice/NoticeMgr";
import { PopAttrMgr } from "../popAttr/PopAttrMgr";
import { HorseEventType, HorseModule } from "./HorseModule";
import { horseSkills, nextStarSkills } from "./horseSkills";
import { HorseUpStarAutoExchangePanel } from "./HorseUpStarAutoExchangePanel";
import { HorseUpStarSuccessView } from "./HorseUpStarSuccessView";

/** Length of a new level's animation. */
const BURST_SECONDS = 0.9;
const BAR_WIDTH = { alone: 500, besideParts: 340 };

/** An upgrade that a page offers for a vehicle. */
interface Offer {
  title: string;
  /** Current attributes, and those after the upgrade. */
  attr: readonly Attribute[] | undefined;
  next?: readonly Attribute[];
  /** Undefined at the end. */
  cost: Triple | undefined;
  button: string;
  bar?: { value: number; full: number };
  skills?: SkillItemData[];
  /** One of the skills is new. */
  hasNewSkill?: boolean;
  take(): void;
}

/** What was last drawn of a vehicle. */
interface Drawn {
  /** The vehicle's code, and whether it was owned. */
  vehicle: string;
  title: string;
  attr: readonly Attribute[];
  full: number;
}

/** A kind of upgrade for vehicles: current attributes, those of the next step, and its price. */
abstract class HorsePage extends bind(BaseView, {
  lb_level: GameLabel,
  costItem: BaseItem,
  costItemName: GameLabel,
  progress: commonProgressBar,
  addBtn: GameButton,
  rows: ListView,
  skillGroup: Node,
  actSkillLb: GameLabel,
  skills: ListView,
  btn_take: ColorCostBtnComponent,
  maxLevelTips: GameLabel,
  burst: GameSpine,
}) {
  static override readonly demo = 190010001;
  override skinName = "horse/prefabs/horsePage";
  private code = 0;
  private offered: Offer | undefined;
  private drawn: Drawn | undefined;
  /** Fills the bar before a new level is shown. */
  private filling: Tween<Node> | undefined;
  private isBusy = false;
  /** Stops the timer that ends `isBusy`. */
  private cancelAcceptingTaps = (): void => {};
  /** Whether gained attributes float up. */
  protected readonly showsGains: boolean = true;
  /** Whether vehicles that aren't owned can be assembled here. */
  protected readonly canAssemble: boolean = false;
  /** Whether the upgrade costs parts, which crates can replace. */
  protected readonly costsParts: boolean = false;
  protected readonly maxLevelText: string = "已满级";

  protected abstract offer(code: number): Offer;

  protected rowLook(type: number): Partial<AttrChange> {
    return { icon: GeneralConfig.getAttrIcon(type) };
  }

  override addEvents(): void {
    this.listen(HorseModule.Ins, HorseEventType.horseUpdate, this.draw);
    this.listen(BagModule.Ins, BagModuleEventType.Update, this.draw);
    this.onPress(this.ui.btn_take, this.take);
    this.onPress(this.ui.addBtn, this.exchange);
    this.undo(() => {
      this.stopFilling();
      // A new level may not be shown yet.
      this.drawn = undefined;
    });
  }

  override updateView(code: number): void {
    this.code = code;
    this.draw();
  }

  private draw(): void {
    const { costItem, costItemName, progress, addBtn, rows, skillGroup, actSkillLb, skills, btn_take, maxLevelTips } = this.ui;
    const offer = this.offer(this.code);
    this.offered = offer;
    const { attr, next, cost, button, bar } = offer;
    const changes = changesByType(attr, next, (type) => this.rowLook(type));
    rows.dataProvider = changes.map((change) => ({ ...change, needHide: change.rightAttr <= change.leftAttr }));
    skillGroup.active = !!offer.skills?.length;
    actSkillLb.node.active = !!offer.hasNewSkill;
    skills.dataProvider = offer.skills ?? [];
    progress.node.active = !!bar && !!cost;
    this.showChange(offer);
    const parts = this.costsParts && cost ? EntityDataLoader.Ins.getDataLoaderByTypeCode(cost[0], cost[1]) : undefined;
    costItem.isShowNumLabel = false;
    costItem.loader = parts ?? null;
    UIUtils.showName(costItemName, parts);
    for (const { node } of [costItem, costItemName, addBtn]) node.active = !!parts;
    progress.node.width = parts ? BAR_WIDTH.besideParts : BAR_WIDTH.alone;
    NoticeMgr.Ins.setNoticeImg(addBtn.node, HorseModule.Ins.hasUniversalHorseChip(this.code), { x: 22, y: 22 });
    btn_take.node.active = !!cost;
    maxLevelTips.node.active = !cost;
    maxLevelTips.string = i18n(this.maxLevelText);
    if (!cost) return;
    btn_take.string = button;
    btn_take.cost = [cost];
  }

  /** Shows the gains, and fills the bar before a new level. Another vehicle is shown without animation. */
  private showChange({ title, attr = [], bar = { value: 0, full: 0 } }: Offer): void {
    const { lb_level, progress, rows, burst } = this.ui;
    const { value, full } = bar;
    const previous = this.drawn;
    const vehicle = `${this.code} ${isOwned(this.code)}`;
    this.drawn = { vehicle, title, attr, full };
    const show = (): void => {
      this.stopFilling();
      lb_level.string = title;
      progress.init(value, full);
    };
    if (previous?.vehicle !== vehicle) return show();
    if (this.showsGains) PopAttrMgr.Ins.showGains(previous.attr, attr, rows.node);
    // The title only changes with the level.
    const isNewLevel = previous.title !== title;
    if (isNewLevel && full) {
      this.stopFilling();
      progress.curValue = previous.full;
      const celebrate = (): void => burst.restart("ui_zaiju_jdt_sj");
      this.filling = tween(progress.node).delay(progress.aniDuration).call(celebrate).delay(BURST_SECONDS).call(show).start();
      return;
    }
    if (this.filling) return;
    if (isNewLevel || previous.full !== full) return show();
    if (progress.curValue !== value) {
      progress.curValue = value;
      this.ignoreTaps(progress.aniDuration);
    }
  }

  private ignoreTaps(seconds: number): void {
    this.cancelAcceptingTaps();
    this.isBusy = true;
    this.cancelAcceptingTaps = this.after(seconds, () => {
      this.isBusy = false;
    });
  }

  private stopFilling(): void {
    this.filling?.stop();
    this.filling = undefined;
    this.cancelAcceptingTaps();
    this.isBusy = false;
  }

  private exchange(): void {
    if (!HorseModule.Ins.getHorseBoxNum(this.code)) return PopMgr.Ins.show(i18n("没有对应碎片宝箱"));
    openScreen(HorseUpStarAutoExchangePanel, { horseCode: this.code });
  }

  private take(): void {
    if (this.filling || this.isBusy) return;
    const { cost, take } = this.offered!;
    const isMissing = !isOwned(this.code);
    if (isMissing && !this.canAssemble) PopMgr.Ins.show(i18n("未激活"));
    else if (cost && canAfford([cost])) take();
    else if (isMissing && HorseModule.Ins.getHorseBoxNum(this.code)) this.exchange();
    else PopMgr.Ins.show(i18n("道具不足"));
  }
}

const isOwned = (code: number): boolean => !!HorseModule.Ins.getHorseByCode(code);

const heldNumOf = ([type, code]: Triple): number => EntityDataLoader.Ins.getDataLoaderByTypeCode(type, code)?.hasNum ?? 0;

/** Returns how many steps the player can pay, from 1 to `maxSteps`. */
function countPayableSteps(stepPrice: Triple, maxSteps: number): number {
  const [, , num] = stepPrice;
  return Math.max(1, Math.min(maxSteps, Math.floor(heldNumOf(stepPrice) / num)));
}

const multiplyPrice = ([type, code, num]: Triple, times: number): Triple => [type, code, num * times];

/** The level of all vehicles. Missing ones are assembled here. */
@RefClass
export class HorseUpLevelSubView extends HorsePage {
  protected override readonly canAssemble = true;

  protected override rowLook(type: number): Partial<AttrChange> {
    return { ...super.rowLook(type), nameColor: GeneralConfig.getAttrColor(type) };
  }

  protected offer(code: number): Offer {
    const { horseMainLevel: step } = HorseModule.Ins;
    const { level, done, times, points } = vehicleLevel(step, ownRows);
    const { attr, costs: [stepPrice] = [] } = vehicleStep(step, ownRows) ?? {};
    const title = i18n`载具Lv.${level}`;
    if (!isOwned(code)) {
      const [cost] = VehiclesLO.get(code)?.reward ?? [];
      const take = (): void => {
        const [, partCode] = cost!;
        BagProxy.Ins.CompoundRequest({ code: partCode, num: 1 }, [{ blockShowReward: true }]);
      };
      return { title, attr, cost, button: i18n("激活"), take };
    }
    // The last level may have fewer steps than its bar.
    const stepsLeft = VehiclesUpgradeLO.rows.filter((row) => row.level > step).length;
    const stepCount = stepPrice ? countPayableSteps(stepPrice, Math.min(times - done, stepsLeft)) : 0;
    return {
      title,
      attr,
      next: vehicleStep(step + stepCount, ownRows)?.attr,
      cost: stepPrice && multiplyPrice(stepPrice, stepCount),
      button: i18n`升级${stepCount}次`,
      bar: { value: done * points, full: times * points },
      take: () => {
        VehicleProxy.Ins.vehicleUpGradeRequest({ lv: stepCount });
      },
    };
  }
}

/** The refinement of all vehicles. */
@RefClass
export class HorseRefineSubView extends HorsePage {
  override init(): void {
    this.ui.btn_take.isTappedInRow = true;
  }

  protected offer(): Offer {
    const { horseMainRefineLevel: level } = HorseModule.Ins;
    const row = VehiclesRefineLO.get(level);
    return {
      title: i18n`精炼Lv.${level}`,
      attr: row?.attr,
      next: VehiclesRefineLO.get(level + 1)?.attr,
      cost: row?.costs[0],
      button: i18n("精炼"),
      take: () => {
        VehicleProxy.Ins.vehicleRefineRequest({ lv: 1 });
      },
    };
  }
}

/** The stars of one vehicle, which help its rider. */
@RefClass
export class HorseUpStarSubView extends HorsePage {
  // A new star's success screen shows the gains.
  protected override readonly showsGains = false;
  protected override readonly costsParts = true;
  protected override readonly maxLevelText = "载具已满星";

  protected offer(code: number): Offer {
    const star = HorseModule.Ins.getHorseByCode(code)?.starLv ?? 0;
    const { attr, costs: [cost] = [] } = vehicleStar(code, star, ownRows) ?? {};
    const [, , partNum = 0] = cost ?? [];
    const { isNew, skills } = nextStarSkills(code, star);
    return {
      title: i18n("星级属性"),
      attr,
      next: vehicleStar(code, star + 1, ownRows)?.attr,
      cost,
      button: i18n("升 星"),
      bar: cost && { value: heldNumOf(cost), full: partNum },
      skills: cost ? skills.map((skill) => ({ code: skill })) : horseSkills(code, star, HorseModule.Ins.getReallyLevel),
      hasNewSkill: !!cost && isNew,
      take() {
        const preHorse = HorseModule.Ins.getHorseByCode(code)!;
        const isHere = stillHere();
        const celebrate = (): void => {
          if (isHere()) openScreen(HorseUpStarSuccessView, { preHorse, newHorse: HorseModule.Ins.getHorseByCode(code)! });
        };
        VehicleProxy.Ins.vehicleUpStarLvRequest({ code }, [celebrate]);
      },
    };
  }
}
