import { commonProgressBar } from "@/component/ui/commonProgressBar";
import { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import { ListView } from "@/component/ui/list/ListView";
import { VehiclesLO, VehiclesRefineLO } from "@/config/summoner";
import type { Triple } from "@/config/table";
import { UIMgr } from "@/core/manager/UIMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { BaseView } from "@/core/view/BaseView";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BtnEventType } from "@/extension/components/BtnEventType";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { UILayerType } from "@/extension/view/ViewEnums";
import { BagProxy } from "@/proxy/proxy/BagProxy";
import { VehicleProxy } from "@/proxy/proxy/VehicleProxy";
import { ownRows } from "@/rules/rows";
import { vehicleLevel, vehicleStar, vehicleStep } from "@/rules/vehicles";
import { BagModule, BagModuleEventType } from "../bag/BagModule";
import { EntityDataLoader } from "../common/entites/EntityDataLoader";
import { type AttrChange, stepChanges } from "../hero/items/HeroUpgradeAttrItem";
import { HorseEventType, HorseModule } from "./HorseModule";
import { HorseUpStarAutoExchangePanel } from "./HorseUpStarAutoExchangePanel";
import { HorseUpStarSuccessView } from "./HorseUpStarSuccessView";

/** What a page offers to do for a vehicle. */
interface Offer {
  title: string;
  rows: AttrChange[];
  /** None at the end. */
  cost: Triple | undefined;
  button: string;
  bar?: readonly [value: number, full: number];
  /** It takes parts, for which crates can stand in. */
  needsParts?: boolean;
  take(): void;
}

/** A way to make vehicles better: what it has brought, what the next step brings, and its price. */
abstract class HorsePage extends bind(BaseView, {
  lb_level: GameLabel,
  progress: commonProgressBar,
  addBtn: GameButton,
  rows: ListView,
  btn_take: ColorCostBtnComponent,
  maxLevelTips: GameLabel,
}) {
  static override readonly demo = 190010001;
  override skinName = "horse/prefabs/horsePage";
  private code = 0;
  private offered: Offer | undefined;

  protected abstract offer(code: number): Offer;

  override addEvents(): void {
    this.listen(HorseModule.Ins, HorseEventType.horseUpdate, this.draw);
    this.listen(BagModule.Ins, BagModuleEventType.Update, this.draw);
    this.listen(this.ui.btn_take, BtnEventType.OnTouchTap, this.take);
    this.listen(this.ui.addBtn, BtnEventType.OnTouchTap, this.exchange);
  }

  override updateView(code: number): void {
    this.code = code;
    this.draw();
  }

  private draw(): void {
    const { lb_level, progress, addBtn, rows, btn_take, maxLevelTips } = this.ui;
    const { title, rows: changes, cost, button, bar, needsParts } = (this.offered = this.offer(this.code));
    lb_level.string = title;
    rows.reSetDataProvider = changes;
    progress.node.active = !!bar && !!cost;
    if (bar) progress.init(...bar);
    addBtn.node.active = !!needsParts && HorseModule.Ins.canExchange(this.code);
    btn_take.node.active = !!cost;
    maxLevelTips.node.active = !cost;
    if (!cost) return;
    const [type, code, num] = cost;
    Object.assign(btn_take, { string: button, cost: { type, code, num } });
  }

  private exchange(): void {
    UIMgr.Ins.open(HorseUpStarAutoExchangePanel, UILayerType.View, { horseCode: this.code });
  }

  private take(): void {
    const { cost, needsParts, take } = this.offered!;
    if (needsParts && HorseModule.Ins.canExchange(this.code)) this.exchange();
    else if (cost && EntityDataLoader.Ins.checkEnough([cost], true)) take();
  }
}

const isOwned = (code: number): boolean => !!HorseModule.Ins.getHorseByCode(code);

const heldOf = ([type, code]: Triple): number => EntityDataLoader.Ins.getDataLoaderByTypeCode(type, code)?.hasNum ?? 0;

/** As many steps as the player can pay, up to the next level; always one. */
const stepsPayable = (price: Triple, left: number): number => Math.max(1, Math.min(left, Math.floor(heldOf(price) / price[2])));

/** The level of all vehicles. One that isn't owned is put together here. */
@RefClass
export class HorseUpLevelSubView extends HorsePage {
  protected offer(code: number): Offer {
    const { horseMainLevel: step } = HorseModule.Ins;
    const { level, done, times, points } = vehicleLevel(step, ownRows);
    const row = vehicleStep(step, ownRows);
    const title = i18n`载具Lv.${level}`;
    if (!isOwned(code)) {
      const cost = VehiclesLO.get(code)!.reward[0]!;
      const take = (): void => void BagProxy.Ins.CompoundRequest({ code: cost[1], num: 1 }, [{ blockShowReward: true }]);
      const rows = stepChanges(vehicleStar(code, 0, ownRows)?.attr);
      return { title, rows, cost, button: i18n("激活"), bar: [heldOf(cost), cost[2]], needsParts: true, take };
    }
    const [price] = row?.costs ?? [];
    const lv = price ? stepsPayable(price, times - done) : 0;
    return {
      title,
      rows: stepChanges(row?.attr, vehicleStep(step + lv, ownRows)?.attr),
      cost: price && [price[0], price[1], price[2] * lv],
      button: i18n`升级${lv}次`,
      bar: [done * points, times * points],
      take: () => void VehicleProxy.Ins.vehicleUpGradeRequest({ lv }),
    };
  }
}

/** The tuning of all vehicles. */
@RefClass
export class HorseRefineSubView extends HorsePage {
  protected offer(code: number): Offer {
    const { horseMainRefineLevel: level } = HorseModule.Ins;
    const row = VehiclesRefineLO.get(level);
    return {
      title: i18n`精炼Lv.${level}`,
      rows: stepChanges(row?.attr, VehiclesRefineLO.get(level + 1)?.attr),
      cost: row?.costs[0],
      button: i18n("精炼"),
      take: () => (isOwned(code) ? void VehicleProxy.Ins.vehicleRefineRequest({ lv: 1 }) : PopMgr.Ins.show(i18n("未激活"))),
    };
  }
}

/** The stars of one vehicle, which help its rider. */
@RefClass
export class HorseUpStarSubView extends HorsePage {
  protected offer(code: number): Offer {
    const star = HorseModule.Ins.getHorseByCode(code)?.starLv ?? 0;
    const row = vehicleStar(code, star, ownRows);
    const cost = row?.costs[0];
    return {
      title: i18n("星级属性"),
      rows: stepChanges(row?.attr, vehicleStar(code, star + 1, ownRows)?.attr),
      cost,
      button: i18n("升 星"),
      bar: cost && [heldOf(cost), cost[2]],
      needsParts: isOwned(code),
      take() {
        const preHorse = HorseModule.Ins.getHorseByCode(code);
        if (!preHorse) return PopMgr.Ins.show(i18n("未激活"));
        const celebrate = (): void =>
          void UIMgr.Ins.open(HorseUpStarSuccessView, UILayerType.View, { preHorse, newHorse: HorseModule.Ins.getHorseByCode(code)! });
        VehicleProxy.Ins.vehicleUpStarLvRequest({ code }, [celebrate]);
      },
    };
  }
}
