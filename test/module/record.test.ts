import { expect, test, vi } from "vitest";
import { GameMgr } from "@/core/manager/GameMgr";
import { UIMgr } from "@/core/manager/UIMgr";
import { SDKMgr } from "@/core/utils/SDKMgr";
import type { SdkCallback, SdkRecord } from "@/platform/host";
import { CommonModule } from "@/module/common/CommonModule";
import { SceenRecordMgr, SceenRecordMgrEvents as Event } from "@/module/record/SceenRecordMgr";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { enableDeveloperOrders } from "../../server/developerOrders";
import { onScreen } from "../support/client";
import { startGame, triggerOn, waitAndTrigger } from "../support/game";

const game = startGame("demo", undefined, enableDeveloperOrders);

test("a recording runs from the hub's button to the offer to share it; a failed one can be tried again", async () => {
  const asked: string[] = [];
  let answer: SdkCallback = () => {};
  vi.spyOn(SDKMgr.Ins.sdk, "cmd").mockImplementation(({ type }: SdkRecord, done?: SdkCallback) => {
    asked.push(type as string);
    answer = done ?? answer;
  });
  const { Ins } = SceenRecordMgr;
  const states: number[] = [];
  const events = [Event.WaitStart, Event.Start, Event.WaitEnd, Event.End, Event.Error];
  for (const event of events) Ins.addListener(event, () => states.push(event));
  triggerOn("HangUpView", "btn_record");
  triggerOn("HangUpView", "btn_record");
  answer({ result: "fail" });
  expect(game.notices).toEqual(["录制失败"]);
  triggerOn("HangUpView", "btn_record");
  answer({ result: "success" });
  // The player goes on meanwhile.
  await onScreen("ScreenRecordView");
  CommonModule.Ins.jumpToMenu(Feature.Bag);
  await waitAndTrigger("ScreenRecordView", "btn_stop");
  answer({ result: "success" });
  await waitAndTrigger("ScreenRecordSharePanel", "btn_confirm");
  expect(asked).toEqual(["StartRecord", "StartRecord", "StopRecord", "ShareRecord"]);
  expect(states).toEqual([Event.WaitStart, Event.Error, Event.WaitStart, Event.Start, Event.WaitEnd, Event.End]);
  expect(UIMgr.Ins.isOpen("ScreenRecordView")).toBe(false);
  triggerOn("HangUpView", "btn_record");
  answer({ result: "success" });
  await onScreen("ScreenRecordView");
  // The platform ends it by itself.
  answer({ result: "cancel" });
  expect([Ins.state, game.notices.length, UIMgr.Ins.isOpen("ScreenRecordView")]).toEqual([Event.Error, 2, false]);
  triggerOn("HangUpView", "btn_record");
  answer({ result: "success" });
  GameMgr.Ins.restart();
  expect(asked.at(-1)).toBe("StopRecord");
});
