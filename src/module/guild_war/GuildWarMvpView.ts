import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { CommonRankItem_GameDef_S2C as Place } from "@/proxy/proto/GameDefProto";
import { GuildWarProxy } from "@/proxy/proxy/GuildWarProxy";
import { GuildBasePanel } from "../guild/guildScreens";
import { PlayerRow } from "../player/PlayerRow";
import { GuildWarEventType as Event, GuildWarModule } from "./GuildWarModule";

/** Row of a player with the most won duels of their guild. */
@RefClass
export class GuildWarMvpItem extends bind(PlayerRow, { wins_lb: GameLabel }) {
  override setData(row: Place & { guildId: number }): void {
    super.setData(row);
    this.showBaseInfo(row.playerBaseInfo ?? {}, GuildWarModule.Ins.getGuildInfo(row.guildId)?.name);
    this.ui.wins_lb.string = i18n`击败${row.key ?? 0}人`;
  }
}

interface Vo {
  round: number;
  guildIds: readonly number[];
}

/** The best fighters of both guilds in a round. */
@RefClass
export class GuildWarMvpView extends bind(GuildBasePanel, { list: ScrollerListComponent }) {
  override skinName = "guild_war/prefabs/view/guildWarMvpView";
  static override readonly demo = { round: 1, guildIds: [] };
  private declare data: Vo;

  override addEvents(): void {
    this.listen(GuildWarModule.Ins, Event.MvpInfoUpdate, this.showMvps);
  }

  override updateView(data: Vo): void {
    this.data = data;
    for (const guildId of data.guildIds.filter(Boolean)) {
      GuildWarProxy.Ins.GetMvpInfoRequest({ roundNum: data.round, guildId });
    }
    this.showMvps();
  }

  private showMvps(): void {
    const { round, guildIds } = this.data;
    const places = guildIds.flatMap((guildId) =>
      (GuildWarModule.Ins.getMvpInfoByRound(round, guildId) ?? []).map((place) => ({ ...place, guildId })),
    );
    this.ui.list.replaceAll(places.sort((a, b) => (b.key ?? 0) - (a.key ?? 0)));
  }
}
