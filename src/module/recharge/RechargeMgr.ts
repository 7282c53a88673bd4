import { AgentConfig } from "@/core/agent/AgentConfig";
import { HostType } from "@/core/agent/AgentEventType";
import { AgentMgr } from "@/core/agent/AgentMgr";
import { askHost } from "@/core/agent/askHost";
import { sessionQuery } from "@/core/agent/sessionQuery";
import { PerformType } from "@/core/constant/ClientEnum";
import { TimerManager } from "@/core/manager/TimerManager";
import { UIMgr } from "@/core/manager/UIMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { isSafePage } from "@/core/utils/openPage";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { ZoneUtils } from "@/core/utils/ZoneUtils";
import { GameHttp, httpSession } from "@/core/http/GameHttp";
import { readJson } from "@/extension/basecore/Json";
import { retryPause } from "@/extension/basecore/retryPause";
import { ins } from "@/extension/basecore/state";
import { HttpMgr, httpParams } from "@/extension/http/HttpMgr";
import { i18n } from "@/extension/language/i18n";
import { BaseLog } from "@/extension/log/BaseLog";
import type { SentRequest } from "@/extension/socket/SentRequest";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { BagProxy } from "@/proxy/proxy/BagProxy";
import { askFirst, CommonTipsDialog } from "../common/CommonTipsDialog";
import { openScreen } from "../common/openScreen";
import { PlayerModule } from "../player/PlayerModule";
import { deliveredSinceNow, payWithHeld } from "./heldPayment";
import { type ModulePayExt, type PurchaseVO, type RechargeGoods, RechargeModule } from "./RechargeMoudle";

/** Some platforms never tell how a payment has ended, so the next one needn't wait longer than `payment`. */
const SECONDS = { nextOrder: 2, listAgain: 5, payment: 300 };
const LIST_FAILURES_TO_REPORT = 3;

/** Loads and sells the goods for money. */
export class RechargeMgr extends BaseLog {
  static get Ins(): RechargeMgr {
    return ins(RechargeMgr);
  }

  private _lastGetOrderTime = 0;
  /** When the current purchase began, in server seconds. */
  private purchaseDt = 0;
  /** Whether its goods have come: the message that says so may have been lost with the connection. */
  private isDelivered = (): boolean => false;
  private listRequests = 0;
  /** Whether a list is on its way, or will be asked for after a pause. */
  private isListDue = false;
  /** How often the list has been asked for again because it lacked goods. */
  private missingTries = 0;

  /** Repeats the request until the list comes: without it nothing has a price. */
  getGoodList(failures = 0): void {
    const request = ++this.listRequests;
    this.isListDue = true;
    const server = String(AgentMgr.Ins.selectServer?.s_id ?? "");
    const playerId = PlayerModule.Ins.playerId || "";
    askHost(HostType.Recharge, { action: "pay_goods_list", area: server, server_id: server, playerId }, (text) => {
      // An older list may not know the last purchase.
      if (request !== this.listRequests) return;
      const goods = readJson(text);
      if (!Array.isArray(goods)) {
        // A single lost answer harms nobody.
        if (failures === LIST_FAILURES_TO_REPORT) this.logError("no list of goods:", failureIn(text));
        else this.logWarning("pay_goods_list: not a list");
        if (AgentConfig.Ins.getHost(HostType.Recharge)) this.getGoodListLater(retryPause(failures + 1, SECONDS.listAgain), failures + 1);
        return;
      }
      this.isListDue = false;
      if (goods.length) RechargeModule.Ins.goodList = goods as RechargeGoods[];
      else this.getMissingGoods();
    });
  }

  /** To be called for goods that the list lacks: it may have come incomplete. The pauses grow without limit, as some are never listed. */
  getMissingGoods(): void {
    if (!this.isListDue) this.getGoodListLater(retryPause(++this.missingTries, SECONDS.listAgain, Infinity));
  }

  private getGoodListLater(seconds: number, failures?: number): void {
    const { listRequests } = this;
    this.isListDue = true;
    TimeMgr.Ins.callLater(seconds, () => {
      if (listRequests === this.listRequests) this.getGoodList(failures);
    });
  }

