import { commonProgressBar } from "@/component/ui/commonProgressBar";
import { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import { ListView } from "@/component/ui/list/ListView";
import { VehiclesLO, VehiclesRefineLO } from "@/config/summoner";
import type { Triple } from "@/config/table";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { BaseView } from "@/core/view/BaseView";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BtnEventType } from "@/extension/components/BtnEventType";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { BagProxy } from "@/proxy/proxy/BagProxy";
import { VehicleProxy } from "@/proxy/proxy/VehicleProxy";
import { ownRows } from "@/rules/rows";
import { vehicleLevel, vehicleStar, vehicleStep } from "@/rules/vehicles";
import { BagModule, BagModuleEventType } from "../bag/BagModule";
import { EntityDataLoader } from "../common/entites/EntityDataLoader";
import { type AttrChange, stepChanges } from "../hero/items/HeroUpgradeAttrItem";
import { HorseEventType, HorseModule } from "./HorseModule";

/** What a page offers to do for a vehicle. */
interface Offer {
  title: string;
  rows: AttrChange[];
  /** None at the end. */
  cost: Triple | undefined;
  button: string;
  bar?: readonly [value: number, full: number];
  take(): void;
}

/** A way to make vehicles better: what it has brought, what the next step brings, and its price. */
abstract class HorsePage extends bind(BaseView, {
  lb_level: GameLabel,
  progress: commonProgressBar,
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
  }

  override updateView(code: number): void {
    this.code = code;
    this.draw();
  }

  private draw(): void {
    const { lb_level, progress, rows, btn_take, maxLevelTips } = this.ui;
    const { title, rows: changes, cost, button, bar } = (this.offered = this.offer(this.code));
    lb_level.string = title;
    rows.reSetDataProvider = changes;
    progress.node.active = !!bar && !!cost;
    if (bar) progress.init(...bar);
    btn_take.node.active = !!cost;
    maxLevelTips.node.active = !cost;
    if (!cost) return;
    const [type, code, num] = cost;
    Object.assign(btn_take, { string: button, cost: { type, code, num } });
  }

  private take(): void {
    const { cost, take } = this.offered!;
    if (cost && EntityDataLoader.Ins.checkEnough([cost], true)) take();
  }
}

const isOwned = (code: number): boolean => !!HorseModule.Ins.getHorseByCode(code);

/** As many steps as the player can pay, up to the next level; always one. */
function stepsPayable([type, code, num]: Triple, left: number): number {
  const held = EntityDataLoader.Ins.getDataLoaderByTypeCode(type, code)?.hasNum ?? 0;
  return Math.max(1, Math.min(left, Math.floor(held / num)));
}

/** The level of all vehicles. One that isn't owned is put together here. */
@RefClass
export class HorseUpLevelSubView extends HorsePage {
  protected offer(code: number): Offer {
    const { horseMainLevel: step } = HorseModule.Ins;
    const { level, done, times, points } = vehicleLevel(step, ownRows);
    const row = vehicleStep(step, ownRows);
    const title = i18n`载具Lv.${level}`;
    if (!isOwned(code)) {
      const cost = VehiclesLO.get(code)?.reward[0];
      const take = (): void => void BagProxy.Ins.CompoundRequest({ code: cost![1], num: 1 }, [{ blockShowReward: true }]);
      return { title, rows: stepChanges(vehicleStar(code, 0, ownRows)?.attr), cost, button: i18n("激活"), take };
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
    const held = cost ? (EntityDataLoader.Ins.getDataLoaderByTypeCode(cost[0], cost[1])?.hasNum ?? 0) : 0;
    return {
      title: i18n("星级属性"),
      rows: stepChanges(row?.attr, vehicleStar(code, star + 1, ownRows)?.attr),
      cost,
      button: i18n("升 星"),
      bar: [held, cost?.[2] ?? 0],
      take: () => (isOwned(code) ? void VehicleProxy.Ins.vehicleUpStarLvRequest({ code }) : PopMgr.Ins.show(i18n("未激活"))),
    };
  }
}
