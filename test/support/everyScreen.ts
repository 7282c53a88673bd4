import { expect, test } from "vitest";
import { UIMgr } from "@/core/manager/UIMgr";
import { LogMgr } from "@/extension/log/LogMgr";
import { until } from "./client";
import { startGame } from "./game";
import { openScreen, screens } from "./screens";

/** Comes whenever the battles behind the screens bring a level, and others wait for its end. */
const LEVEL_UP = "PlayerLevelUpPanel";

/** A share of all screens: each file that takes one runs beside the others. */
export function openEvery(share: number, of: number): void {
  startGame("demo");

  test("every screen opens and closes, and finds in its prefab all that it looks up", async () => {
    const faults: string[] = [];
    const always = new Set(UIMgr.Ins.shownNames);
    for (const { name } of screens().filter((_, i) => i % of === share)) {
      LogMgr.sink = (level, values) => level === "error" && faults.push(`${name}: ${values.join(" ")}`);
      if (UIMgr.Ins.isOpen(name)) continue;
      const wait = (holds: () => unknown): Promise<unknown> =>
        until(() => {
          if (name !== LEVEL_UP) UIMgr.Ins.close(LEVEL_UP, true);
          return holds();
        });
      await openScreen(name, wait).catch((error: Error) => faults.push(`${name}: ${error.message}`));
      for (const open of [name, ...UIMgr.Ins.shownNames]) if (!always.has(open)) UIMgr.Ins.close(open, true);
    }
    expect(faults).toEqual([]);
  });
}
