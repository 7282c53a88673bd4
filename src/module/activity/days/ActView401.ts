import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { UIMgr } from "@/core/manager/UIMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { UIUtils } from "@/core/utils/UIUtils";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { Outcome } from "@/extension/socket/SentRequest";
import { bind } from "@/extension/view/ResBase";
import { UIEventType } from "@/extension/view/ViewEnums";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { UnlockType_Common_Enum as UnlockType } from "@/proxy/proto/CommonProto";
import { isClaimable, type Row } from "@/rules/activity";
import { hundredDays, requiredStage } from "@/rules/activity/hundredDays";
import { REWARD_STATUS as Status } from "@/rules/rewardStatus";
import { EntityActionType } from "../../common/entites/EntityActionType";
import { activity } from "../ActivityConfig";
import { ActivityModule } from "../ActivityModule";
import { ActivityBaseView } from "../base/ActivityBaseView";
import { DayItem } from "./DayItem";

/** A day of the long ladder. */
@RefClass
export class ActView401Component extends DayItem {
  override onEnable(): void {
    super.onEnable();
    this.onPress(this, () => this.ui.vo.loader?.showDetails(EntityActionType.Detial, this.node.worldRect));
  }

  protected override backgroundOf(status: Status): string {
    return `activity/new_ui/401/ui/qckh_img_tbkuang${status === Status.UNAVAILABLE ? "" : 1}`;
  }

  override setData(row: Row): void {
    super.setData(row);
    UIUtils.setBlack(this.ui.lb_day.node, row.status === Status.RECEIVED, 0.35);
  }
}

/** Kept until the player leaves the game. */
interface Visit {
  /** The player has claimed a day. Even if it was the last one, the page stays open. */
  isOpted: boolean;
}

@RefClass
export class ActView401 extends bind(ActivityBaseView<typeof hundredDays>, {
  list: ScrollerListComponent, lb_total: GameLabel, lb_progress: GameLabel, lock: Node, lb_lock: GameLabel, btn_get: CommonButtonComponent,
}) {
  private hasClaimed = false;

  override addEvents(): void {
    super.addEvents();
    this.onPress(this.ui.btn_get, () => this.get());
    this.listen(UIMgr.Ins, UIEventType.Open, (_event, [name]) => {
      if (this.hasClaimed && name === "CommonRewardView") UIMgr.Ins.close("ActEntranceView");
    });
    this.undo(() => {
      this.hasClaimed = false;
    });
  }

  private get context() {
    return ActivityModule.Ins.contextOf(this.code, hundredDays)!;
  }

  override draw(): void {
    const { list, lb_total, lb_progress, lock, lb_lock, btn_get } = this.ui;
    const { rows, context } = this;
    const sumOf = (days: typeof rows): number =>
      days.reduce((sum, { rewards }) => sum + (GeneralConfig.entityOf(rewards?.[0])?.num ?? 0), 0);
    const claimedDays = rows.filter(({ status }) => status === Status.RECEIVED);
    lb_total.string = String(sumOf(rows));
    lb_progress.string = `${sumOf(claimedDays)}/${sumOf(rows)}`;
    const isOpen = context.meets(UnlockType.HangUpSection, requiredStage(context));
    const isDue = rows.some(isClaimable);
    lock.active = !isOpen;
    lb_lock.string = i18n`${requiredStage(context)}关`;
    btn_get.color = isDue ? BTN_COLOR.GREEN : BTN_COLOR.GRAY;
    btn_get.string = isDue || !isOpen ? i18n("领 取") : i18n("今日已领取");
    list.replaceAll(rows, rows.findIndex(({ status }) => status !== Status.RECEIVED));
  }

  private get(): void {
    const { context } = this;
    const stage = requiredStage(context);
    if (!context.meets(UnlockType.HangUpSection, stage)) return PopMgr.Ins.show(i18n`通关${stage}关后，可领取`);
    if (!this.rows.some(isClaimable)) return PopMgr.Ins.show(i18n("没有可领取奖励"));
    this.hasClaimed = true;
    ActivityModule.Ins.setRuntimeData(this.code, { isOpted: true } satisfies Visit);
    this.operate({})?.whenEnded((outcome) => {
      if (outcome === Outcome.Refused) this.hasClaimed = false;
    });
  }
}

activity(hundredDays)([Act.HundredDaysLogin], {
  view: ActView401,
  isOpen: ({ code, rows }) =>
    rows.some(({ status }) => status !== Status.RECEIVED) || !!(ActivityModule.Ins.getRuntimeData(code) as Visit | undefined)?.isOpted,
  /** Lights once the server has counted a day. Before that, the page already offers the first one. */
  noticeFunc: ({ data: { days }, rows }) => days > 0 && rows.some(isClaimable),
});
