import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { UIMgr } from "@/core/manager/UIMgr";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { escapeRichText } from "@/engine/richText";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import type { BaseInfo_GameDef_S2C, Hero_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import { BattleProxy } from "@/proxy/proxy/BattleProxy";
import { FriendProxy } from "@/proxy/proxy/FriendProxy";
import { MailProxy } from "@/proxy/proxy/MailProxy";
import { UILayerType } from "@/extension/view/ViewEnums";
import { talkTo } from "../chat/talkTo";
import { CommonModule } from "../common/CommonModule";
import { askFirst } from "../common/CommonTipsDialog";
import { openScreen } from "../common/openScreen";
import { FriendEventType, FriendModule } from "../friend/FriendModule";
import { PetOwner } from "../friendPet/PetOwner";
import { EmailEventType, MailModule } from "../mail/MailModule";
import { PlayerCard } from "./PlayerCard";
import { findPlayer } from "./findPlayer";
import { PlayerModule } from "./PlayerModule";
import type { CardTerms } from "./showPlayer";

interface OtherPlayerData extends CardTerms {
  playerId: number;
}

/** Another player's card. */
@RefClass
export class OtherPlayerInfoPanel extends bind(PlayerCard, {
  btn_chat: CommonButtonComponent,
  btn_black: CommonButtonComponent,
  btn_zone: CommonButtonComponent,
  btn_friend: CommonButtonComponent,
  btn_fight: CommonButtonComponent,
  btn_visit: CommonButtonComponent,
  petOwner: PetOwner,
}) {
  static override readonly demo = (): OtherPlayerData => ({ playerId: PlayerModule.Ins.playerId });
  override skinName = "player/prefabs/otherPlayerInfoPanel";
  private playerId = 0;
  private terms: CardTerms = {};
  /** Undefined until loaded. */
  private baseData: BaseInfo_GameDef_S2C | undefined;

  override addEvents(): void {
    super.addEvents();
    this.onPress(this.ui.btn_zone, () => {
      const data = { mainPlayerId: PlayerModule.Ins.playerId, otherPlayerId: this.playerId };
      openScreen("FriendZonePanel", data, UILayerType.Post);
    });
    this.onPress(this.ui.btn_chat, this.chat);
    this.onPress(this.ui.btn_black, () => {
      const blackId = this.playerId;
      if (this.isBlocked) MailProxy.Ins.TickOutMailBlackListRequest({ blackId });
      else MailProxy.Ins.JoinMailBlackListRequest({ blackId });
    });
    this.listen(MailModule.Ins, EmailEventType.BlackListUpdate, this.showBlocked);
    this.onPress(this.ui.btn_fight, () => BattleProxy.Ins.ChallengePlayerRequest({ playerId: this.playerId }));
    this.onPress(this.ui.btn_visit, this.visit);
    this.onPress(this.ui.btn_friend, this.addOrDeleteFriend);
    this.listen(FriendModule.Ins, FriendEventType.INFO_UPDATE, this.showFriendship);
  }

  override updateView({ playerId, ...terms }: OtherPlayerData): void {
    this.playerId = playerId;
    this.terms = terms;
    this.baseData = undefined;
    this.showBlocked();
    const { btn_chat, btn_black, btn_zone, btn_friend, btn_fight, btn_visit } = this.ui;
    const isOther = playerId !== PlayerModule.Ins.playerId;
    btn_chat.node.active = btn_black.node.active = isOther && UnlockMgr.Ins.checkPass(Feature.PersonalMail).allow;
    btn_zone.node.active = CommonModule.Ins.isFriendZoneOpen;
    btn_friend.node.active = isOther && UnlockMgr.Ins.checkPass(Feature.Friend).allow;
    btn_fight.node.active = isOther && UnlockMgr.Ins.checkPass(Feature.Fight).allow;
    btn_visit.node.active = isOther && UnlockMgr.Ins.checkPass(Feature.Friend).allow;
    this.showFriendship();
    this.showPetOwner();
    this.showBaseInfo({ playerId });
    this.showStrength();
    // Not known yet.
    this.ui.lb_fight.string = this.ui.lb_section.string = "";
    findPlayer(this, playerId, ({ baseInfo, heroList }) => {
      if (!baseInfo) return;
      this.baseData = baseInfo;
      this.showBaseInfo(baseInfo);
      this.showPetOwner();
      this.showStrength(baseInfo.fightCap, baseInfo.riskLayer, heroList);
    });
  }

  protected override showHero(hero: Hero_GameDef_S2C): void {
    openScreen("CommonHeroInfoDetailView", { hero, playerId: this.playerId });
  }

  private get isBlocked(): boolean {
    return MailModule.Ins.isInBlackList(this.playerId);
  }

  private showBlocked(): void {
    // A template, as the plain text "解除" is translated for the vehicles' button.
    this.ui.btn_black.string = this.isBlocked ? i18n`解除${""}` : i18n("拉黑");
  }

  private showPetOwner(): void {
    const { playerId, terms, baseData: baseInfo } = this;
    this.ui.petOwner.data = { playerId, ...terms, baseInfo, close: () => this.close() };
  }

  private visit(): void {
    if (this.terms.blockVisit) return PopMgr.Ins.show(i18n("排位赛内无法拜访他人家园"));
    if (!this.baseData) return PopMgr.Ins.show(i18n("请稍候"));
    const sectionId = this.baseData.riskLayer ?? 0;
    const hasHomeland = UnlockMgr.Ins.checkPass(Feature.FriendHome, false, { sectionId }).allow;
    if (!hasHomeland) return PopMgr.Ins.show(i18n("对方尚未解锁家园，无法进入"));
    if (!UnlockMgr.Ins.checkPass(Feature.FriendHome).allow) return PopMgr.Ins.show(i18n("尚未解锁家园，无法拜访"));
    UIMgr.Ins.closeByLayerType(UILayerType.View);
    openScreen("FriendHomelandMainView", { playerId: this.playerId });
  }

  private showFriendship(): void {
    const { btn_friend } = this.ui;
    const isFriend = !!FriendModule.Ins.getFriend(this.playerId);
    btn_friend.string = i18n(isFriend ? "删除好友" : "加好友");
    btn_friend.color = isFriend ? BTN_COLOR.BLUE : BTN_COLOR.GREEN;
  }

  private addOrDeleteFriend(): void {
    const friendId = this.playerId;
    if (!FriendModule.Ins.getFriend(friendId)) {
      FriendProxy.Ins.AddFriendRequest({ friendId }, [{ friendId }]);
      return;
    }
    const name = escapeRichText(this.ui.lb_name.string);
    const isDue = (): boolean => !!FriendModule.Ins.getFriend(friendId);
    askFirst({ commonTips: i18n`确定要删除好友${name}吗？`, isDue }, () => FriendProxy.Ins.DelFriendRequest({ friendId }));
  }

  private chat(): void {
    if (UnlockMgr.Ins.checkPass(Feature.ChatPrivate, true).allow) talkTo(this.playerId, this);
  }
}
