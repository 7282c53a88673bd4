import { TimerManager } from "@/core/manager/TimerManager";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";

export const GuildFortressUtil = {
  ModuleId: Feature.GuildFortress,

  isUnlock: (showTip = false): boolean => UnlockMgr.Ins.checkPass(Feature.GuildFortress, showTip).allow,

  /** Seconds until a moment of the server's clock. */
  getSurplusTime: (endDt: number): number => Math.max(endDt - TimerManager.Ins.getServerTime(), 0),
};
