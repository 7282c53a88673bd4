import { commonProgressBar } from "@/component/ui/commonProgressBar";
import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ListItemRenderComponent } from "@/component/ui/list/ListItemRenderComponent";
import { ListView } from "@/component/ui/list/ListView";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { TimerManager } from "@/core/manager/TimerManager";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { QualifyingProxy } from "@/proxy/proxy/QualifyingProxy";
import { BaseItem } from "@/component/ui/item/BaseItem";
import type { IEntityData } from "../common/entites/BaseEntityDataLoader";
import { QualifyingModule, QualifyingModuleEventType } from "./QualifyingModule";
import { QualifyingUtils } from "./QualifyingUtils";

@RefClass
export class QualifyingHangUpDetailViewItem extends bind(ListItemRenderComponent<IEntityData>, { item: BaseItem }) {
  override setData(entity: IEntityData): void {
    super.setData(entity);
    this.ui.item.setData(entity);
  }
}

/** Shows the idle income of the player's level, and pays it out. */
@RefClass
export class QualifyingHangUpDetailView extends bind(BasePanel, {
  lb_time: GameLabel,
  bar: commonProgressBar,
  lb_rate: GameLabel,
  list: ListView,
  lb_none: GameLabel,
  btn_get: CommonButtonComponent,
}) {
  override skinName = "qualifying/prefabs/qualifyingHangUpDetailView";

  override addEvents(): void {
    this.listen(QualifyingModule.Ins, QualifyingModuleEventType.InfoUpdate, this.draw);
    this.onPress(this.ui.btn_get, () => {
      if (this.rewards.length) QualifyingProxy.Ins.ReceiveHangUpRewardsRequest();
      else PopMgr.Ins.show(i18n("还没有收益，请稍后再来"));
    });
    this.every(1, () => this.draw());
  }

  override updateView(): void {
    this.draw();
  }

  private get income(): ReturnType<typeof QualifyingUtils.idleIncome> {
    const { level, info } = QualifyingModule.Ins;
    return QualifyingUtils.idleIncome(level, info?.lHangUpTargetedDt);
  }

  /** Only whole payouts can be taken. */
  private get rewards(): IEntityData[] {
    const { hangUpRewards, hangUpCd = 0 } = QualifyingUtils.getLevelCfg(QualifyingModule.Ins.level) ?? {};
    const payouts = hangUpCd ? Math.floor(this.income.time / hangUpCd) : 0;
    return payouts ? Array.from(hangUpRewards!.entites, ({ type, code, num }) => ({ type, code, num: num * payouts })) : [];
  }

  private draw(): void {
    const { lb_time, bar, lb_rate, list, lb_none, btn_get } = this.ui;
    const { time, maxTime, perHour } = this.income;
    const { rewards } = this;
    lb_time.string = TimerManager.Ins.getFormatBySecond1(Math.floor(time));
    bar.init(time, maxTime);
    lb_rate.string = i18n`${perHour}/小时`;
    if (rewards[0]?.num !== (list.dataProvider[0] as IEntityData | undefined)?.num) list.dataProvider = rewards;
    lb_none.node.active = !rewards.length;
    btn_get.color = rewards.length ? BTN_COLOR.GREEN : BTN_COLOR.GRAY;
  }
}