  /**
   * Sells goods of the list, for money or for items that the player holds. The server delivers them after the payment. For goods of
   * activities, `type` and `code` say what is sold.
   */
  purchase(
    goods: RechargeGoods, type = 0, code = "", ext = "", modulePayExt: ModulePayExt = {}, purchaseCB?: () => void, getOrderCB?: () => void,
  ): void {
    if (modulePayExt.activityType && !modulePayExt.productName) {
      this.logWarning(`活动充值未提供productName, code:${modulePayExt.activityType}`);
    }
    const onUsed = (): void => {
      this.getGoodList();
      purchaseCB?.();
    };
    const use = (item: { code: number; num: number }): SentRequest => {
      const request = BagProxy.Ins.UsePropRequest({ ...item, id: Number(goods.id), ext }, [onUsed]);
      request.keepsArgs = true;
      return request;
    };
    payWithHeld(goods, modulePayExt, use, () => this.purchaseReal(goods, type, code, ext, modulePayExt, purchaseCB, getOrderCB));
  }

  purchaseReal(
    goods: RechargeGoods, type: number, code: string, ext: string, modulePayExt: ModulePayExt,
    purchaseCB?: () => void, getOrderCB?: () => void,
  ): void {
    if (SDKMgr.Ins.getPerformConfig(PerformType.BlockRecharge, false)) return PopMgr.Ins.show(i18n("暂未开启"));
    const now = TimerManager.Ins.getServerTime();
    if (now - this._lastGetOrderTime < SECONDS.nextOrder) return PopMgr.Ins.show(i18n("支付中，请稍后再试"));
    this._lastGetOrderTime = now;
    if (RechargeModule.Ins.purchaseInfo && now - this.purchaseDt < SECONDS.payment && !this.isDelivered()) {
      return PopMgr.Ins.addMidMsg(i18n("有未完成的支付，请等待结果"));
    }
    this.purchaseDt = now;
    this.isDelivered = deliveredSinceNow(goods, modulePayExt);
    const { playerInfo } = PlayerModule.Ins;
    const { selectServer, account } = AgentMgr.Ins;
    RechargeModule.Ins.purchaseInfo = {
      count: 1,
      itemId: goods.id,
      itemSDKId: goods.product_id ?? "",
      itemName: goods.product_name ?? "",
      itemPrice: Number(goods.price),
      price_show: goods.price_show ?? goods.price,
      gold: goods.diamond ?? 0,
      goldEx: 0,
      price_currency_code: goods.price_currency_code ?? "",
      action: goods.action ?? "buy",
      orderID: "",
      isMonthCard: goods.isMonthCard ?? false,
      playerName: playerInfo?.name ?? "",
      playerId: playerInfo?.playerId ?? 0,
      serverId: String(selectServer?.s_id ?? ""),
      serverName: selectServer?.list_name ?? "",
      type,
      userID: account,
      code,
      modulePayExt,
      purchaseCB,
      getOrderCB,
    };
    this.getOrder(ext);
  }

  /** The account server knows the price. */
  getOrder(ext = ""): void {
    const purchase = RechargeModule.Ins.purchaseInfo;
    if (!purchase) return;
    const { itemId, itemSDKId, type, code, playerId, playerName, serverId, userID } = purchase;
    const order = { goodsId: itemId, product_id: itemSDKId, type, code, ext, playerId, playerName, server_id: serverId, userID };
    const params = { ...SDKMgr.Ins.getOrderExt, action: "pay_order", ...order };
    askHost(HostType.Recharge, params, (text) => this._getOrderCallback(purchase, text));
  }

  /** Ignored if the purchase has ended meanwhile. */
  _getOrderCallback(purchase: PurchaseVO, text: string): void {
    if (RechargeModule.Ins.purchaseInfo !== purchase) return;
    const reply = readJson(text);
    if (reply?.status !== "ok" || !reply.data?.order_id) {
      RechargeModule.Ins.purchaseInfo = undefined;
      this.logError(`no order for goods ${purchase.itemId}:`, failureIn(text));
      return PopMgr.Ins.addMidMsg(i18n("获取订单失败"));
    }
    const { order_id, order_time: orderDt, ext: sdkExt, prepare_id } = reply.data;
    Object.assign(purchase, { orderID: String(order_id), orderDt, sdkExt, prepare_id });
    purchase.getOrderCB?.();
    const region = SDKMgr.Ins.getPerformConfig(PerformType.RUW2, "");
    if (region) this.openPaymentPage(purchase, region);
    else this.buy();
  }

