import { expect, test } from "vitest";
import { UIMgr } from "@/core/manager/UIMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { TooltipMgr } from "@/core/tooltip/TooltipMgr";
import { Stage } from "@/engine/Stage";
import { Node } from "@/engine/Node";
import { GameLabel } from "@/extension/game/GameLabel";
import { UIEventType, UILayerType } from "@/extension/view/ViewEnums";
import { SplashScreenView } from "@/module/login/SplashScreenView";
import { PopMsgSubView } from "@/module/popMessage/PopMsgSubView";
import { PopMsgView } from "@/module/popMessage/PopMsgView";
import { TooltipView } from "@/module/tooltip/TooltipView";
import { onScreen, until } from "../support/client";
import { at, step, tap } from "../support/scene";
import { startViews } from "../support/views";

const lines = (): readonly Node[] => UIMgr.Ins.getView(PopMsgView)!.ui.lines.node.children;
const textOf = (line: Node): string => line.find("lb_text")!.getComponent(GameLabel)!.string;

test("notices of one frame, told before their view stands, show together in their order and leave their lines for later ones", async () => {
  PopMgr.Ins.init(PopMsgView, startViews());
  for (const text of ["one", "", "two", "three", "two"]) PopMgr.Ins.show(text);
  await onScreen(PopMsgView);
  const shown = [...lines()];
  expect(shown.map(textOf)).toEqual(["one", "two", "three"]);
  const gaps = shown.slice(1).map((line, i) => shown[i]!.y - line.y - line.find("scaleRoot")!.height);
  expect(gaps).toEqual([PopMsgView.Distance, PopMsgView.Distance]);
  step(PopMsgSubView.ScaleStayTime + 1);
  expect(lines()).toEqual([]);
  PopMgr.Ins.addRewardMsg({ name: "bone", icon: "ext_ui/bone", num: 5 });
  expect(lines().map((line) => [shown.includes(line), textOf(line)])).toEqual([[true, "bone x5"]]);
  UIMgr.Ins.closeAllViewAndPanel();
  expect(UIMgr.Ins.isOpen(PopMsgView)).toBe(true);
});

test("what is told during the splash shows once it is over", async () => {
  PopMgr.Ins.init(PopMsgView, startViews());
  UIMgr.Ins.open(SplashScreenView, UILayerType.Post);
  await onScreen(SplashScreenView);
  PopMgr.Ins.show("welcome");
  expect(UIMgr.Ins.isOpen(PopMsgView)).toBe(false);
  UIMgr.Ins.close(SplashScreenView);
  await onScreen(PopMsgView);
  expect(lines().map(textOf)).toEqual(["welcome"]);
});

test("one view shows every tip, beside its target and within the screen, until the next touch", async () => {
  const opened: unknown[] = [];
  TooltipMgr.Ins.show({ text: "too early" });
  const views = startViews();
  views.addListener(UIEventType.Open, (_event, [name]) => opened.push(name));
  TooltipMgr.Ins.init(TooltipView, views);
  const target = new Node();
  Stage.Ins.scene!.addChild(target);
  const bubbleAt = (x: number, y: number): { x: number; y: number; width: number; height: number } => {
    target.setPosition(x, y);
    target.setSize(60, 60);
    TooltipMgr.Ins.show({ text: "狗狗最爱的点心，吃了会长经验。", target });
    step(0.5);
    return views.getView(TooltipView)!.ui.bubble.worldRect;
  };
  TooltipMgr.Ins.show({ text: "first" });
  await until(() => views.isOpenAndShowed(TooltipView));
  const { width, height } = Stage.Ins.size;
  const low = bubbleAt(-340, -600);
  expect(low.x).toBeGreaterThan(-width / 2);
  expect(low.y).toBeGreaterThan(-570);
  const high = bubbleAt(340, 600);
  expect(high.x + high.width).toBeLessThan(width / 2);
  expect(high.y + high.height).toBeLessThan(Math.min(570, height / 2));
  tap(at(target));
  expect(views.isOpenAndShowed(TooltipView)).toBe(false);
  expect(opened).toEqual(["TooltipView"]);
});
