import { expect, test } from "vitest";
import { UIMgr } from "@/core/manager/UIMgr";
import { LogMgr } from "@/extension/log/LogMgr";
import { until } from "./client";
import { startGame } from "./game";
import { openScreen, screens } from "./screens";

/** A share of all screens: each file that takes one runs beside the others. */
export function openEvery(share: number, of: number): void {
  startGame("demo");

  test("every screen opens and closes, and finds in its prefab all that it looks up", async () => {
    const faults: string[] = [];
    for (const { name } of screens().filter((_, i) => i % of === share)) {
      LogMgr.sink = (level, values) => level === "error" && faults.push(`${name}: ${values.join(" ")}`);
      if (UIMgr.Ins.isOpen(name)) continue;
      await openScreen(name, until).catch((error: Error) => faults.push(`${name}: ${error.message}`));
      UIMgr.Ins.close(name, true);
    }
    expect(faults).toEqual([]);
  });
}
