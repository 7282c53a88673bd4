import { ShopWorkLO } from "@/config/shop";
import { adCountText, type Advertisement, watchAd } from "@/component/ui/AdvButtonComponent";
import { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import { TabBarComponent } from "@/component/ui/TabBarComponent";
import { TimerComponent } from "@/component/ui/TimerComponent";
import { ConfigMgr, type PublicBuyCost } from "@/core/config/ConfigMgr";
import { ADV_FUNTION_NAME, BTN_COLOR } from "@/core/constant/ClientEnum";
import { TimerManager } from "@/core/manager/TimerManager";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { TOGGLE, Toggle } from "@/engine/components/Toggle";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { bind } from "@/extension/view/ResBase";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { ShopType_Shop_Enum as Type, ShopWorkType_Shop_Enum as Work } from "@/proxy/proto/ShopProto";
import { CommonTipsAnswer, type CommonTipsData } from "../common/CommonTipsDialog";
import { openScreen } from "../common/openScreen";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";
import { autoPurchases } from "./autoPurchases";
import { ShopConfig, shopDay } from "./ShopConfig";
import { SHOP_TABS } from "./ShopMgr";
import { ShopModule, type SShopInfoVO } from "./ShopModule";
import { ShopView, type ShopViewData } from "./ShopView";

/** The market and its neighbours. Their goods change regularly, or at once for a price. */
@RefClass
export class ShopRefreshView extends bind(ShopView, {
  tabbar: TabBarComponent,
  gp_btn: Node,
  lb_refresh_left: GameLabel,
  lb_countTime: TimerComponent,
  btn_refresh: ColorCostBtnComponent,
  gp_autoBuy: Node,
  check_autoBuy: Toggle,
  btn_autoBuy: GameButton,
}) {
  static override readonly demo: ShopViewData = { shopType: Type.ShopTypeRefresh };
  override skinName = "shop/prefabs/shopRefreshView";
  override isOpaque = true;
  private autoBuyTimer = -1;
  /** Automatic purchase in progress. */
  private isBuying = false;

  override init(): void {
    this.initTabbar();
  }

  initTabbar(): void {
    const { tabbar } = this.ui;
    tabbar.data = SHOP_TABS.map((type, index) => ({ index, text: ShopWorkLO.get(type)?.shopName ?? "" }));
    tabbar.onItemSelectCallback = (index) => this.show(SHOP_TABS[index]!);
  }

  override addEvents(): void {
    super.addEvents();
    const { btn_refresh, check_autoBuy, btn_autoBuy } = this.ui;
    this.onPress(btn_refresh, this.refresh);
    this.listen(check_autoBuy.node, TOGGLE, () => ShopModule.Ins.setAutoBuySwitch(this.curShopType, check_autoBuy.isChecked));
    this.onPress(btn_autoBuy, () => openScreen("ShopAutoBuyPanel", { info: this.collect, shopType: this.curShopType }));
    this.undo(() => TimeMgr.Ins.remove(this.autoBuyTimer));
  }

  override updateView(data: ShopViewData): void {
    this.isBuying = false;
    this.ui.tabbar.setIndex(Math.max(SHOP_TABS.indexOf(data.shopType), 0), false);
    super.updateView(data);
  }

  protected override draw(): void {
    super.draw();
    const { record, isRefreshable, isMarket } = this;
    this.ui.gp_btn.active = isRefreshable;
    this.ui.gp_autoBuy.active = isMarket && this.isOpenAutoBuyFlag;
    if (record && isRefreshable) this.refreshBtnUpdate(record);
    if (!record || !isMarket) return;
    if (ShopModule.Ins.getShopCache(this.curShopType) !== shopDay()) {
      ShopModule.Ins.setShopCache(this.curShopType, shopDay());
      NoticeMgr.Ins.updateNotice(NoticeType.SHOP_ShopTypeRefresh);
    }
    this.ui.check_autoBuy.isChecked = record.autoBuyInfo.autoSwitch;
    TimeMgr.Ins.remove(this.autoBuyTimer);
    this.autoBuyTimer = TimeMgr.Ins.callFew(() => this.checkPassDay());
  }

  private get isMarket(): boolean {
    return this.curShopType === Type.ShopTypeRefresh;
  }

  private get isRefreshable(): boolean {
    return this.isMarket || ShopWorkLO.get(this.curShopType)?.workType === (Work.FreeAndBuyRefresh as number);
  }

  private get isOpenAutoBuyFlag(): boolean {
    return UnlockMgr.Ins.checkPass(Feature.ShopAutoBuy).allow;
  }

  // New goods

  private get moduleId(): Feature {
    return ShopConfig.ShopInfo[this.curShopType]?.moduleId ?? Feature.ShopMystical;
  }

  private get price(): PublicBuyCost | undefined {
    return ConfigMgr.publicBuyCostConfig(this.moduleId, this.record?.buyCount);
  }

  private refreshBtnUpdate({ count, refreshDt }: SShopInfoVO): void {
    const { btn_refresh, lb_refresh_left, lb_countTime } = this.ui;
    btn_refresh.cost = count ? null : this.price?.costs.triples;
    btn_refresh.color = count ? BTN_COLOR.GREEN : BTN_COLOR.YELLOW;
    btn_refresh.string = i18n(count > 0 ? "免费刷新" : "刷新");
    lb_refresh_left.string = i18n(count > 0 ? "免费刷新" : "刷新时间");
    // Without a time for the next goods there's nothing to ask for.
    const renew = refreshDt ? (): void => void ShopModule.Ins.getShopInfo(this.curShopType) : undefined;
    lb_countTime.setLeftTime(refreshDt - TimerManager.Ins.getServerTime(), renew);
  }

  private refresh(): void {
    if (this.record?.count) this.requestRefresh();
    else this.buyCount();
  }

  private requestRefresh(): void {
    ShopModule.Ins.buyRefreshCount(this.curShopType, () => PopMgr.Ins.show(i18n("刷新成功")));
  }

  /** Asks whether to renew the goods for the price, or for an ad. */
  buyCount(): void {
    const { price, record } = this;
    if (!price) {
      this.logWarning("no price in t_public_buy_cost", record?.buyCount, this.moduleId);
      return PopMgr.Ins.show(i18n("暂时无法兑换"));
    }
    const question: CommonTipsData = {
      cost: price.costs.triples,
      costTips: i18n("，刷新一次商店吗"),
      source: "heishishop",
      isDue: () => this.price?.num === price.num,
      noCancelBtn: !!this.adOffer,
      adConfig: this.adOffer,
      clickCB: ({ type }) => {
        if (type === CommonTipsAnswer.Ad) return this.watch();
        if (type !== CommonTipsAnswer.Confirm) return;
        if (price.costs.checkEnough()) this.requestRefresh();
        else PopMgr.Ins.show(i18n("刷新所需钻石不足"));
      },
    };
    openScreen("CommonTipsDialog", question);
  }

  private watch(): void {
    ShopModule.Ins.adShop = this.curShopType;
    watchAd(this.ad);
  }

  private get adOffer(): CommonTipsData["adConfig"] {
    const { ad } = this;
    if (!SDKMgr.Ins.hasAds || ad.remaining <= 0) return undefined;
    const { adCardTip: card } = SDKMgr.Ins;
    return { btn_lb: adCountText(ad), tip: ad.tip, endTime: ad.nextDt, adCardTip: card && `(${card})` };
  }

  private get ad(): Advertisement {
    const { adRefreshTimes = 0, adRefreshDt = 0 } = this.record ?? {};
    const place = ADV_FUNTION_NAME.ShopRefreshCount;
    const limit = ShopWorkLO.get(this.curShopType)?.maxADRefreshTimes ?? 0;
    const nextDt = adRefreshDt + ConfigMgr.getConstValue("ADRefreshShopCD");
    return { place, remaining: limit - adRefreshTimes, limit, nextDt, tip: i18n("免费刷新"), pauseFirst: true };
  }

  // Automatic purchases

  /** Buys the chosen goods, if that's still due for the shop's current ones. */
  checkPassDay(): void {
    const { autoSwitch, autoBuyIds = [], autoBuyDt } = this.record?.autoBuyInfo ?? {};
    if (!autoSwitch || autoBuyDt || this.isBuying || !this.isMarket || !this.isOpenAutoBuyFlag) return;
    this.isBuying = true;
    const purchases = autoPurchases(autoBuyIds, this.collect);
    ShopModule.Ins.BuyGoodsBatch(this.curShopType, purchases).whenEnded(() => {
      this.isBuying = false;
    });
  }
}
