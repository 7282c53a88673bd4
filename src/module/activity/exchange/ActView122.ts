import { CustomShadowEffect } from "@/component/effects/CustomShadowEffect";
import { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import { ListItemRenderComponent } from "@/component/ui/list/ListItemRenderComponent";
import { ListView } from "@/component/ui/list/ListView";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { UIUtils } from "@/core/utils/UIUtils";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { exchange, isAffordable } from "@/rules/activity/exchange";
import { isOwned } from "@/rules/activity/gifts";
import { REWARD_STATUS as Status } from "@/rules/rewardStatus";
import { EntityDataLoader } from "../../common/entites/EntityDataLoader";
import { openScreen } from "../../common/openScreen";
import { HeroArtifactEventType, HeroArtifactModule } from "../../heroArtifact/HeroArtifactModule";
import { ToyDetailView } from "../../heroArtifact/ToyDetailView";
import { NoticeType } from "../../notice/NoticeType";
import { ActCommonListView } from "../ActCommonListView";
import type { ActivityDataItem } from "../ActivityDataComponent";
import { activity } from "../ActivityConfig";
import { ActivityModule } from "../ActivityModule";
import { paymentItems } from "./paymentItems";
import { showPrice, showRowButton } from "../rowButton";

const UNLIMITED = 9999;

/** Goods of an exchange shop: a single thing, or a pack with a title. */
@RefClass
export class ActView122Item extends bind(ListItemRenderComponent<ActivityDataItem>, {
  items: ListView, discount_tip_gp: Node, discount_tip_lb: GameLabel, lb_name: GameLabel, lb_limit: GameLabel,
  btn_buy: ColorCostBtnComponent,
}) {
  /** Names single things by their title, too. */
  showsTitle = false;

  override onEnable(): void {
    super.onEnable();
    this.onPress(this.ui.btn_buy, this.onBuy);
    this.listen(HeroArtifactModule.Ins, HeroArtifactEventType.BuyToyInActView122, (_event, [id]) => {
      if (id === this.data.id) this.data.btnFunc?.(this.data);
    });
  }

  override setData(goods: ActivityDataItem): void {
    super.setData(goods);
    const { items, lb_name, lb_limit, btn_buy, discount_tip_gp, discount_tip_lb } = this.ui;
    const { rewards = [], title, status, costs = [], key = 0, max = 0, isSpecial = false, specialDiscount = "", btnLabel } = goods;
    items.dataProvider = GeneralConfig.convertRewardList(rewards);
    UIUtils.showName(lb_name, EntityDataLoader.Ins.getDataLoader(GeneralConfig.entityOf(rewards[0])!));
    if (title && (rewards.length > 1 || this.showsTitle)) lb_name.string = i18n(ActivityModule.Ins.getLang(title));
    const count = goods.progressPrefix === undefined ? i18n`限购:${key}/${max}` : `${goods.progressPrefix}${key}/${max}`;
    lb_limit.string = max < UNLIMITED ? count : "";
    discount_tip_gp.active = isSpecial;
    discount_tip_lb.string = specialDiscount;
    showRowButton(btn_buy, goods, { [status]: btnLabel });
    showPrice(btn_buy, costs);
    const { isOwnedSkin } = this;
    UIUtils.setGrey(this.node, isOwnedSkin);
    lb_name.getComponent(CustomShadowEffect)!.enabled = !isOwnedSkin;
  }

  /** Whether it's a skin that the player already has; anything else can be bought again. */
  private get isOwnedSkin(): boolean {
    const { rewards: [goods] = [], activityCode = 0 } = this.data;
    const context = ActivityModule.Ins.contextOf(activityCode);
    return goods?.[0] === Number(Entity.EEntityTypeItem) && !!context && isOwned(context, goods);
  }

  /** For a toy, opens its details first. */
  private onBuy(): void {
    const { rewards = [], id, costs = [], status } = this.data;
    const [type, toyCode] = rewards[0] ?? [];
    const canBuy = status === Status.CANBUY;
    if (canBuy && this.isOwnedSkin) PopMgr.Ins.show(i18n("已获得"));
    else if (canBuy && type === Number(Entity.EEntityTypeHeroArtifact)) {
      openScreen(ToyDetailView, { toyCode, isNotShowBaptize: true, sale: { id, costs } });
    } else this.data.btnFunc?.(this.data);
  }
}

/** An exchange shop with its goods side by side. */
@RefClass
export class ActView122 extends ActCommonListView<typeof exchange> {
  override skinName = "activity/prefabs/views/ActView122";
}

activity(exchange)([29], { view: ActView122, bar: paymentItems, noticeFunc: isAffordable });
activity(exchange)([122, 4122], { view: ActView122, bar: paymentItems, parentDots: [NoticeType.ACT_122_REDPOINT] });
activity(exchange)([1122, 5122], { view: ActView122, bar: paymentItems, parentDots: [NoticeType.ACT_1122_REDPOINT] });
