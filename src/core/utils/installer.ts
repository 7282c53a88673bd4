import { AgentConfig } from "../agent/AgentConfig";
import { DeviceUtils } from "./DeviceUtils";
import { ZoneType } from "./ZoneConfig";
import { ZoneUtils } from "./ZoneUtils";

/** Store page of the client for the region. */
export function storeLink(): string {
  const { store, appStore } = AgentConfig.Ins.agent?.pages ?? {};
  const hasAppStore = ZoneUtils.Ins.area === ZoneType.SEA && DeviceUtils.Ins.getOs() !== "Android";
  return (hasAppStore && appStore) || store || "";
}

/** On Windows the platform installs the client. */
export const isInstalledByPlatform = (): boolean => DeviceUtils.Ins.getOs() === "Windows";

export const hasInstaller = (): boolean => isInstalledByPlatform() || !!storeLink();
