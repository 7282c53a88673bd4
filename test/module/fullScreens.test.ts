import { expect, test } from "vitest";
import { BaseView } from "@/core/view/BaseView";
import { Stage } from "@/engine/Stage";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { UIEventType, UILayerType } from "@/extension/view/ViewEnums";
import { LayerFullScreenComponent } from "@/module/main/LayerFullScreenComponent";
import { until } from "../support/client";
import { at, step } from "../support/scene";
import { startViews } from "../support/views";

@RefClass
class YardView extends BaseView {
  override skinName = "test/screen";
}

@RefClass
class PoolView extends YardView {}

@RefClass
class HomeView extends YardView {
  override close(): void {}
}

test("full-screen views slide past each other, and close out of sight but for those that stay", async () => {
  const views = startViews({ screen: { size: [720, 1280] } });
  const arrived: string[] = [];
  views.addListener(UIEventType.TweenPlayDone, (_, [name]) => arrived.push(name));
  views.getLayer(UILayerType.FullScreen).addComponent(LayerFullScreenComponent);
  const go = async (view: typeof YardView): Promise<void> => {
    views.open(view, UILayerType.FullScreen);
    await until(() => views.isOpenAndShowed(view));
    step(0.4);
  };
  const inSight = (): string[] =>
    [HomeView, YardView, PoolView]
      .filter((view) => views.isOpen(view) && Math.abs(at(views.getView(view)!.root).x) < 1)
      .map((view) => view.name);

  await go(HomeView);
  await go(YardView);
  expect([inSight(), views.isOpen(HomeView)]).toEqual([["YardView"], true]);
  await go(PoolView);
  expect([inSight(), views.isOpen(YardView)]).toEqual([["PoolView"], false]);
  await go(HomeView);
  expect([inSight(), views.isOpen(PoolView)]).toEqual([["HomeView"], false]);
  await go(YardView);
  views.close(YardView);
  step();
  expect(inSight()).toEqual(["HomeView"]);
  Stage.Ins.resize(900, 1280);
  step();
  expect(inSight()).toEqual(["HomeView"]);
  expect(arrived).toEqual(["HomeView", "YardView", "PoolView", "HomeView", "YardView"]);
  // The player is back home before the pool has loaded.
  views.open(PoolView, UILayerType.FullScreen);
  views.open(HomeView, UILayerType.FullScreen);
  await until(() => !views.isOpen(PoolView));
  step(0.4);
  expect(inSight()).toEqual(["HomeView"]);
  // One that still loads as another comes in isn't put away.
  views.open(YardView, UILayerType.FullScreen);
  await until(() => views.isOpenAndShowed(YardView));
  views.open(PoolView, UILayerType.FullScreen);
  step(0.4);
  await until(() => views.isOpenAndShowed(PoolView));
});
