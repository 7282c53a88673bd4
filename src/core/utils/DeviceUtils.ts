import { Stage } from "@/engine/Stage";
import { ins } from "@/extension/basecore/state";
import { host } from "@/platform/host";
import { AgentConfig } from "../agent/AgentConfig";
import { CLIENT_TYPE } from "../constant/ClientEnum";

/** Systems and browsers by patterns in the user agent. The first match counts. */
const SYSTEMS = { Android: "Android", "iPhone|iPad|iPod": "iOS", Windows: "Windows", "Mac OS": "OS X", Linux: "Linux" };
const BROWSERS = { Edg: "edge", Firefox: "firefox", Chrome: "chrome", Safari: "safari" };
const MOBILE = ["Android", "iOS"];
const DESIGN_HEIGHT = 1280;

function matchUserAgent(names: Record<string, string>): string {
  const matchingPattern = Object.keys(names).find((pattern) => new RegExp(pattern).test(host.now.userAgent ?? ""));
  return matchingPattern ? names[matchingPattern]! : "unknown";
}

/** System and browser of the device, and what it covers of the screen, in design pixels. */
export class DeviceUtils {
  static get Ins(): DeviceUtils {
    return ins(DeviceUtils);
  }

  /** Height of the mini-game platforms' buttons. */
  readonly xyxBarHeight = 80;

  get statusBarHeight(): number {
    return Stage.Ins.insets.top;
  }

  /** Scale for screens that are lower than the design. */
  get additionScale(): number {
    return Math.min(Stage.Ins.size.height / DESIGN_HEIGHT, 1);
  }

  /** Whether the game runs inside another app. */
  get IsXyx(): boolean {
    return AgentConfig.Ins.clientType === CLIENT_TYPE.Xyx;
  }

  get IsNative(): boolean {
    return AgentConfig.Ins.isNative;
  }

  get IsPC(): boolean {
    return !MOBILE.includes(this.getOs());
  }

  getOs(): string {
    return matchUserAgent(SYSTEMS);
  }

  getBrowser(): string {
    return matchUserAgent(BROWSERS);
  }
}
