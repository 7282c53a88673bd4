import { Countdown } from "@/component/ui/TimerComponent";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { UIMgr } from "@/core/manager/UIMgr";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { afterGame, isGameRunning } from "@/core/view/running";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { bind } from "@/extension/view/ResBase";
import { UILayerType } from "@/extension/view/ViewEnums";
import { isAffordable } from "@/rules/activity/exchange";
import { type MoleGiftRow, moles, type MolesData } from "@/rules/activity/moles";
import { isLive, type TimedRow } from "@/rules/activity/timedOffers";
import { secondsToCalm } from "../../common/homecoming";
import { openScreen } from "../../common/openScreen";
import type { Entry } from "../ActivityConfig";
import { ActivityModule } from "../ActivityModule";
import { TimedOffer } from "../timed/TimedOffer";

/** Seconds until a window that opened by itself closes. */
const AUTO_CLOSE_SECONDS = 10;

/** Packs for sale that moles have dropped. */
@RefClass
export class Act362GiftView extends bind(TimedOffer, { lb_close: GameLabel }) {
  override skinName = "activity/prefabs/views/362/Act362GiftView";
  protected override readonly timeStyle = Countdown.Hours;
  /** Seconds until the window closes by itself; 0 if it doesn't. */
  private secondsToClose = 0;

  override initRunData(data?: { activityCode?: number; giftCode?: number; autoClose?: number }): void {
    super.initRunData(data);
    this.secondsToClose = data?.autoClose ?? 0;
    this.showCountdown();
  }

  override addEvents(): void {
    super.addEvents();
    if (!this.offers.length) PopMgr.Ins.show(i18n("没有礼包内容"));
    if (!this.secondsToClose) return;
    this.every(1, () => {
      this.secondsToClose--;
      if (this.secondsToClose) this.showCountdown();
      else this.close();
    });
  }

  /** In the order in which they came. */
  override get offers(): TimedRow[] {
    const ids = giftIdsOf(this.data);
    return super.offers.sort((a, b) => ids.indexOf(a.id) - ids.indexOf(b.id));
  }

  protected override nameOf(row: TimedRow): string {
    return super.nameOf(row) || i18n("礼包");
  }

  protected override iconOf({ icon }: MoleGiftRow): string | undefined {
    return icon && ResPathUtils.getShuzhiPath(icon);
  }

  private showCountdown(): void {
    this.ui.lb_close.node.active = this.secondsToClose > 0;
    this.ui.lb_close.string = i18n`${this.secondsToClose}s后自动关闭`;
  }
}

@RefClass
export class Act1362GiftView extends Act362GiftView {}

@RefClass
export class Act2362GiftView extends Act362GiftView {}

export const openGifts = (code: number, data?: object): void =>
  openScreen(`Act${code}GiftView` as "Act362GiftView", { activityCode: code, ...data });

/** Opens the window with a new pack as soon as no touch, other window or running game is in the way. Does nothing if it's open already. */
function openWhenFree(code: number, giftCode: number): void {
  if (!ActivityModule.Ins.isOpen(code) || UIMgr.Ins.isOpen(`Act${code}GiftView`)) return;
  const topViews = [UILayerType.Tooltip, UILayerType.View].map((layer) => UIMgr.Ins.getTopView(layer));
  const viewInTheWay = topViews.find((view) => view && view.name !== "ActEntranceView");
  const tryAgain = (): void => openWhenFree(code, giftCode);
  const waitSeconds = secondsToCalm();
  if (viewInTheWay) UIMgr.Ins.whenClosed(viewInTheWay.name, tryAgain);
  else if (isGameRunning() && !ActivityModule.Ins.isViewHasOpen(code)) afterGame(tryAgain);
  else if (waitSeconds) TimeMgr.Ins.callLater(waitSeconds, tryAgain);
  else openGifts(code, { giftCode, autoClose: AUTO_CLOSE_SECONDS });
}

const giftIdsOf = (data: MolesData | undefined): number[] => data?.giftMap.map(([id]) => id) ?? [];

export const giftEntry: Entry<typeof moles> = {
  noticeFunc: (context) => context.rows.some(isLive) || isAffordable(context),
  bar: ({ config }) => config.t_const.cost,
  litBy: (code) => ActivityModule.Ins.configOf(code, moles)?.t_const.ext_code,
  onDataUpdate({ code, data }, previousData) {
    if (!previousData) return;
    const knownIds = giftIdsOf(previousData);
    const newId = giftIdsOf(data).find((id) => !knownIds.includes(id));
    if (newId) openWhenFree(code, newId);
  },
};
