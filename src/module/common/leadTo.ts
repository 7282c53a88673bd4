import { JumpMgr } from "@/core/manager/JumpMgr";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { i18n } from "@/extension/language/i18n";
import { CommonModule, CommonModuleEventType } from "./CommonModule";

/** Opens a feature or an activity, if it's unlocked. The panel with the link closes. */
export function leadTo(id: number): void {
  if (!UnlockMgr.Ins.checkPass(id, true).allow) return;
  // For activities, `jumpTo` returns false.
  const hasJumped = JumpMgr.Ins.jumpTo(id) || id > JumpMgr.Ins._activityCode;
  if (hasJumped) CommonModule.Ins.dispatchEvent(CommonModuleEventType.ItemAccessJump);
  else PopMgr.Ins.show(i18n("敬请期待"));
}
