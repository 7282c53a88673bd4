import { ListView } from "@/component/ui/list/ListView";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { showOnce } from "@/extension/game/playOnce";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { type Bubble, Operation, Payment, type Wish, wishes } from "@/rules/activity/wishes";
import { canPay, EntityDataLoader } from "../../common/entites/EntityDataLoader";
import { isUnderWay, requestOnce } from "../../common/once";
import { openScreen } from "../../common/openScreen";
import { activity } from "../ActivityConfig";
import { ActivityModule } from "../ActivityModule";
import { ActivityBasePanel } from "../base/ActivityBasePanel";
import { ActivityBaseView } from "../base/ActivityBaseView";
import { paymentItems } from "../exchange/paymentItems";
import type { HeldReward } from "../HeldReward";
import { type ActViewLiveStreamComp, LiveStreamRecordBubbleMgr } from "./ActViewLiveStreamComp";

/** Key of the request for other offers. */
const WISH = "wish";
const SECONDS = { shine: 1.3, betweenWins: 5 };
/** By the wish's code. */
const ANIMATIONS = ["", "ui_daoju_1", "ui_daoju_2", "ui_daoju_4", "ui_daoju_3", "ui_daoju_5"];

/** Five bubbles with offers, and wishes that replace them. */
@RefClass
export class ActViewLiveStream extends bind(ActivityBaseView<typeof wishes>, {
  goods: ListView, kinds: ListView, lb_empty: Node, wish_spine: GameSpine, records: LiveStreamRecordBubbleMgr,
}) {
  override readonly skipsRewardPopUp = true;
  private shownWins = 0;

  override addEvents(): void {
    super.addEvents();
    const { goods, kinds, records } = this.ui;
    this.onPick(goods, (bubble: Bubble) => this.offer(bubble));
    this.onPick(kinds, (wish: Wish) => this.wish(wish));
    this.every(SECONDS.betweenWins, () => {
      const wins = this.data?.records ?? [];
      if (!wins.length) return;
      records.pass(wins[this.shownWins % wins.length]!);
      this.shownWins++;
    });
    this.undo(() => records.clear());
  }

  override draw(): void {
    const { goods, kinds, lb_empty, wish_spine, records } = this.ui;
    if (this.hasNewData) records.clear();
    const bubbles = this.rows.filter(({ offer }) => offer);
    wish_spine.node.active = false;
    goods.node.opacity = 255;
    goods.dataProvider = bubbles;
    lb_empty.active = !bubbles.some(({ remaining = 0 }) => remaining > 0);
    kinds.dataProvider = [...this.config.wishes];
  }

  private offer({ id, args, offer }: Bubble): void {
    const { id: offerId, costs: [cost], rewards: [reward], max } = offer!;
    const { refreshId } = this.data;
    const record = () => this.data.buyRecords.find(({ grid }) => grid === id);
    // A wish puts another offer in its place.
    const isThere = (): boolean => this.data.refreshId === refreshId && record()?.id === offerId;
    openScreen("ItemBuyView", {
      itemCfg: GeneralConfig.entityOf(reward)!, cost: GeneralConfig.entityOf(cost)!, maxBuyNum: max, buyOne: true, add10: true,
      get hasBuyNum() {
        return record()?.num ?? 0;
      },
      source: "10443_2", bottom_tips: "", isDue: () => ActivityModule.Ins.isOpen(this.code) && isThere(),
      buyCB: () => {
        // The wish under way replaces the offer.
        if (isUnderWay(WISH)) return;
        const request = this.operate(args!, (reward) => this.burst(id, reward));
        // While the last purchase is under way, another one is sent without a burst of its own.
        if (!request) ActivityModule.Ins.doCommonOperation({ code: this.code, jsonArgs: JSON.stringify(args) });
      },
    });
  }

  private burst(id: number, reward: HeldReward): void {
    const { goods } = this.ui;
    const index = goods.dataProvider.findIndex((bubble: Bubble) => bubble.id === id);
    const bubble = goods.getItemCompByIndex<ActViewLiveStreamComp>(index);
    if (bubble) this.undo(bubble.play(() => reward.show()));
    else reward.show();
  }

  private wish({ code: refreshId, cost, voucher }: Wish): void {
    const costType = EntityDataLoader.Ins.checkEnough([voucher]) ? Payment.Voucher : Payment.Cost;
    const price = costType === Payment.Voucher ? voucher : cost;
    if (!canPay([price])) return;
    this.askFirst({ cost: [price], cb: true, source: "10344", costTips: i18n(",进行祈愿吗") }, () => {
      requestOnce(WISH, () =>
        this.operate({ oper: Operation.Wish, refreshId, costType }, (reward) => this.fulfil(refreshId, reward)));
    });
  }

  private fulfil(code: number, reward: HeldReward): void {
    const { goods, lb_empty, wish_spine } = this.ui;
    goods.node.opacity = 0;
    lb_empty.active = false;
    this.undo(showOnce(wish_spine, ANIMATIONS[code] ?? "", () => {
      this.undo(showOnce(wish_spine, "ui_xy_jm"));
      this.after(SECONDS.shine, () => {
        PopMgr.Ins.show(i18n("祈愿成功"));
        reward.apply();
      });
    }));
  }
}

/** Announces the activity, once per run. */
@RefClass
export class ActViewLiveStreamPreview extends bind(ActivityBasePanel<typeof wishes>, { img_preview: GameButton, lb_time: GameLabel }) {
  static readonly demo = { activityCode: Act.LiveRefreshShop };

  override addEvents(): void {
    super.addEvents();
    this.onPress(this.ui.img_preview, () => {
      ActivityModule.Ins.openViewByCode(this.code);
      this.close();
    });
  }

  override draw(): void {
    this.decorateTimer(this.ui.lb_time);
  }
}

activity(wishes)([Act.LiveRefreshShop], {
  view: ActViewLiveStream,
  offer: ({ startDt }) => ({ once: startDt }),
  offerView: ActViewLiveStreamPreview,
  // Only vouchers count: players always have the diamonds that pay as well.
  noticeFunc: ({ rows, held }) => rows.some(({ isTry, costs = [] }) => isTry && costs.every(([type, code]) => held(type, code) > 0)),
  bar: paymentItems,
});
