import { JumpMgr } from "@/core/manager/JumpMgr";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { i18n } from "@/extension/language/i18n";
import { CommonModule, CommonModuleEventType } from "./CommonModule";

/** Leads to a feature or an activity, if it's open; the panel that the player leaves by it closes. */
export function leadTo(id: number): void {
  if (!UnlockMgr.Ins.checkPass(id, true).allow) return;
  if (JumpMgr.Ins.jumpTo(id) || id > JumpMgr.Ins._activityCode) CommonModule.Ins.dispatchEvent(CommonModuleEventType.ItemAccessJump);
  else PopMgr.Ins.show(i18n("敬请期待"));
}
