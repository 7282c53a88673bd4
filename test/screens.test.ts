import { afterEach, beforeEach, expect, test } from "vitest";
import { UIMgr } from "@/core/manager/UIMgr";
import { LogMgr } from "@/extension/log/LogMgr";
import { type GameServer, startServer } from "../server";
import { startClient, until } from "./support/client";
import { enterGame, openScreen, screens } from "./support/screens";
import { sheets, showSheet } from "./support/sheets";

let server: GameServer;
beforeEach(async () => {
  server = await startServer();
});
afterEach(() => server.close());

test("every screen opens and closes, and finds in its prefab all that it looks up; every sheet of widgets stands", async () => {
  const faults: string[] = [];
  startClient(server, "demo");
  LogMgr.sink = (level, values) => level === "error" && faults.push(values.join(" "));
  await enterGame(until);
  for (const { name } of screens()) {
    if (UIMgr.Ins.isOpen(name)) continue;
    await openScreen(name, until).catch((error: Error) => faults.push(`${name}: ${error.message}`));
    UIMgr.Ins.close(name, true);
  }
  for (const name of sheets()) (await showSheet(name)).destroy();
  expect(faults).toEqual([]);
});
