import { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import { ListItemRenderComponent } from "@/component/ui/list/ListItemRenderComponent";
import { ListView } from "@/component/ui/list/ListView";
import { UnequalProgressBar } from "@/component/ui/UnequalProgressBar";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { ZoneUtils } from "@/core/utils/ZoneUtils";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { MathUtils } from "@/extension/utils/MathUtils";
import { bind } from "@/extension/view/ResBase";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { hasClaimable } from "@/rules/activity";
import { FULL_PRICE, groupBuy, ratioOf } from "@/rules/activity/groupBuy";
import { REWARD_STATUS as Status } from "@/rules/rewardStatus";
import { ActCommonListView } from "../ActCommonListView";
import { activity } from "../ActivityConfig";
import { ActivityModule } from "../ActivityModule";
import { showRowButton } from "../rowButton";

interface StepLabel {
  buyers: number;
  text: string;
  isReached: boolean;
  width: number;
}

/** The label at the end of a step of the bar. */
@RefClass
export class ActView342PlayerPbDiscountComponent extends bind(ListItemRenderComponent<StepLabel>, {
  lb_discount: GameLabel, lb_buyers: GameLabel,
}) {
  override setData(step: StepLabel): void {
    super.setData(step);
    const { lb_discount, lb_buyers } = this.ui;
    this.node.width = step.width;
    lb_discount.string = step.text;
    lb_buyers.string = step.buyers > 0 ? i18n`${step.buyers}人` : "";
    lb_discount.node.color = step.isReached ? 0x7ff88e : 0xe69aff;
  }
}

/** A gift that gets cheaper with more buyers. The list shows the rewards that they all get. */
@RefClass
export class ActView342 extends bind(ActCommonListView<typeof groupBuy>, {
  gifts: ListView, discount: Node, lb_ratio: GameLabel, lb_limit: GameLabel, heads: ListView, lb_buying: GameLabel,
  bar: UnequalProgressBar, steps: ListView, btn_buy: ColorCostBtnComponent,
}) {
  override skinName = "activity/prefabs/views/ActView342";

  override addEvents(): void {
    super.addEvents();
    this.onPress(this.ui.btn_buy, () => {
      const [gift] = this.rows;
      if (gift!.status === Status.HASBUY) PopMgr.Ins.show(i18n("已购买"));
      else this.tap(gift);
    });
    // Others may have bought since.
    ActivityModule.Ins.requestData(this.code);
  }

  override draw(): void {
    super.draw();
    this._updateGroupGift();
  }

  _updateGroupGift(): void {
    const { gifts, discount, lb_ratio, lb_limit, heads, lb_buying, bar, steps, btn_buy } = this.ui;
    const { rewards, limit, steps: prices } = this.config.group;
    const { buyCount, baseInfos } = this.data;
    const ratio = ratioOf(prices, buyCount);
    discount.active = ratio < FULL_PRICE;
    lb_ratio.string = this.discountText(ratio);
    lb_limit.string = i18n`玩家仅限购${MathUtils.formatNumToCharacter(limit)}次`;
    gifts.dataProvider = GeneralConfig.convertRewardList(rewards);
    heads.node.active = baseInfos.length > 0;
    heads.dataProvider = baseInfos.slice(0, 3).map((baseInfo) => ({ baseInfo }));
    lb_buying.string = baseInfos.length ? i18n`等${buyCount}人正在拼团` : i18n("各位玩家正在拼团中...");
    bar.sections = prices.map(({ buyers }) => buyers).filter((buyers) => buyers > 0);
    bar.init(buyCount, Math.max(...bar.sections));
    steps.dataProvider = prices.map((price): StepLabel => ({
      buyers: price.buyers, text: this.discountText(price.ratio), isReached: price.buyers <= buyCount,
      width: price.buyers > 0 ? bar.node.width / bar.sections.length : 0,
    }));
    const [gift] = this.rows;
    showRowButton(btn_buy, gift!, { [Status.CANBUY]: i18n("购 买"), [Status.HASBUY]: i18n("已购买") });
    btn_buy.cost = gift!.costs;
  }

  private discountText(ratio: number): string {
    return ZoneUtils.Ins.getDiscount(Math.ceil((100 * ratio) / FULL_PRICE));
  }
}

activity(groupBuy)([Act.GroupBuying], { view: ActView342, noticeFunc: hasClaimable });
