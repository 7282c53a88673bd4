import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { CommonModule } from "../common/CommonModule";
import type { ScreenData, ScreenRef } from "../common/openScreen";
import { openMode } from "./PveEntranceConfig";

/** Opens a game mode's screen from anywhere. If the mode is locked, a message says what unlocks it. */
export function jumpToMode<S extends ScreenRef>(moduleId: Feature, view: S, data?: ScreenData<S>): void {
  const { allow, ext } = UnlockMgr.Ins.checkPass(moduleId);
  if (!allow) return PopMgr.Ins.show(ext.tips);
  CommonModule.Ins.jumpToMenu(Feature.Campaign);
  openMode(view, data);
}
