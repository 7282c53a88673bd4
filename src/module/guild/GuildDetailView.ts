import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { AgentMgr } from "@/core/agent/AgentMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { GuildBaseInfo_GameDef_S2C as Guild } from "@/proxy/proto/GameDefProto";
import { BasePanel } from "@/core/view/BasePanel";
import { talkTo } from "../chat/talkTo";
import { GuildCard } from "./GuildCard";

export interface GuildDetailViewVo {
  guildInfo?: Guild;
}

/** A guild's public details, and a way to talk to its president. */
@RefClass
export class GuildDetailView extends bind(BasePanel, {
  card: GuildCard,
  server_lb: GameLabel,
  president_lb: GameLabel,
  notice_lb: GameLabel,
  chatBtn: CommonButtonComponent,
}) {
  static override readonly demo: GuildDetailViewVo = {
    guildInfo: {
      name: "Woof Club", level: 3, num: 11, fightCap: 280_000, icon: "guild/banner_blue", avatar: "guild/sign_dog",
      serverId: 1, presidentName: "Luna",
    },
  };
  override skinName = "guild/prefabs/view/guildDetailView";
  private guild: Guild | undefined;

  override addEvents(): void {
    this.onPress(this.ui.chatBtn, this.talk);
  }

  override updateView({ guildInfo }: GuildDetailViewVo = {}): void {
    this.guild = guildInfo;
    if (!guildInfo) return;
    const { card, server_lb, president_lb, notice_lb } = this.ui;
    const { serverId, originalServerId, presidentName = "", notice } = guildInfo;
    card.data = guildInfo;
    server_lb.string = `[S${(AgentMgr.Ins.isMerged ? originalServerId : serverId) ?? 0}]`;
    president_lb.string = i18n`盟主：${presidentName}`;
    notice_lb.string = notice || i18n("这个盟主很懒什么都没留下。");
  }

  private talk(): void {
    if (!this.guild) return PopMgr.Ins.show(i18n("未联系到该玩家"));
    const { presidentId } = this.guild;
    if (presidentId) talkTo(presidentId, this);
  }
}