  /** Starts the payment on the platform. */
  buy(): void {
    const { purchaseInfo } = RechargeModule.Ins;
    if (!purchaseInfo) return;
    const priceText = ZoneUtils.Ins.getPriceText(purchaseInfo.price_show);
    SDKMgr.Ins.sdk.purchase(JSON.stringify({ method: purchaseInfo.action, ...purchaseInfo, priceText }));
  }

  /** Pays an order on platforms without real payments. The server knows the price, and delivers each order once. */
  testBuy(): void {
    const { purchaseInfo } = RechargeModule.Ins;
    const { osCode, platform } = httpSession();
    const url = AgentConfig.Ins.getHost(HostType.Recharge);
    if (!purchaseInfo || !url) return;
    const { orderID, itemId, serverId, itemPrice, code } = purchaseInfo;
    const order = { action: "test_pay", order_id: orderID, product_id: itemId, playerID: PlayerModule.Ins.playerId || "" };
    const params = httpParams({ ...order, server_id: serverId, money: itemPrice, os_code: osCode, platform, code });
    params.add("sign", GameHttp.calSign(params));
    HttpMgr.Ins.get(url, (_error, text) => this._testBuyCallBack(text), params);
  }

  _testBuyCallBack(text: string): void {
    if (readJson(text)?.status === "ok") return;
    this.logError("an order isn't paid:", failureIn(text));
    PopMgr.Ins.show(i18n("请求失败，请重试"));
  }

  openRechargeView(): void {
    openScreen("RechargeView", { index: 0 });
  }

  openVipView(): void {
    openScreen("VipPrivilegeView");
  }

  /** Nothing follows a claimed gift. */
  _getVipLevelGiftCallback(): void {}

  /** Opens a payment page in some regions, if the publisher has one for the player. The page doesn't report the result. */
  private openPaymentPage(purchase: PurchaseVO, area_lang: string): void {
    const { wqgid, loginExtData } = AgentMgr.Ins;
    const timestamp = loginExtData?.timestamp ?? "";
    askHost(HostType.GameCenter, { action: "Drubo_cutPaymentApi", client_id: wqgid, area_lang, timestamp }, (text) => {
      if (RechargeModule.Ins.purchaseInfo !== purchase) return;
      const { code, content } = readJson(text) ?? {};
      const page = code === 0 && content?.cut_payment_status ? String(content.payment_url ?? "") : "";
      const address = content?.is_inner_pay ? innerPage(page) : page;
      if (!isSafePage(address)) {
        // With code 0, the player has none. Its whole address may contain a token.
        if (code !== 0 || content?.cut_payment_status) this.logError(`no payment page, code ${code}, host ${hostOf(page)}`);
        return this.buy();
      }
      RechargeModule.Ins.purchaseInfo = undefined;
      const open = (): boolean => SDKMgr.Ins.sdk.openURL(address, "sdk");
      if (open()) return;
      const price = ZoneUtils.Ins.getPriceText(purchase.price_show);
      const question = { commonTips: i18n`您当前准备花费${price}进行购买`, btnStyle: { confirm: CommonTipsDialog.BTN_STYLE.GOTO } };
      const askToOpen = (): void => askFirst(question, open);
      // It would take the place of another question, just as the player answers that.
      if (UIMgr.Ins.isOpen(CommonTipsDialog)) UIMgr.Ins.whenClosed("CommonTipsDialog", askToOpen);
      else askToOpen();
    });
  }
}

/** Leaves out the rest of the answer: it may contain tokens, or an id that makes each report a new one. */
function failureIn(text: string): string {
  const { status, msg } = readJson(text) ?? {};
  return [status, msg].filter(Boolean).join(" ") || (text ? "unknown format" : "no answer");
}

function hostOf(address: string): string {
  try {
    return new URL(address).host;
  } catch {
    return "";
  }
}

/** The page's address. The player's token only goes to the game's own hosts. */
function innerPage(page: string): string {
  const host = hostOf(page);
  if (!host || ![...AgentConfig.Ins.allHost.values()].some((address) => hostOf(address) === host)) return "";
  return `${page}?currency_code=USD&oauth_token=${sessionQuery()}&did=${AgentMgr.Ins.loginExtData?.did ?? ""}`;
}
