import { i18n } from "@/extension/language/i18n";
import { PopMgr } from "../popMessage/PopMgr";
import { SDKMgr } from "./SDKMgr";
import type { SdkRecord } from "./sdks/BaseSDK";

/** Whether a page comes by HTTPS or from this machine, so that nobody can read or change it on the way. */
export const isSafePage = (address: string): boolean => /^(https:\/\/|http:\/\/(localhost|127\.0\.0\.1)(:\d+)?(\/|$))/i.test(address);

/** Opens a page outside the game. Its address may contain the player's token, so it must not be logged. */
export function openPage(address = "", type: "sdk" | "system" = "system", params?: SdkRecord): void {
  if (isSafePage(address)) SDKMgr.Ins.sdk.openURL(address, type, params);
  else PopMgr.Ins.show(i18n("敬请期待"));
}
