import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BtnEventType } from "@/extension/components/BtnEventType";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { MODULE_Common_Enum as Module } from "@/proxy/proto/CommonProto";
import type { Hero_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import { ChatProxy } from "@/proxy/proxy/ChatProxy";
import { MailProxy } from "@/proxy/proxy/MailProxy";
import { UILayerType } from "@/extension/view/ViewEnums";
import { CommonModule } from "../common/CommonModule";
import { openScreen } from "../common/openScreen";
import { EmailEventType, MailModule } from "../mail/MailModule";
import { PlayerCard } from "./PlayerCard";
import { PlayerModule } from "./PlayerModule";
import { PlayerModuleEventType } from "./PlayerModuleEventType";

interface OtherPlayerData {
  playerId: number;
}

/** Another player's card. */
@RefClass
export class OtherPlayerInfoPanel extends bind(PlayerCard, {
  btn_chat: CommonButtonComponent,
  btn_black: CommonButtonComponent,
  btn_zone: CommonButtonComponent,
}) {
  static override readonly demo = (): OtherPlayerData => ({ playerId: PlayerModule.Ins.playerInfo!.playerId! });
  override skinName = "player/prefabs/otherPlayerInfoPanel";
  private playerId = 0;

  override addEvents(): void {
    super.addEvents();
    this.listen(PlayerModule.Ins, PlayerModuleEventType.onPublicPlayerInfoR, (_event, [player, asker]) => {
      if (asker !== this || !player?.baseInfo) return;
      this.tell(player.baseInfo);
      this.tellDeeds(player.baseInfo.fightCap, player.baseInfo.riskLayer, player.heroList);
    });
    this.listen(this.ui.btn_zone, BtnEventType.OnTouchTap, () => {
      const data = { mainPlayerId: PlayerModule.Ins.playerInfo?.playerId, otherPlayerId: this.playerId };
      openScreen("FriendZonePanel", data, UILayerType.Post);
    });
    this.listen(this.ui.btn_chat, BtnEventType.OnTouchTap, this.chat);
    this.listen(this.ui.btn_black, BtnEventType.OnTouchTap, () => {
      const blackId = this.playerId;
      if (this.isBlocked) MailProxy.Ins.TickOutMailBlackListRequest({ blackId });
      else MailProxy.Ins.JoinMailBlackListRequest({ blackId });
    });
    this.listen(MailModule.Ins, EmailEventType.BlackListUpdate, this.showBlocked);
  }

  override updateView({ playerId }: OtherPlayerData): void {
    this.playerId = playerId;
    this.showBlocked();
    const { btn_chat, btn_black, btn_zone } = this.ui;
    const isOther = playerId !== PlayerModule.Ins.playerInfo?.playerId;
    btn_chat.node.active = btn_black.node.active = isOther && UnlockMgr.Ins.checkPass(Module.PersonalMail).allow;
    btn_zone.node.active = CommonModule.Ins.isFriendZoneOpen;
    this.tell({ playerId });
    this.tellDeeds();
    PlayerModule.Ins.getPublicPlayerData(playerId, 0, 60, this);
  }

  protected override showHero(hero: Hero_GameDef_S2C): void {
    openScreen("CommonHeroInfoDetailView", { hero, playerId: this.playerId });
  }

  private get isBlocked(): boolean {
    return MailModule.Ins.isInBlackList(this.playerId);
  }

  private showBlocked(): void {
    this.ui.btn_black.string = this.isBlocked ? i18n("取消拉黑") : i18n("拉黑");
  }

  private chat(): void {
    const { playerId } = this;
    if (!UnlockMgr.Ins.checkPass(Module.ChatPrivate, true).allow) return;
    if (this.isBlocked) return PopMgr.Ins.show(i18n("对方在你的黑名单中"));
    ChatProxy.Ins.AddChatListRequest({ tPlayerId: playerId }, [() => openScreen("ChatPmView", { privateId: playerId })]);
    this.close();
  }
}
