import { UIMgr } from "@/core/manager/UIMgr";
import { fetchTexture } from "@/engine/assets";
import { ResourceManager } from "@/extension/resources/ResourceManager";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { menuStates } from "../common/states/menuStates";

/** Seconds without a load until the client counts as idle. */
const QUIET = 2;

/** Preloads the open screens of the menu one by one while the client is idle. Returns a function that stops it. */
export function readyScreens(): () => void {
  const left = new Set(Object.values(menuStates));
  let quiet = 0;
  const timer = TimeMgr.Ins.callInterval(1, () => {
    // Without a renderer there is nothing to preload.
    quiet = ResourceManager.sInstance.isLoading || !fetchTexture.value ? 0 : quiet + 1;
    const next = quiet > QUIET && [...left].find(({ isLock }) => !isLock);
    if (!next) return;
    left.delete(next);
    UIMgr.Ins.preload(next.viewName);
  });
  return () => TimeMgr.Ins.remove(timer);
}
