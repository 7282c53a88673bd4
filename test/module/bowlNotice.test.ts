import { expect, test } from "vitest";
import { TimerManager } from "@/core/manager/TimerManager";
import { UIMgr } from "@/core/manager/UIMgr";
import { BowlNotice } from "@/module/hangup/offline/BowlNotice";
import type { HangupOfflineRewardView } from "@/module/hangup/offline/HangupOfflineRewardView";
import { HangUpModule } from "@/module/hangup/HangUpModule";
import { notifications } from "@/platform/notifications";
import { until } from "../support/client";
import { answered, startGame } from "../support/game";
import { step } from "../support/scene";
import { openScreen } from "../support/screens";

const game = startGame("demo", () => HangUpModule.Ins.hangupInfo);

test("who wants it is told once the bowl is full; who forbids it stays without", async () => {
  const told: string[] = [];
  let isAllowed = false;
  notifications.use({ requestPermission: async () => isAllowed, show: (title) => void told.push(title) });
  const now = TimerManager.Ins.getServerTime();
  const fill = (seconds: number): void =>
    HangUpModule.Ins.updateHangupInfo({ ...HangUpModule.Ins.hangupInfo, hangUpLGDt: now, hangUpLimit: seconds });
  await BowlNotice.Ins.setOn(true);
  expect([BowlNotice.Ins.isOn, game.notices]).toEqual([false, ["请先允许浏览器发送通知"]]);
  isAllowed = true;
  await BowlNotice.Ins.setOn(true);
  fill(3600);
  // Somebody has emptied it meanwhile: only the later moment counts.
  fill(7200);
  TimerManager.Ins.shift(3600);
  await new Promise((done) => setTimeout(done, 20));
  expect(told).toEqual([]);
  TimerManager.Ins.shift(3600);
  await until(() => told.length);
  expect(told).toEqual(["狗盆满啦！"]);
});

test("what the bowl holds grows before the player's eyes", async () => {
  Object.assign(game.demo.records.HangUpSystem!, { collectedDt: game.server.world.now - 600 });
  await openScreen("HangupOfflineRewardView", until);
  await answered();
  const { ScrollView_reward } = UIMgr.Ins.getView<HangupOfflineRewardView>("HangupOfflineRewardView")!.ui;
  const held = (): number => ScrollView_reward.dataProvider[0].num;
  const before = held();
  await game.passTime(60);
  step(6);
  await answered();
  expect(held()).toBeGreaterThan(before);
});
