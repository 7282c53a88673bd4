import { expect, test, vi } from "vitest";
import { UIMgr } from "@/core/manager/UIMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { FishingModule } from "@/module/fishing/FishingModule";
import type { FishingMainView } from "@/module/fishing/view/FishingMainView";
import { FishingProxy } from "@/proxy/proxy/FishingProxy";
import { TestProxy } from "@/proxy/proxy/TestProxy";
import { own } from "../../server/fishing/fisher";
import { until } from "../support/client";
import { startGame } from "../support/game";
import { openScreen } from "../support/screens";

const [PLAIN, LEGEND] = [101, 106];
/** A bait that nobody holds. */
const UNHELD = 37000099;
const game = startGame("demo", () => FishingModule.Ins.fishingInfo && FishingModule.Ins.fishList.length);

const fishing = () => FishingModule.Ins;
const caught = (code: number): number => fishing().fishList.getArray().filter((fish) => fish.code === code).length;

/** What bites next is sure; the server is through with the last cast. */
async function cast(code = PLAIN): Promise<void> {
  game.server.world.skip(20);
  TestProxy.Ins.FishingDebugFishingRequest({ code });
  await until(() => own(game.demo).next === code);
  fishing().startFishing();
  await until(() => fishing().fishingRes);
}

test("a caught fish shows once it is out of the water, and is there once though a list has brought it before", async () => {
  const [before, { power }] = [caught(LEGEND), fishing()];
  await cast(LEGEND);
  expect([fishing().power, caught(LEGEND), fishing().currentfish?.code]).toEqual([power - 1, before, undefined]);
  FishingProxy.Ins.GetFishListRequest();
  await until(() => caught(LEGEND) > before);
  await until(() => !fishing().waitingFishing);
  expect([caught(LEGEND), fishing().currentfish?.code]).toEqual([before + 1, LEGEND]);
});

test.each([
  ["体力不足", () => vi.spyOn(fishing(), "power", "get").mockReturnValue(0)],
  ["当前鱼饵不足", () => (fishing().bait = UNHELD)],
  ["鱼护已满，先卖掉一些鱼吧", () => vi.spyOn(fishing(), "boxSize", "get").mockReturnValue(0)],
])("without what a cast takes it isn't sent, and ends automatic fishing: %s", (notice, take) => {
  take();
  const told = vi.spyOn(PopMgr.Ins, "addMidMsg");
  const sent = vi.spyOn(FishingProxy.Ins, "FishingRequest");
  fishing().hostFishing = true;
  expect(told).toHaveBeenCalledWith(notice);
  expect([fishing().hostFishing, fishing().waitingFishing, sent.mock.calls.length]).toEqual([false, false, 0]);
});

test("an unanswered cast is sent again; a reset forgets it, and waits for the server's cast", async () => {
  await openScreen("FishingMainView", until);
  const sent = vi.spyOn(FishingProxy.Ins, "FishingRequest").mockImplementation(() => ({}) as never);
  fishing().startFishing();
  await until(() => sent.mock.calls.length === 2);
  fishing().onUpdateData();
  expect(fishing().waitingFishing).toBe(false);
  own(game.demo).castDt = game.server.world.now + 3;
  fishing().askData();
  await until(() => fishing().waitingFishing);
  expect(sent).toHaveBeenCalledTimes(2);
  // Automatic fishing goes on by itself then.
  fishing().hostFishing = true;
  expect(sent).toHaveBeenCalledTimes(2);
  await until(() => sent.mock.calls.length === 3);
  expect(game.server.world.now).toBeGreaterThanOrEqual(own(game.demo).castDt);
});

test("a link cut while the float bobs costs no fish, and casts nothing", async () => {
  const before = caught(PLAIN);
  await cast(PLAIN);
  const sent = vi.spyOn(FishingProxy.Ins, "FishingRequest");
  for (const session of game.server.sessions) session.close();
  await until(() => caught(PLAIN) > before && !UIMgr.Ins.isOpen("NetRecontentView"));
  await until(() => !fishing().waitingFishing);
  expect([caught(PLAIN), sent.mock.calls.length]).toEqual([before + 1, 0]);
});

test("a result that comes early takes its bite along", async () => {
  await openScreen("FishingMainView", until);
  const { rod } = UIMgr.Ins.getView<FishingMainView>("FishingMainView")!.ui;
  await cast(PLAIN);
  FishingProxy.Ins.FishingRequest();
  await until(() => !fishing().fishingRes);
  const played = new Set<string>();
  const end = TimeMgr.Ins.timestamp + 8;
  await until(() => played.add(rod.action) && TimeMgr.Ins.timestamp > end);
  expect([...played]).toEqual(["shanggou1", "shanggou2"]);
});
