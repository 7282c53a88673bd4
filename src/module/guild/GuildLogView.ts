import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { TimerManager } from "@/core/manager/TimerManager";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { ranked } from "@/extension/basecore/ranked";
import { bind } from "@/extension/view/ResBase";
import { GuildProxy } from "@/proxy/proxy/GuildProxy";
import { startOfServerDay } from "@/rules/serverZone";
import type { GuildLogItemVo } from "./GuildLogItem";
import { GuildModuleEventType as Event } from "./GuildModule";
import { GuildBasePanel } from "./guildScreens";

/** The guild's log by day, newest first. */
@RefClass
export class GuildLogView extends bind(GuildBasePanel, { list: ScrollerListComponent }) {
  override skinName = "guild/prefabs/view/guildLogView";

  override addEvents(): void {
    this.listen(this._module, Event.GuildLogUpdate, this.showLog);
    GuildProxy.Ins.GetGuildActionLogLRequest();
  }

  private showLog(): void {
    const rows: GuildLogItemVo[] = [];
    let lastDay: number | undefined;
    for (const logInfo of ranked([...this._module.guildLog].reverse(), ({ dt = 0 }) => [-dt])) {
      const day = startOfServerDay(logInfo.dt!);
      if (day !== lastDay) rows.push({ partition: true, operDateStr: TimerManager.Ins.getFormatBySecond4(logInfo.dt!) });
      rows.push({ partition: false, logInfo });
      lastDay = day;
    }
    this.ui.list.replaceAll(rows);
  }
}
