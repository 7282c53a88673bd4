import { expect, test, vi } from "vitest";
import { UIMgr } from "@/core/manager/UIMgr";
import { GameLabel } from "@/extension/game/GameLabel";
import { ActivityModule } from "@/module/activity/ActivityModule";
import type { ActEntranceView } from "@/module/activity/ActEntranceView";
import { HangUpModule, HangUpModuleEventType } from "@/module/hangup/HangUpModule";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { onScreen, until } from "../../support/client";
import { startGame, waitAndTap } from "../../support/game";

const FESTIVAL = 12;
const isShown = (): boolean => UIMgr.Ins.isOpenAndShowed("ActPLTView");

const game = startGame("demo", () => ActivityModule.Ins.getData(Act.FestivalExchangeShop));

test("a festival shows its poster, which leads to its window; others follow however one is closed", async () => {
  const { Ins } = ActivityModule;
  Ins.posters.add({ entrance: FESTIVAL, effect: "ui_pailian_sea", jumpCode: Act.DailyCommonTask2 });
  await until(isShown);
  const poster = UIMgr.Ins.getView("ActPLTView")!;
  // Its texts ride on an animation, which comes later.
  await until(() => poster.root.getComponentsInChildren(GameLabel).some(({ string }) => string === "缤纷乐园 限时狂欢"));
  for (const jumpCode of [Act.DailySignIn, Act.DailyCommonTask2]) {
    Ins.posters.add({ activityCode: jumpCode, effect: "ui_pailiantu_05_di_en", jumpCode });
  }
  UIMgr.Ins.close("ActPLTView");
  await until(() => !UIMgr.Ins.isOpen("ActPLTView"));
  await until(isShown);
  await waitAndTap("btn_go");
  await onScreen("ActEntranceView");
  expect(UIMgr.Ins.getView<ActEntranceView>("ActEntranceView")!.curActCode).toBe(Act.DailySignIn);
  expect(Ins.posters.isEmpty).toBe(true);
});

test("a poster doesn't come over what the player has opened meanwhile", async () => {
  const { Ins } = ActivityModule;
  Ins.posters.add({ entrance: FESTIVAL, effect: "ui_pailian_sea", jumpCode: Act.DailyCommonTask2 });
  Ins.openViewByCode(Act.DailySignIn);
  await onScreen("ActEntranceView");
  await until(() => UIMgr.Ins.willOpen("ActPLTView"));
  let frames = 0;
  await until(() => isShown() || ++frames > 150);
  expect(isShown()).toBe(false);
  UIMgr.Ins.close("ActEntranceView", true);
  await until(isShown);
  UIMgr.Ins.close("ActPLTView", true);
});

test("a new day shows one poster at most, though the hub draws its buttons before the new data have come", async () => {
  const { Ins } = ActivityModule;
  const add = vi.spyOn(Ins.posters, "add").mockReturnValue();
  // Tests begin without what opens by itself.
  delete (Ins["offers"] as { consider?: unknown }).consider;
  game.server.world.skipTime();
  await until(() => Ins.onNewDayGettingData);
  HangUpModule.Ins.dispatchEvent(HangUpModuleEventType.updateActBtn);
  await until(() => !Ins.onNewDayGettingData);
  expect(add.mock.calls.length).toBeLessThan(2);
});
