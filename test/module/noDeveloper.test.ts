import { expect, test } from "vitest";
import { AgentMgr } from "@/core/agent/AgentMgr";
import { UIMgr } from "@/core/manager/UIMgr";
import { Outcome } from "@/extension/socket/SentRequest";
import { order } from "@/module/gm/orders";
import { TestProxy } from "@/proxy/proxy/TestProxy";
import { startGame } from "../support/game";

const game = startGame();

test("an ordinary player has no console, and the server takes no orders from them", async () => {
  const { world } = game.server;
  const { holdings } = Object.values(world.accounts[AgentMgr.Ins.account]!.players)[0]!;
  const before = JSON.stringify(holdings);
  const { now } = world;
  const asked = [
    order("AddRewards", { rewards: "[[3,30000101,7]]" }),
    order("serverCrossDay"),
    TestProxy.Ins.addItemRequest({ code: 30000101, num: 7 }),
  ];
  const outcomes = await Promise.all(asked.map((one) => new Promise((done) => one.whenEnded(done))));
  expect(outcomes).toEqual([Outcome.Refused, Outcome.Refused, Outcome.Refused]);
  expect([JSON.stringify(holdings), world.now - now < 60, UIMgr.Ins.isOpen("GMButton")]).toEqual([before, true, false]);
});
