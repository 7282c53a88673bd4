import { expect, test } from "vitest";
import { LogMgr } from "@/extension/log/LogMgr";
import { startGame } from "./support/game";
import { sheets, showSheet } from "./support/sheets";

startGame("demo");

test("every sheet of widgets stands", async () => {
  const faults: string[] = [];
  LogMgr.sink = (level, values) => level === "error" && faults.push(values.join(" "));
  for (const name of sheets()) (await showSheet(name)).destroy();
  expect(faults).toEqual([]);
});
