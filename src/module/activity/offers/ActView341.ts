import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ListView } from "@/component/ui/list/ListView";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { ZoneUtils } from "@/core/utils/ZoneUtils";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import type { ConfigOf } from "@/rules/activity";
import { dayOffers } from "@/rules/activity/dayOffers";
import { REWARD_STATUS as Status } from "@/rules/rewardStatus";
import { activity } from "../ActivityConfig";
import { ActivityBasePanel } from "../base/ActivityBasePanel";
import type { Day } from "../days/DayTab";
import { showRowButton } from "../rowButton";

const PLATE = "activity/new_ui/8/auto/mrqd_img_hdk";

/** The offer of each day. */
@RefClass
export class ActView341 extends bind(ActivityBasePanel<typeof dayOffers>, {
  days: ListView, lb_offer: GameLabel, rewards: ListView, _originPrice: GameLabel, _unlockTips: Node, _unopenTips: Node,
  btn_buy: CommonButtonComponent,
}) {
  private _curGiftDay = 1;

  override addEvents(): void {
    super.addEvents();
    this.onPick(this.ui.days, (_day, index) => this.showDay(index + 1));
    this.onPress(this.ui.btn_buy, () => {
      const row = this.rows[this._curGiftDay - 1]!;
      if (row.status === Status.CANBUY) this.buy(row);
      else PopMgr.Ins.show(this.ui.btn_buy.string);
    });
  }

  /** New data select the day that is on sale. */
  override draw(): void {
    const { rows } = this;
    const openIndex = rows.findIndex(({ status }) => status === Status.CANBUY);
    const lastBoughtIndex = rows.findLastIndex(({ status }) => status === Status.HASBUY);
    const newestIndex = Math.max(openIndex < 0 ? lastBoughtIndex : openIndex, 0);
    this.showDay(this.hasNewData ? newestIndex + 1 : this._curGiftDay);
  }

  private showDay(day: number): void {
    this._curGiftDay = day;
    this.ui.days.dataProvider = this.rows.map(({ status }, i): Day => ({
      text: i18n`第${i + 1}天`, background: PLATE + (i + 1 === day ? 1 : 2), isChosen: i + 1 === day,
      isDone: status === Status.HASBUY, isLocked: status !== Status.HASBUY && status !== Status.CANBUY,
    }));
    this._updateCurGiftDetail();
  }

  _getGiftCfgByDay(day: number): ConfigOf<typeof dayOffers>[number] {
    return this.config[day - 1]!;
  }

  _updateCurGiftDetail(): void {
    const { lb_offer, rewards, _originPrice, _unlockTips, _unopenTips, btn_buy } = this.ui;
    const offer = this._getGiftCfgByDay(this._curGiftDay);
    const row = this.rows[this._curGiftDay - 1]!;
    const { status } = row;
    const isOpen = status === Status.CANBUY;
    lb_offer.string = i18n`第${this._curGiftDay}日特惠`;
    rewards.dataProvider = GeneralConfig.convertRewardList(offer.rewards);
    _originPrice.string = i18n("原价：") + ZoneUtils.Ins.getPriceText(offer.price);
    _originPrice.node.active = isOpen;
    _unlockTips.active = status === Status.FADE_AVAILABLE;
    _unopenTips.active = status === Status.UNAVAILABLE;
    showRowButton(btn_buy, row, { [Status.UNAVAILABLE]: i18n("未开启") });
  }
}

activity(dayOffers)([Act.SmallGift], { view: ActView341 });
