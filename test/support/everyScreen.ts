import { expect, test } from "vitest";
import { UIMgr } from "@/core/manager/UIMgr";
import { missingPictures } from "@/engine/components/Sprite";
import { allStateValues } from "@/extension/basecore/state";
import { Listener } from "@/extension/eventListener/Listener";
import { GameSpine } from "@/extension/game/GameSpine";
import { LogMgr } from "@/extension/log/LogMgr";
import { until } from "./client";
import { blockLogin, settled, startGame } from "./game";
import { openScreen, screens } from "./screens";
import { simplifiedTexts } from "./simplified";

/** Opens at any time, since idle battles go on behind the screens, and blocks other screens. */
const LEVEL_UP = "PlayerLevelUpPanel";

/** Returns the number of subscriptions to each singleton. */
function listeners(): Map<object, number> {
  const all = allStateValues().filter((one): one is Listener => one instanceof Listener);
  return new Map(all.map((one) => [one, [...(one["subscriptions"]?.getValues() ?? [])].reduce((sum, list) => sum + list.length, 0)]));
}

/** Returns the names of the dogs and players on a screen that play no action. */
function standingStill(screen: string): string[] {
  // It may have closed by itself.
  const view = UIMgr.Ins.getView(screen) ?? UIMgr.Ins.getView("ActEntranceView");
  const isStill = ({ isLoaded, node, source, animation }: GameSpine): boolean =>
    isLoaded && node.activeInHierarchy && source.startsWith("model/") && !animation;
  return view?.root.getComponentsInChildren(GameSpine).filter(isStill).map(({ node }) => node.name) ?? [];
}

/** Tests a share of all screens, in traditional Chinese. Several test files with a share each run in parallel. */
export function testScreens(share: number, of: number): void {
  startGame("demo", undefined, ({ agent }) => void (agent.zone = "GAT"));

  test("every screen opens and closes, finds in its prefab all that it looks up, and may open again before it closes", async () => {
    const faults: string[] = [];
    /** Texts with simplified characters, and a screen that shows each. */
    const simplified = new Map<string, string>();
    blockLogin();
    const always = new Set(UIMgr.Ins.shownNames);
    for (const { name } of screens().filter((_, i) => i % of === share)) {
      LogMgr.sink = (level, values) => level === "error" && faults.push(`${name}: ${values.join(" ")}`);
      if (UIMgr.Ins.isOpen(name)) continue;
      const wait = (holds: () => unknown): Promise<unknown> =>
        until(() => {
          if (name !== LEVEL_UP) UIMgr.Ins.close(LEVEL_UP, true);
          return holds();
        });
      try {
        for (let i = 0; i < 2; i++) await openScreen(name, wait);
        const before = listeners();
        for (let i = 0; i < 2; i++) await openScreen(name, wait);
        for (const [one, count] of listeners()) {
          if (count >= (before.get(one) ?? count) + 2) faults.push(`${name} listens to ${one.constructor.name} once more each time`);
        }
        await settled();
        for (const text of simplifiedTexts()) simplified.set(text, name);
        for (const model of standingStill(name)) faults.push(`${name}: ${model} stands still`);
      } catch (error) {
        faults.push(`${name}: ${(error as Error).message}`);
      }
      for (const open of [name, ...UIMgr.Ins.shownNames]) if (!always.has(open)) UIMgr.Ins.close(open, true);
    }
    expect(faults).toEqual([]);
    expect([...missingPictures.value]).toEqual([]);
    expect([...simplified]).toEqual([]);
  });
}
