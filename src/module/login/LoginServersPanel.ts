import { ListView } from "@/component/ui/list/ListView";
import { AgentEventType } from "@/core/agent/AgentEventType";
import { AgentMgr } from "@/core/agent/AgentMgr";
import { MY_SERVERS } from "@/core/agent/ServerData";
import { ZoneType } from "@/core/utils/ZoneConfig";
import { ZoneUtils } from "@/core/utils/ZoneUtils";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { bind } from "@/extension/view/ResBase";
import type { AreaData } from "./LoginAreaItem";
import type { ServerItemData } from "./LoginServerItem";
import { AreaStyle, gatherAreas, type ServerArea } from "./serverAreas";

/** The server picker: groups at the left, the servers of the chosen one at the right. */
@RefClass
export class LoginServersPanel extends bind(BasePanel, { areas: ListView, servers: ListView }) {
  override skinName = "player/prefabs/ServersSkin";
  /** The groups as shown; in two levels where the region has many. */
  private data: ServerArea[] = [];
  private readonly _2LayerList = ZoneUtils.Ins.area === ZoneType.EN;
  /** Index in the left list of the group whose servers are shown; -1 for none. */
  private selectAreaIndex: number | undefined;
  /** Name of the expanded group, where groups have two levels. */
  private selectAreaName = "";

  override addEvents(): void {
    const { areas } = this.ui;
    this.listen(AgentMgr.Ins, AgentEventType.GetAllServerListSuccess, this.build);
    // A login that ends only now brings its servers.
    this.listen(AgentMgr.Ins, AgentEventType.GetLastLoginAccountInfoSuccess, () => this.updateView());
    this.onPick(areas, (_area, index) => this.select(index));
  }

  override updateView(): void {
    AgentMgr.Ins.getServerList();
  }

  private get entries(): ServerArea[] {
    return this.data.flatMap((area) => (area.areas && area.name === this.selectAreaName ? [area, ...area.areas] : [area]));
  }

  private build(): void {
    const { allServerData } = AgentMgr.Ins;
    this.data = this._2LayerList ? gatherAreas(allServerData) : allServerData;
    if (this.selectAreaIndex !== undefined) return this.show();
    const firstFilled = this.data.findIndex(({ list, areas }) => list.length || areas);
    this.select(Math.max(firstFilled, 0));
  }

  private select(index: number): void {
    const area = this.entries[index];
    if (!area) return;
    const shownArea = this.entries[this.selectAreaIndex ?? -1];
    if (this._2LayerList && area.style !== AreaStyle.SubArea) {
      const isOpen = area.name === this.selectAreaName;
      this.selectAreaName = isOpen ? "" : area.name;
      // Collapsing a group above moves this one; one with sub-areas selects the first.
      this.selectAreaIndex = isOpen ? -1 : this.entries.indexOf(area) + (area.areas ? 1 : 0);
    } else this.selectAreaIndex = index;
    if (this.entries[this.selectAreaIndex] !== shownArea) this.ui.servers.scrollView!.scrollToTop();
    this.show();
  }

  private show(): void {
    const { entries, selectAreaIndex, selectAreaName } = this;
    this.ui.areas.dataProvider = entries.map(({ name, areas, style }, i): AreaData => ({
      name,
      isSelect: i === selectAreaIndex || (!!areas && name === selectAreaName),
      style,
    }));
    const shownArea = entries[selectAreaIndex!];
    const chosenId = AgentMgr.Ins.selectServer?.s_id;
    // A server's `area` is its number. The newest one comes first.
    const servers = [...(shownArea?.list ?? [])].sort((a, b) => Number(b.area) - Number(a.area));
    this.ui.servers.dataProvider = servers.map((info): ServerItemData => ({
      info,
      showServer: shownArea!.name === MY_SERVERS,
      isSelect: info.s_id === chosenId,
    }));
  }
}
