import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ListEvent } from "@/component/ui/list/ListEvent";
import { ListView } from "@/component/ui/list/ListView";
import { TimerComponent } from "@/component/ui/TimerComponent";
import type { HangUpTurretLO } from "@/config/hangup";
import { TimerManager } from "@/core/manager/TimerManager";
import { SubView } from "@/core/view/SubView";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import { idleTables } from "@/rules/idleTables";
import { BagModule } from "../../bag/BagModule";
import { EntityDataLoader } from "../../common/entites/EntityDataLoader";
import { openScreen } from "../../common/openScreen";
import { loopOf } from "../IdleLoop";
import { activeDish, dishEffects, dishName } from "./dishes";
import type { HangupTorchItemData } from "./HangupTorchItem";

/** The dishes that the torch can be fed with. */
export class HangupTorchSubView1 extends bind(SubView, {
  list: ListView,
  btn_use: CommonButtonComponent,
  bg_bottom: GameButton,
  lb_cur_name: GameLabel,
  lb_leftTime: TimerComponent,
  lb_dish: GameLabel,
  lb_effects: GameLabel,
  lb_values: GameLabel,
}) {
  private battleType = BattleType.EBattleTypeHangUpSystem;
  private chosenIndex = 0;

  override initRunData({ battleType }: { battleType: BattleType }): void {
    this.battleType = battleType;
  }

  override addEvents(): void {
    const { list, btn_use, bg_bottom } = this.ui;
    for (const { cost } of this.dishes) {
      const code = cost.entites.get(0)?.code ?? 0;
      BagModule.Ins.addItemListen(code, this.uppdateData, this);
      this.undo(() => BagModule.Ins.removeItemListen(code, this.uppdateData, this));
    }
    this.listen(list.node, ListEvent.ListItemTouched, this.choose);
    this.onPress(btn_use, this.onUse);
    this.onPress(bg_bottom, () => openScreen("HangupTorchDetailView", { ...activeDish(this.battleType), battleType: this.battleType }));
    const loop = loopOf(this.battleType)!;
    this.listen(loop, loop.eventTypes.TurretInfoUpdate, this.uppdateData);
    this.uppdateData();
  }

  getItem(index: number) {
    return this.ui.list.content.node.children[index];
  }

  getSelectItemCode(): number {
    return this.dishes[this.chosenIndex]?.id ?? 0;
  }

  uppdateData(): void {
    this.updateDownCount();
    this.showList();
  }

  useTurret(code: number): void {
    loopOf(this.battleType)?.useTurret(code);
  }

  private get dishes(): HangUpTurretLO[] {
    return idleTables(this.battleType).Turret.rows;
  }

  private showList(): void {
    const { code } = activeDish(this.battleType);
    this.ui.list.dataProvider = this.dishes.map(({ id, cost }, i): HangupTorchItemData => {
      const item = cost.entites.get(0);
      const info = item && EntityDataLoader.Ins.getDataLoaderByTypeCode(item.type, item.code);
      return { id, info, isChoose: i === this.chosenIndex, isUsing: id === code };
    });
    this.updateDescPart();
  }

  private updateDescPart(): void {
    const { btn_use, lb_dish, lb_effects, lb_values } = this.ui;
    const dish = this.dishes[this.chosenIndex];
    const effects = dishEffects(dish);
    btn_use.node.active = !!dish;
    btn_use.string = this.dishCount > 0 ? i18n("投 喂") : i18n("获 取");
    // Each tap feeds a dish, as fast as the player taps. After the last one, the button leads to more.
    btn_use.awaitsReplies = this.dishCount < 2;
    lb_dish.string = dishName(dish);
    lb_effects.string = effects.map(({ caption }) => caption).join("\n");
    lb_values.string = effects.map(({ value }) => value).join("\n");
  }

  private updateDownCount(): void {
    const { bg_bottom, lb_cur_name, lb_leftTime } = this.ui;
    const { code, endDt } = activeDish(this.battleType);
    bg_bottom.node.active = code > 0;
    lb_cur_name.string = dishName(idleTables(this.battleType).Turret.get(code));
    if (code) lb_leftTime.setLeftTime(endDt - TimerManager.Ins.getServerTime(), this.uppdateData, this);
  }

  /** How many of the chosen dish the player has. */
  private get dishCount(): number {
    return this.chosenItem?.hasNum ?? 0;
  }

  private get chosenItem() {
    return (this.ui.list.dataProvider[this.chosenIndex] as HangupTorchItemData | undefined)?.info;
  }

  private choose(index: number): void {
    this.chosenIndex = index;
    this.showList();
  }

  private onUse(): void {
    if (this.dishCount > 0) this.useTurret(this.getSelectItemCode());
    else this.chosenItem?.showGetWay();
  }
}
