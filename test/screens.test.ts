import { afterAll, beforeAll, beforeEach, expect, test } from "vitest";
import { UIMgr } from "@/core/manager/UIMgr";
import { LogMgr } from "@/extension/log/LogMgr";
import { type GameServer, startServer } from "../server";
import { startClient, until } from "./support/client";
import { enterGame, openScreen, screens } from "./support/screens";
import { sheets, showSheet } from "./support/sheets";

let server: GameServer;
let faults: string[];
beforeAll(async () => {
  server = await startServer();
});
afterAll(() => server.close());
beforeEach(() => {
  faults = [];
  startClient(server, "demo");
  LogMgr.sink = (level, values) => level === "error" && faults.push(values.join(" "));
});

test.each([...new Set(screens().map(({ bundle }) => bundle))])(
  "every screen of %s opens and closes, and finds in its prefab all that it looks up",
  async (of) => {
    await enterGame(until);
    for (const { name } of screens().filter(({ bundle }) => bundle === of)) {
      if (UIMgr.Ins.isOpen(name)) continue;
      await openScreen(name, until).catch((error: Error) => faults.push(`${name}: ${error.message}`));
      UIMgr.Ins.close(name, true);
    }
    expect(faults).toEqual([]);
  },
);

test("every sheet of widgets stands", async () => {
  await enterGame(until);
  for (const name of sheets()) (await showSheet(name)).destroy();
  expect(faults).toEqual([]);
});
