import { UIMgr } from "@/core/manager/UIMgr";
import { fetchTexture } from "@/engine/assets";
import { ResourceManager } from "@/extension/resources/ResourceManager";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { menuStates } from "../common/states/menuStates";

/** Seconds without a load until the client counts as idle. */
const QUIET_SECONDS = 2;

/** Preloads the open screens of the menu one by one while the client is idle. Returns a function that stops it. */
export function readyScreens(): () => void {
  const pendingStates = new Set(Object.values(menuStates));
  let quietSeconds = 0;
  const timer = TimeMgr.Ins.callInterval(1, () => {
    // Without a renderer there is nothing to preload.
    const isIdle = !ResourceManager.sInstance.isLoading && !!fetchTexture.value;
    quietSeconds = isIdle ? quietSeconds + 1 : 0;
    if (quietSeconds <= QUIET_SECONDS) return;
    const state = [...pendingStates].find(({ isLock }) => !isLock);
    if (!state) return;
    pendingStates.delete(state);
    UIMgr.Ins.preload(state.viewName);
  });
  return () => TimeMgr.Ins.remove(timer);
}
