import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { CommonModule } from "../common/CommonModule";
import { openMode } from "./PveEntranceConfig";

/** Opens a game mode's screen from anywhere. If the mode is locked, a message says what unlocks it. */
export function jumpToMode(moduleId: Feature, view: string, data?: unknown): void {
  const { allow, ext } = UnlockMgr.Ins.checkPass(moduleId);
  if (!allow) return PopMgr.Ins.show(ext.tips);
  CommonModule.Ins.jumpToMenu(Feature.Campaign);
  openMode(view, data);
}
