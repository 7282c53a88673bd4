import { expect, test } from "vitest";
import { UIMgr } from "@/core/manager/UIMgr";
import { EntityDataParser } from "@/module/common/entites/EntityDataParser";
import { onScreen, until } from "../support/client";
import { diamonds, startGame } from "../support/game";

const LISTS = [
  "items", "heros", "equips", "heroArtifacts", "runes", "magicals", "heroDermas", "summonerDermas", "summonerTitles", "fishes", "vehicles",
];

startGame("demo");

test("what the client doesn't know yet keeps nobody in the reward pop-up, and what came with it counts", async () => {
  const before = diamonds();
  const unknown = LISTS.map((list, i) => [list, [{ code: 99999900 + i, uuid: list, num: 1 }]]);
  const money = [{ code: 1, num: 5 }, { code: 99, num: 1 }];
  EntityDataParser.Ins.handleClientRewardAndCost({
    ...Object.fromEntries(unknown), money, exp: [{ code: 99, num: 1 }], frames: [{ frameId: 99 }],
  });
  await onScreen("CommonRewardView");
  await until(() => (UIMgr.Ins.getView("CommonRewardView")?.quit(), !UIMgr.Ins.isOpen("CommonRewardView")), 20);
  expect(diamonds() - before).toBe(5);
});
