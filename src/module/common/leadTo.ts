import { JumpMgr } from "@/core/manager/JumpMgr";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { i18n } from "@/extension/language/i18n";
import { CommonModule, CommonModuleEventType } from "./CommonModule";

/** Opens a feature or an activity, if it's unlocked. The panel with the link closes. */
export function leadTo(id: number): void {
  if (!UnlockMgr.Ins.checkPass(id, true).allow) return;
  const isActivity = id > JumpMgr.Ins._activityCode;
  // `jumpTo` opens activities as well, but returns false for them.
  const hasJumped = JumpMgr.Ins.jumpTo(id) || isActivity;
  if (hasJumped) CommonModule.Ins.dispatchEvent(CommonModuleEventType.ItemAccessJump);
  else PopMgr.Ins.show(i18n("敬请期待"));
}
