import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { CommonModule } from "../common/CommonModule";
import { openMode } from "./PveEntranceConfig";

/** Leads to a game mode's screen from anywhere; a locked one tells when it opens. */
export function jumpToMode(moduleId: Feature, view: string, data?: unknown): void {
  const { allow, ext } = UnlockMgr.Ins.checkPass(moduleId);
  if (!allow) return PopMgr.Ins.show(ext.tips);
  CommonModule.Ins.jumpToMenu(Feature.Campaign);
  openMode(view, data);
}
