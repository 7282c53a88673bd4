import { expect, test } from "vitest";
import { ADV_FUNTION_NAME } from "@/core/constant/ClientEnum";
import { UIMgr } from "@/core/manager/UIMgr";
import { SDKMgr, SDKMgrEvents } from "@/core/utils/SDKMgr";
import { UILayerType } from "@/extension/view/ViewEnums";
import { HangUpModule } from "@/module/hangup/HangUpModule";
import { touchGoldModule } from "@/module/touchGold/touchModule";
import { TouchGoldView } from "@/module/touchGold/touchGoldView";
import { WalletModule } from "@/module/wallet/WalletModule";
import { TestProxy } from "@/proxy/proxy/TestProxy";
import { onScreen, until } from "../support/client";
import { answered, holdAnswers, startGame, trigger } from "../support/game";

startGame("demo", () => touchGoldModule.Ins.info);

const [DIAMOND, GOLD] = [1, 2];
const held = (code: number): number => WalletModule.Ins.getCurrency(code);

test("the first touch of the day is free, the others cost more and more until none is left", async () => {
  UIMgr.Ins.open(TouchGoldView, UILayerType.View);
  await onScreen(TouchGoldView);
  const { btn_touch, btn_many, lb_left } = (UIMgr.Ins.getView(TouchGoldView) as TouchGoldView).ui;
  const start = held(DIAMOND);
  const paid: number[] = [];
  for (const button of [btn_touch, btn_touch, btn_many]) {
    const [gold, left] = [held(GOLD), lb_left.string];
    const price = button.cost?.num ?? 0;
    trigger(button);
    await until(() => held(GOLD) > gold && (lb_left.string !== left || !price));
    expect(start - held(DIAMOND)).toBe(paid.reduce((sum, one) => sum + one, price));
    paid.push(price);
  }
  expect(paid).toEqual([0, 20, 340]);
  expect([touchGoldModule.Ins.remainingFreeUses, touchGoldModule.Ins.info!.hBuyTimes]).toEqual([0, 6]);
});

test("a second button waits for the first one's answer: its price has risen by then", async () => {
  UIMgr.Ins.open(TouchGoldView, UILayerType.View);
  await onScreen(TouchGoldView);
  const { btn_touch, btn_many } = (UIMgr.Ins.getView(TouchGoldView) as TouchGoldView).ui;
  const start = held(DIAMOND);
  const letThrough = holdAnswers();
  trigger(btn_touch);
  trigger(btn_many);
  letThrough();
  await answered();
  expect([held(DIAMOND), touchGoldModule.Ins.remainingFreeUses]).toEqual([start, 0]);
});

test("what a touch gives rises with a stage passed behind the screen, and with a new VIP level", async () => {
  UIMgr.Ins.open(TouchGoldView, UILayerType.View);
  await onScreen(TouchGoldView);
  const { lb_gold } = (UIMgr.Ins.getView(TouchGoldView) as TouchGoldView).ui;
  const before = lb_gold.string;
  const { challengeInfo } = HangUpModule.Ins;
  HangUpModule.Ins.updateChallengeInfo({ ...challengeInfo!, record: challengeInfo!.record! + 10 });
  const farther = lb_gold.string;
  expect(farther).not.toBe(before);
  TestProxy.Ins.SetVipLevelRequest({ level: 9 });
  await until(() => lb_gold.string !== farther);
});

test("an ad of the gold hand pays with its screen closed, another one doesn't", async () => {
  const watched = (): number => touchGoldModule.Ins.info!.watchedAdNum ?? 0;
  const finish = (ad_position: string): void => SDKMgr.Ins.dispatchEvent(SDKMgrEvents.AdWatchDone, { ad_position });
  finish(ADV_FUNTION_NAME.HangupReward);
  await until(() => HangUpModule.Ins.hangupInfo?.hangUpADTimes);
  expect(watched()).toBe(0);
  finish(ADV_FUNTION_NAME.TouchGoldReward);
  await until(watched);
});
