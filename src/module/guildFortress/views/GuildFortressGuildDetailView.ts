import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { NumberFormatUtils } from "@/core/utils/NumberFormatUtils";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { BaseInfo_GameDef_S2C as BaseInfo, GuildBaseInfo_GameDef_S2C as Guild } from "@/proxy/proto/GameDefProto";
import { GuildProxy } from "@/proxy/proxy/GuildProxy";
import { GuildCard } from "../../guild/GuildCard";
import { GuildModule, GuildModuleEventType } from "../../guild/GuildModule";
import { PlayerRow } from "../../player/PlayerRow";

interface MemberRow {
  /** From 1. */
  index: number;
  playerInfo: BaseInfo;
}

@RefClass
export class GuildFortressGuildDetailViewHeroItem extends bind(PlayerRow, { order_lb: GameLabel }) {
  override setData(row: MemberRow): void {
    super.setData(row);
    this.showBaseInfo(row.playerInfo, i18n`战力 ${NumberFormatUtils.formatNumStyle1(row.playerInfo.fightCap)}`);
    this.ui.order_lb.string = String(row.index);
  }
}

/** A guild of any server with its members, the weakest first. */
@RefClass
export class GuildFortressGuildDetailView extends bind(
  BasePanel, { card: GuildCard, guild_server_lb: GameLabel, member_list: ScrollerListComponent },
) {
  static override readonly demo = () => ({ guildId: GuildModule.Ins.playerGuild?.guildId });
  override skinName = "guildFortress/prefabs/guildFortressGuildDetailView";
  private guildId: number | undefined;

  override addEvents(): void {
    this.listen(GuildModule.Ins, GuildModuleEventType.GetGuildBaseAndMembersRResponse, (_event, [{ info, memberList }]) => {
      // Another guild's answer may come late.
      if (!info || info.id !== this.guildId) return;
      this.showGuild(info);
      this.showMembers([...(memberList ?? [])].flatMap(({ baseInfo }) => baseInfo ?? []));
    });
  }

  override updateView({ guildId }: { guildId?: number } = {}): void {
    this.guildId = guildId;
    this.showGuild({});
    if (guildId) GuildProxy.Ins.GetGuildBaseAndMembersRequest({ guildId });
  }

  private showGuild(guild: Guild): void {
    // Without its flag, the emblem isn't shown either.
    this.ui.card.data = guild.icon ? guild : { ...guild, avatar: "" };
    this.ui.guild_server_lb.string = guild.serverId ? i18n`【S${guild.serverId}】` : "";
  }

  private showMembers(members: BaseInfo[]): void {
    const weakestFirst = members.sort((a, b) => (a.fightCap ?? 0) - (b.fightCap ?? 0));
    this.ui.member_list.replaceAll(weakestFirst.map((playerInfo, i): MemberRow => ({ index: i + 1, playerInfo })));
  }
}
