import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { BaseView } from "@/core/view/BaseView";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { BaseInfo_GameDef_S2C as BaseInfo } from "@/proxy/proto/GameDefProto";
import { TeamType_TeamExpedition_Enum as Type } from "@/proxy/proto/TeamExpeditionProto";
import { FriendProxy } from "@/proxy/proxy/FriendProxy";
import { GuildProxy } from "@/proxy/proxy/GuildProxy";
import { FriendEventType, FriendModule } from "../friend/FriendModule";
import { GuildModule, GuildModuleEventType } from "../guild/GuildModule";
import { secondsAway } from "../player/PlayerRow";
import { TeamExpeditionModule, TeamExpeditionModuleEventType as Event } from "./TeamExpeditionModule";
import { TeamPlayerRow } from "./TeamPlayerRow";

export enum viewTypeinvite {
  friend = 1,
  union = 2,
}

interface Row {
  playerInfo: BaseInfo;
  teamType: Type;
}

/** Somebody whom the player can invite. */
@RefClass
export class TeamCaptainInviteListItemComp extends bind(TeamPlayerRow, { inviteBtn: CommonButtonComponent }) {
  /** Whether the player was already invited when the row was filled. Only then is a tap refused. */
  private wasInvited = false;

  override onEnable(): void {
    super.onEnable();
    this.onPress(this.ui.inviteBtn, this.btnFun);
  }

  override setData(row: Row): void {
    super.setData(row);
    this.showBaseInfo(row.playerInfo);
    this.wasInvited = this.isInvited;
    this.showButton();
  }

  private get row(): Row {
    return this.data as Row;
  }

  private get isInvited(): boolean {
    return TeamExpeditionModule.Ins.checkPlayerIsInvite(this.row.teamType, this.row.playerInfo.playerId ?? 0);
  }

  /** Uses the row's current player: a reply may arrive after the row has changed. */
  private showButton(): void {
    const { inviteBtn } = this.ui;
    inviteBtn.string = i18n(this.isInvited ? "已邀请" : "邀请");
    inviteBtn.color = this.isInvited ? BTN_COLOR.SMALL_GREY : BTN_COLOR.SMALL_YELLOW;
  }

  private btnFun(): void {
    const { teamType, playerInfo } = this.row;
    if (this.wasInvited) return PopMgr.Ins.show(i18n("已邀请"));
    TeamExpeditionModule.Ins.inviteFriendRequest(teamType, playerInfo.playerId ?? 0, () => {
      if (this.node.isValid) this.showButton();
    });
  }
}

/** Friends or members of the guild, who could join the player's team. */
@RefClass
export class TeamCaptainInviteView extends bind(BaseView, { list: ScrollerListComponent, lb_empty: GameLabel }) {
  static override readonly demo = { teamType: Type.TeamBoss, viewType_invite: viewTypeinvite.friend };
  override skinName = "TeamExpedition/prefabs/Team_Captain_InviteView";
  private teamType!: Type;
  private viewType!: viewTypeinvite;

  override initRunData({ teamType, viewType_invite }: { teamType: Type; viewType_invite: viewTypeinvite }): void {
    this.teamType = teamType;
    this.viewType = viewType_invite;
    const isFriend = viewType_invite === viewTypeinvite.friend;
    this.ui.lb_empty.string = isFriend ? i18n("没有可以邀请的好友") : i18n("没有可以邀请的联盟成员");
    this.ui.list.dataProvider = [];
    this.updateList();
    // Who is online changes all the time. Players without friends may not have unlocked the feature yet.
    if (isFriend && FriendModule.Ins.friendList.length) FriendProxy.Ins.GetFriendListRequest();
    if (!isFriend && GuildModule.Ins.isJoinGuild) GuildProxy.Ins.GetMemberListRequest();
  }

  override addEvents(): void {
    this.listen(TeamExpeditionModule.Ins, [Event.UpdateFriendList, Event.UpdateGuildList], (_event, [type]) => {
      if (type === this.teamType) this.updateList();
    });
    this.listen(FriendModule.Ins, FriendEventType.INFO_UPDATE, this.updateList);
    this.listen(GuildModule.Ins, GuildModuleEventType.MemberUpdate, this.updateList);
  }

  /** Players online come first, then those last seen. The list stays while a new one is loading. */
  private updateList(): void {
    const { teamType, viewType } = this;
    const isFriend = viewType === viewTypeinvite.friend;
    const ids = isFriend ? TeamExpeditionModule.Ins.getFriendList(teamType) : TeamExpeditionModule.Ins.getGuildList(teamType);
    if (!ids) return;
    const candidates = [...(isFriend ? FriendModule.Ins.friendList : GuildModule.Ins.memberList)] as { baseInfo?: BaseInfo }[];
    const players = ids.flatMap((id) => candidates.find(({ baseInfo }) => baseInfo?.playerId === id)?.baseInfo ?? []);
    players.sort((a, b) => secondsAway(a) - secondsAway(b));
    this.ui.list.replaceAll(players.map((playerInfo): Row => ({ playerInfo, teamType })));
  }
}
