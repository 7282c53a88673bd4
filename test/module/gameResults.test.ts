import { expect, test } from "vitest";
import { UserCacheMgr } from "@/core/userCache/UserCacheMgr";
import { SentRequest } from "@/extension/socket/SentRequest";
import { GameResults, registerResult } from "@/module/min_game/gameResults";
import { storage } from "@/platform/storage";

/** What a device holds after a game of the hall whose result wasn't answered: ["hall", 3, 12, 45]. */
const SAVED = "AAEBBAAAAEtlcHQ3AAAAAQAAAAcAAAByZXN1bHRzAQQBAAAAAQQEAAAAAQgEAAAAaGFsbAEGAwAAAAEGDAAAAAEGLQAAAA==";

test("a result that an earlier version has saved is still sent", () => {
  const sent: number[][] = [];
  registerResult("hall", (...figures: number[]) => {
    sent.push(figures);
    return new SentRequest();
  });
  storage.set("data/1/GameResults_2", SAVED);
  UserCacheMgr.Ins.login(1);
  GameResults.Ins.askData();
  expect(sent).toEqual([[3, 12, 45]]);
});
