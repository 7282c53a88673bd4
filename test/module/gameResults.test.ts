import { expect, test, vi } from "vitest";
import { UserCacheMgr } from "@/core/userCache/UserCacheMgr";
import { SentRequest } from "@/extension/socket/SentRequest";
import "@/module/GameHall/GameHallModule";
import { GameResults } from "@/module/min_game/gameResults";
import { storage } from "@/platform/storage";
import { MiniGameProxy } from "@/proxy/proxy/MiniGameProxy";

/** What a device holds after a game of the hall whose result wasn't answered: ["hall", 3, 12, 45]. */
const SAVED = "AAEBBAAAAEtlcHQ3AAAAAQAAAAcAAAByZXN1bHRzAQQBAAAAAQQEAAAAAQgEAAAAaGFsbAEGAwAAAAEGDAAAAAEGLQAAAA==";

test("a result that an earlier version has saved is still sent", () => {
  const send = vi.spyOn(MiniGameProxy.Ins, "PassMiniGameRequest").mockReturnValue(new SentRequest());
  storage.set("data/1/GameResults_2", SAVED);
  UserCacheMgr.Ins.login(1);
  GameResults.Ins.askData();
  expect(send.mock.calls).toEqual([[{ gameType: 3, level: 12, seconds: 45 }]]);
});
