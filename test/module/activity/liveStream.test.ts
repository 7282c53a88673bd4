import { expect, test } from "vitest";
import { LiveStreamLayout, LiveStreamScrollView, UIChangeBrotherEvnet } from "@/module/activity/wishes/LiveStreamLayout";
import { LiveStreamList } from "@/module/activity/wishes/LiveStreamList";
import { until } from "../../support/client";
import { startGame } from "../../support/game";
import { at, drag, tap } from "../../support/scene";
import { showSheet } from "../../support/sheets";

startGame("demo");

test("a list that loops shows its first entries after the last ones, with the same items; one with an end stops there", async () => {
  const sheet = await showSheet("carousels");
  const [loop, row] = sheet.getComponentsInChildren(LiveStreamLayout) as [LiveStreamLayout, LiveStreamLayout];
  const views = sheet.getComponentsInChildren(LiveStreamScrollView) as [LiveStreamScrollView, LiveStreamScrollView];
  const seen = new Map<object, number>();
  loop.refreshItemEvents = [(item, _entry, index) => void seen.set(item, index)];
  loop.initlized();
  const made = seen.size;
  const entries = (): (number | undefined)[] => loop.children.map((item) => seen.get(item));
  await until(() => loop.enabledInHierarchy);
  loop.scrollTo(10 * loop.period + 5);
  expect([made, seen.size, views[0].footerProgress, loop.spacingWidth]).toEqual([loop.maxItemTotal, made, 10, 24]);
  // A group more before those in view.
  expect(entries().slice(0, 9)).toEqual([6, 7, 8, 0, 1, 2, 3, 4, 5]);
  const newPredecessors: unknown[] = [];
  for (const item of loop.children) item.on(UIChangeBrotherEvnet, (predecessor: unknown) => newPredecessors.push(predecessor));
  const { footer } = loop;
  loop.scrollTo(loop.offset + loop.period / 3);
  // The first item has none any more, and the group that moved to the end follows the old footer.
  expect(newPredecessors.map((item) => item && item === footer)).toEqual([undefined, true]);
  views[0].clearProgress();
  expect([loop.offset, views[0].footerProgress, loop.getBrotherNode(loop.header!)]).toEqual([5 + loop.period / 3, 0, undefined]);
  row.scrollTo(Infinity);
  expect([row.round, views[1].getHowMuchOutOfBoundary({ x: -30, y: 0 }).x]).toEqual([0, -30]);
  sheet.destroy();
});

test("a carousel brings the tapped item to its middle, where it's largest", async () => {
  const sheet = await showSheet("carousels");
  const [list] = sheet.getComponentsInChildren(LiveStreamList) as [LiveStreamList];
  const isChosen = (index: number): boolean =>
    !list.scrollView.isScrolling() && list.selectedIndex === index && list.list.content.node.children[index]!.scale > 0.99;
  await until(() => isChosen(3));
  expect(list._isEqual(10.7, 11.2) && !list._isEqual(10, 11)).toBe(true);
  let tapped: unknown;
  list.addItemTapEvent((item) => (tapped = item));
  const item = list.list.content.node.children[5]!;
  tap(item);
  await until(() => isChosen(5));
  expect(tapped === item).toBe(true);
  // A finger leaves the list between two items.
  drag(at(list.node), 70, 0);
  await until(() => list.selectedIndex < 5 && isChosen(list.selectedIndex));
});
