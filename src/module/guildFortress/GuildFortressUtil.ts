import { GuildFortressAreaInfoLO } from "@/config/guild";
import { TimerManager } from "@/core/manager/TimerManager";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { i18n } from "@/extension/language/i18n";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";

export const GuildFortressUtil = {
  ModuleId: Feature.GuildFortress,

  isUnlock: (showTip = false): boolean => UnlockMgr.Ins.checkPass(Feature.GuildFortress, showTip).allow,

  /** Returns the name of a battlefield. Id 0 stands for none. */
  fieldName(id: number, { isMonth }: { isMonth: boolean }): string {
    if (id <= 0) return i18n("暂无战场");
    const { name, name_month } = GuildFortressAreaInfoLO.get(id) ?? {};
    const monthName = name_month && i18n(name_month);
    return (isMonth ? monthName : name) || i18n`第${id}战场`;
  },

  /** Seconds until a moment of the server's clock. */
  getSurplusTime: (endDt: number): number => Math.max(endDt - TimerManager.Ins.getServerTime(), 0),
};
