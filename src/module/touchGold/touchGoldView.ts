import { HangUpLO } from "@/config/hangup";
import { VipLO } from "@/config/player";
import { EffectPool } from "@/component/effects/EffectPool";
import { AdvButtonComponent, type Advertisement } from "@/component/ui/AdvButtonComponent";
import { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import { ADV_FUNTION_NAME, BTN_COLOR } from "@/core/constant/ClientEnum";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { NumberFormatUtils } from "@/core/utils/NumberFormatUtils";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { BasePanel } from "@/core/view/BasePanel";
import { Node } from "@/engine/Node";
import { ease } from "@/engine/ease";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import type { EventArgs } from "@/extension/eventListener/Listener";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { EPropertyType_Property_Enum as Currency } from "@/proxy/proto/PropertyProto";
import { TouchGoldHandProxy } from "@/proxy/proxy/TouchGoldHandProxy";
import { GOLD_HAND, goldOfUse, priceOfUses } from "@/rules/goldHand";
import { buyUnlessPending } from "../common/once";
import { HangUpModule, HangUpModuleEventType } from "../hangup/HangUpModule";
import { PlayerModule } from "../player/PlayerModule";
import { PlayerModuleEventType } from "../player/PlayerModuleEventType";
import { touchGoldEventType } from "./touchGoldEventType";
import { touchGoldModule } from "./touchModule";

/** Uses that the second button takes at once. */
const MANY = 5;
const PAW_PRESS = 46;
const GAIN_RISE = 60;

const LEAPING_COINS = { count: 9, height: 190, side: 250 };

const vip = (): VipLO | null | undefined => VipLO.get(PlayerModule.Ins.playerVip?.vipLevel ?? 0);

/** A golden paw that gives gold wherever it touches. */
@RefClass
export class TouchGoldView extends bind(BasePanel, {
  paw: Node,
  coins: EffectPool,
  lb_gain: GameLabel,
  lb_gold: GameLabel,
  lb_left: GameLabel,
  btn_touch: ColorCostBtnComponent,
  btn_many: ColorCostBtnComponent,
  adv: AdvButtonComponent,
}) {
  override skinName = "touchGold/prefabs/touchGoldView";
  private pawY = 0;
  private gainY = 0;

  /** Remaining free uses, and uses that can still be bought. */
  private get remainingUses(): { free: number; toBuy: number } {
    const limit = vip()?.touchGoldBuyTimes ?? 0;
    const boughtTimes = touchGoldModule.Ins.info?.hBuyTimes ?? 0;
    return { free: touchGoldModule.Ins.remainingFreeUses, toBuy: Math.max(limit - boughtTimes, 0) };
  }

  private get ad(): Advertisement {
    const { watchedAdNum = 0, watchAdTime = 0 } = touchGoldModule.Ins.info ?? {};
    const { ads: limit, pause } = GOLD_HAND;
    const place = ADV_FUNTION_NAME.TouchGoldReward;
    return { place, remaining: limit - watchedAdNum, limit, nextDt: watchAdTime + pause, tip: i18n("看视频，免费点金一次") };
  }

  override addEvents(): void {
    const { paw, lb_gain, btn_touch, btn_many } = this.ui;
    this.pawY = paw.y;
    this.gainY = lb_gain.node.y;
    lb_gain.node.opacity = 0;
    this.listen(touchGoldModule.Ins, touchGoldEventType.updateInfo, this._updateTouchGoldView);
    this.listen(touchGoldModule.Ins, touchGoldEventType.touchGold, this._touchGoldCallBack);
    // Both raise the gold, and the player may pay for missing diamonds while the panel is open.
    this.listen(HangUpModule.Ins, HangUpModuleEventType.ChallengeInfoUpdate, this._updateTouchGoldView);
    this.listen(PlayerModule.Ins, PlayerModuleEventType.VipExpUpdate, this._updateTouchGoldView);
    this.onPress(btn_touch, () => this.touch(1));
    this.onPress(btn_many, () => this.touch(MANY));
  }

  override updateView(): void {
    this._updateTouchGoldView();
  }

  _updateTouchGoldView(): void {
    const { lb_gold, lb_left, btn_touch, btn_many, adv } = this.ui;
    const { free, toBuy } = this.remainingUses;
    const gold = goldOfUse(HangUpLO.get(HangUpModule.Ins.challengeInfo?.record ?? 0), vip());
    lb_gold.string = NumberFormatUtils.formatNumStyle1(gold, "x");
    lb_left.string = i18n`今日还可购买${toBuy}次`;
    btn_touch.color = free ? BTN_COLOR.GREEN : BTN_COLOR.YELLOW;
    btn_touch.string = free ? i18n("免费点金") : i18n("点金");
    this.showPrice(btn_touch, 1);
    btn_many.string = i18n`点金${MANY}次`;
    this.showPrice(btn_many, MANY);
    btn_many.node.active = free + toBuy >= MANY;
    adv.node.active = SDKMgr.Ins.hasAds;
    if (adv.node.active) adv.data = this.ad;
  }

  private showPrice(button: ColorCostBtnComponent, times: number): void {
    const paidTimes = Math.max(times - this.remainingUses.free, 0);
    const num = priceOfUses(touchGoldModule.Ins.info?.hBuyTimes ?? 0, paidTimes);
    button.cost = num ? { type: Entity.EEntityTypeMoney, code: Currency.EPropertyTypeDiamond, num } : null;
  }

  private touch(times: number): void {
    const { free, toBuy } = this.remainingUses;
    if (free + toBuy >= times) buyUnlessPending("gold", () => TouchGoldHandProxy.Ins.TouchGoldRequest({ times }));
    else PopMgr.Ins.addMidMsg(i18n("今日次数已用完"));
  }

  /** Plays the paw's touch, and shows the gained gold. */
  _touchGoldCallBack(_event: number, [{ clientReward, showList }]: EventArgs): void {
    this._updateTouchGoldView();
    const { paw, lb_gain } = this.ui;
    const [gold] = clientReward?.money ?? [];
    const luckyFactors = (JSON.parse(showList || "[]") as number[]).filter((factor) => factor > 1);
    lb_gain.string = [NumberFormatUtils.formatNumStyle1(gold?.num, "+"), ...luckyFactors.map((factor) => i18n`${factor}倍！`)].join(" ");
    stopTweens(paw);
    stopTweens(lb_gain.node);
    paw.y = this.pawY;
    lb_gain.node.y = this.gainY;
    lb_gain.node.opacity = 0;
    tween(paw).to(0.1, { y: this.pawY - PAW_PRESS }, { ease: ease.outCubic }).to(0.25, { y: this.pawY }, { ease: ease.outBack }).start();
    this.scatter();
    tween(lb_gain.node)
      .delay(0.1)
      .to(0.15, { opacity: 255 })
      .to(0.8, { y: this.gainY + GAIN_RISE }, { ease: ease.outCubic })
      .to(0.3, { opacity: 0 })
      .start();
  }

  private scatter(): void {
    const { coins } = this.ui;
    for (let i = 0; i < LEAPING_COINS.count; i++) {
      const side = (i / (LEAPING_COINS.count - 1)) * 2 - 1;
      const coin = coins.lend({ x: side * 90, y: 0 });
      const top = { x: side * LEAPING_COINS.side * 0.6, y: LEAPING_COINS.height * (1 + Math.random()) };
      coin.opacity = 0;
      tween(coin)
        .delay(0.1 + Math.random() * 0.1)
        .set({ opacity: 255 })
        .bezier(0.7, [top, { x: side * LEAPING_COINS.side, y: -30 }])
        .to(0.2, { opacity: 0 })
        .call(() => coins.giveBack(coin))
        .start();
    }
  }
}
