import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { bind } from "@/extension/view/ResBase";
import type { GuildBaseInfo_GameDef_S2C as Guild } from "@/proxy/proto/GameDefProto";
import { openScreen } from "../../common/openScreen";
import { GuildCard } from "../../guild/GuildCard";

/** A guild that takes part. A tap shows its members. */
@RefClass
export class GuildFortressEntryViewGuildItem extends bind(BaseComponent<{ guildInfo: Guild }>, { card: GuildCard, server_num: GameLabel }) {
  override onEnable(): void {
    this.onPress(this, () => openScreen("GuildFortressGuildDetailView", { guildId: this.data.guildInfo.id }));
  }

  override setData(row: { guildInfo: Guild }): void {
    super.setData(row);
    this.ui.card.data = row.guildInfo;
    this.ui.server_num.string = row.guildInfo.serverId ? `[S${row.guildInfo.serverId}]` : "";
  }
}
