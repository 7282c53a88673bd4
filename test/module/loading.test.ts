import { expect, test } from "vitest";
import { UIMgr } from "@/core/manager/UIMgr";
import { LoadingModule } from "@/module/loading/LoadingModule";
import "@/module/loading/LoadingView";
import { until } from "../support/client";
import { step } from "../support/scene";
import { startViews } from "../support/views";

test("the loading screen stands until all groups are done, also one without loads, and then tells each", async () => {
  startViews();
  const told: string[] = [];
  const ends: (() => void)[] = [];
  const load = (name: string, count: number): void =>
    LoadingModule.Ins.load({ requests: Array(count).fill((done: () => void) => ends.push(done)), complete: () => told.push(name) });
  load("maps", 1);
  await until(() => ends.length);
  load("heroes", 2);
  load("nothing", 0);
  ends[0]!();
  ends[1]!();
  step(1);
  expect([told, UIMgr.Ins.isOpen("LoadingView")]).toEqual([[], true]);
  ends[2]!();
  step(1);
  expect([told, UIMgr.Ins.isOpen("LoadingView")]).toEqual([["maps", "heroes", "nothing"], false]);
});
