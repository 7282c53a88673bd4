import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { EditBox, EditEvent } from "@/engine/components/EditBox";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { GuildBaseInfo_GameDef_S2C as Guild } from "@/proxy/proto/GameDefProto";
import { GuildProxy } from "@/proxy/proxy/GuildProxy";
import { openScreen } from "../common/openScreen";
import { GuildCard } from "./GuildCard";
import type { GuildRow } from "./GuildInfoItemComp";
import { GuildModuleEventType as Event } from "./GuildModule";
import { Audience, GuildBasePanel } from "./guildScreens";

/** Guilds that the player can join, with a button to found one. */
@RefClass
export class GuildApplicationView extends bind(GuildBasePanel, {
  desc: Node,
  desc_card: GuildCard,
  notice_lb: GameLabel,
  searchEdt: EditBox,
  searchBtn: GameButton,
  list: ScrollerListComponent,
  createBtn: CommonButtonComponent,
}) {
  override readonly audience = Audience.Others;
  override skinName = "guild/prefabs/view/guildApplicationView";
  private rows: GuildRow[] = [];
  private selectedId = 0;

  override addEvents(): void {
    const { searchEdt, searchBtn, createBtn } = this.ui;
    const { _module } = this;
    const search = () => GuildProxy.Ins.SearchGuildRequest({ name: searchEdt.string });
    this.onPress(searchBtn, search);
    this.listen(searchEdt.node, EditEvent.Return, search);
    this.onPress(createBtn, () => openScreen("GuildCreationView2"));
    this.listen(_module, [Event.GetGuildListRResponse, Event.SearchGuildRResponse, Event.GuildDetailUpdate], this.showGuilds);
    this.listen(_module, [Event.GuildOperationJoin, Event.GuildOperationCancelJoin], (_event, [guild]) => this._updateOneItem(guild));
    this.listen(_module, Event.SelectGuildInfoItem, (_event, [guild]) => this.selectGuild(guild));
    GuildProxy.Ins.GetGuildListRequest();
  }

  override updateView(): void {
    this.ui.searchEdt.string = "";
    this.showGuilds();
  }

  _updateOneItem(guild: Guild | undefined): void {
    const index = this.rows.findIndex(({ guildInfo }) => guildInfo.id === guild?.id);
    if (!guild || index < 0) return;
    this.rows[index] = this.rowOf(guild);
    this.ui.list.updateItem(index, this.rows[index]);
  }

  _updateGuildDescInfo(guild: Guild | undefined): void {
    const { desc_card, notice_lb } = this.ui;
    if (!guild) return;
    desc_card.data = guild;
    notice_lb.string = guild.notice || i18n("这个盟主很懒什么都没留下。");
  }

  private showGuilds(): void {
    const { guildList } = this._module;
    const selectedGuild = guildList.find(({ id }) => id === this.selectedId) ?? guildList[0];
    this.selectedId = selectedGuild?.id ?? 0;
    this.ui.desc.active = !!selectedGuild;
    this._updateGuildDescInfo(selectedGuild);
    this.rows = guildList.map((guild) => this.rowOf(guild));
    this.ui.list.replaceAll(this.rows);
  }

  private rowOf(guildInfo: Guild): GuildRow {
    const { id = 0 } = guildInfo;
    return { guildInfo, applied: this._module.isApplied(id), selectStatus: id === this.selectedId };
  }

  private selectGuild(guild: Guild): void {
    this.selectedId = guild.id ?? 0;
    this._updateGuildDescInfo(guild);
    for (const { guildInfo } of this.rows) this._updateOneItem(guildInfo);
  }
}
