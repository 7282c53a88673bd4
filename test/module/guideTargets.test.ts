import { expect, test, vi } from "vitest";
import { GuideStepLO } from "@/config/guide";
import { TimerManager } from "@/core/manager/TimerManager";
import { UIMgr } from "@/core/manager/UIMgr";
import { ScrollView } from "@/engine/components/ScrollView";
import { Node } from "@/engine/Node";
import { Stage } from "@/engine/Stage";
import { UILayerType } from "@/extension/view/ViewEnums";
import { openAtHome, PopUp } from "@/module/common/homecoming";
import { ModuleOpenView } from "@/module/common/ModuleOpenView";
import { CommonEntranceComponent } from "@/module/entrance/CommonEntranceComponent";
import { GuideModule } from "@/module/guide/GuideModule";
import { HangUpModule } from "@/module/hangup/HangUpModule";
import { HeroModule } from "@/module/hero/HeroModule";
import { HeroMainViewItem } from "@/module/hero/items/HeroMainViewItem";
import { TestProxy } from "@/proxy/proxy/TestProxy";
import { until } from "../support/client";
import { startGame, waitAndTap } from "../support/game";
import { openScreen } from "../support/screens";

startGame("demo");

/** The screens of targets that don't name theirs. */
const SCREENS: Record<string, string> = {
  trainerCard: "HeroMainView", trainerButton: "HeroMainView", heroCard: "HeroMainView",
  starButton: "HeroQuickTrainView", card: "CommonEntranceView", crystal: "CrystalTurntableMainView",
  emojiElement: "HangupTorchEmojiListView", enhanceButton: "HeroEquipMainView",
};
/** They point at what the demo player needn't have just now. */
const CHANGING = ["levelButton()", "starHero()", "doneTask()"];

test("whatever the tutorial points at is on the screen that it names", async () => {
  const missing: string[] = [];
  for (const { id, target } of GuideStepLO.rows) {
    const [, name = "", view = ""] = /^(\w+)\((\w*)/.exec(target)!;
    const screen = SCREENS[name] ?? view;
    if (CHANGING.includes(target)) continue;
    if (!UIMgr.Ins.isOpen(screen)) await openScreen(screen, until);
    const isThere = (): boolean => GuideModule.Ins.runOperation(target) instanceof Node;
    await until(isThere).catch(() => missing.push(`${id}: ${target}`));
    if (!["HangUpView", "MainView"].includes(screen)) UIMgr.Ins.close(screen, true);
  }
  expect(missing).toEqual([]);
});

test("whom the finger shows for a star can have one, whatever else others are marked for", async () => {
  await openScreen("HeroMainView", until);
  const shown = (): Node | undefined => GuideModule.Ins.runOperation("starHero()") as Node | undefined;
  await until(shown);
  expect(HeroModule.Ins.isHeroCanUpStar(shown()!.getComponent(HeroMainViewItem)!.data.heroInfo)).toBe(true);
});

test("the finger leads to no mode that rests today", () => {
  const canyon = (): unknown => GuideModule.Ins.runOperation("isPlayable(10910)");
  const now = TimerManager.Ins.getServerTime();
  const clock = vi.spyOn(TimerManager.Ins, "getServerTime");
  const week = Array.from({ length: 7 }, (_, day) => (clock.mockReturnValue(now + day * 86400), canyon()));
  clock.mockRestore();
  expect(week.filter((isOpen) => !isOpen)).toHaveLength(1);
});

test("the list of modes scrolls to the card that the tutorial is for, up or down, and then leaves the player alone", async () => {
  const list = (): ScrollView => UIMgr.Ins.getView("CommonEntranceView")!.root.getComponentInChildren(ScrollView)!;
  const modes = (): number[] => list().node.getComponentsInChildren(CommonEntranceComponent).map(({ data }) => data.moduleId);
  const isShown = (mode: number): boolean => {
    const { y, height } = (GuideModule.Ins.runOperation(`card(${mode})`) as Node).worldRect;
    const view = list().node.worldRect;
    return y >= view.y && y + height <= view.y + view.height;
  };
  for (const place of [-1, 0]) {
    await openScreen("CommonEntranceView", until);
    const mode = modes().at(place)!;
    await until(() => isShown(mode));
    // He looks at the other end, and is back there the next time.
    list().scrollToOffset({ y: place ? Infinity : 0 });
    UIMgr.Ins.close("CommonEntranceView", true);
  }
  await openScreen("CommonEntranceView", until);
  await until(() => isShown(modes()[0]!));
  list().scrollToBottom();
  for (let i = 0; i < 60; i++) Stage.Ins.step(1 / 30);
  expect(isShown(modes()[0]!)).toBe(false);
});

test("a mode that opens while its card is on the screen can be entered", async () => {
  const OPENS_AFTER = 19;
  const skipTo = (section: number): unknown => TestProxy.Ins.HangUpSkipLayerRequest({ section });
  skipTo(OPENS_AFTER);
  await until(() => HangUpModule.Ins.sectionId === OPENS_AFTER);
  await openScreen("CommonEntranceView", until);
  skipTo(OPENS_AFTER + 1);
  await until(() => HangUpModule.Ins.sectionId > OPENS_AFTER);
  await waitAndTap("远古遗迹");
  await until(() => UIMgr.Ins.isOpenAndShowed("DailyFortressMainView"));
});

test("no tip lies over a list that is unfolded", async () => {
  const front = (): unknown => GuideModule.Ins.runOperation("front()");
  await until(() => front() === "HangUpView");
  await waitAndTap("更多");
  await until(() => front() === "");
  await waitAndTap("更多");
  await until(() => front() === "HangUpView");
  await waitAndTap("btn_left_bottom");
  await until(() => front() === "LEFT");
  // Nor does one overtake what is to be announced once the list has folded.
  openAtHome("ModuleOpenView", () => UIMgr.Ins.open("ModuleOpenView", UILayerType.View, ModuleOpenView.demo), PopUp.Deed);
  expect([front(), UIMgr.Ins.isOpen("ModuleOpenView")]).toEqual(["", false]);
  await waitAndTap("btn_left_bottom");
  await until(() => front() === "ModuleOpenView");
  UIMgr.Ins.close("ModuleOpenView", true);
  await until(() => front() === "HangUpView");
});
