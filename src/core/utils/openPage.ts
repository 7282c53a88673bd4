import { i18n } from "@/extension/language/i18n";
import { PopMgr } from "../popMessage/PopMgr";
import { SDKMgr } from "./SDKMgr";
import type { SdkRecord } from "./sdks/BaseSDK";

/** Whether nobody on the way can read or change a page: it comes by HTTPS, or from this machine. */
export const isSafePage = (address: string): boolean => /^(https:\/\/|http:\/\/(localhost|127\.0\.0\.1)(:\d+)?(\/|$))/i.test(address);

/** Opens a page outside the game. Its address may carry the player's token: it goes into no log. */
export function openPage(address = "", type: "sdk" | "system" = "system", params?: SdkRecord): void {
  if (isSafePage(address)) SDKMgr.Ins.sdk.openURL(address, type, params);
  else PopMgr.Ins.show(i18n("敬请期待"));
}
