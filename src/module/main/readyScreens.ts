import { UIMgr } from "@/core/manager/UIMgr";
import { fetchTexture } from "@/engine/assets";
import { ResourceManager } from "@/extension/resources/ResourceManager";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { menuStates } from "../common/states/menuStates";

/** Seconds without a load, after which nothing else is going on. */
const QUIET = 2;

/** Loads the screens of the menu that are open to the player before they are tapped, one by one. Gives the way to stop. */
export function readyScreens(): () => void {
  const left = new Set(Object.values(menuStates));
  let quiet = 0;
  const timer = TimeMgr.Ins.callInterval(1, () => {
    // Without a screen there is nothing to have ready.
    quiet = ResourceManager.sInstance.isLoading || !fetchTexture.value ? 0 : quiet + 1;
    const next = quiet > QUIET && [...left].find(({ isLock }) => !isLock);
    if (!next) return;
    left.delete(next);
    UIMgr.Ins.ready(next.viewName);
  });
  return () => TimeMgr.Ins.remove(timer);
}
