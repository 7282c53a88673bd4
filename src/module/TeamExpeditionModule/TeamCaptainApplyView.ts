import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { TimerManager } from "@/core/manager/TimerManager";
import { BaseView } from "@/core/view/BaseView";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { bind } from "@/extension/view/ResBase";
import {
  type ApplyRecord_TeamExpedition_S2C as Application, TeamType_TeamExpedition_Enum as Type,
} from "@/proxy/proto/TeamExpeditionProto";
import { FriendModule } from "../friend/FriendModule";
import { TeamExpeditionModule, TeamExpeditionModuleEventType as Event } from "./TeamExpeditionModule";
import { TeamPlayerRow } from "./TeamPlayerRow";

/** Seconds between two checks for expired applications. */
const CHECK_SECONDS = 2;

/** A player who has applied to join. */
@RefClass
export class TeamCaptainApplyListItemComp extends bind(TeamPlayerRow, { yesBtn: GameButton, noBtn: GameButton }) {
  override onEnable(): void {
    super.onEnable();
    const teams = TeamExpeditionModule.Ins;
    this.onPress(this.ui.yesBtn, () => teams.captainAgreeMemberRequest(this.teamType, this.applicantId));
    this.onPress(this.ui.noBtn, () => teams.captainRejectMemberRequest(this.teamType, this.applicantId));
  }

  private get teamType(): Type {
    return (this.data as Application).teamType ?? 0;
  }

  private get applicantId(): number {
    return (this.data as Application).member?.baseInfo?.playerId ?? 0;
  }

  override setData(application: Application): void {
    super.setData(application);
    this.showBaseInfo(application.member?.baseInfo ?? {});
  }
}

/** The applications, for the captain. */
@RefClass
export class TeamCaptainApplyView extends bind(BaseView, { list: ScrollerListComponent }) {
  static override readonly demo = (): Type => {
    const dt = TimerManager.Ins.getServerTime();
    const friends = FriendModule.Ins.friendList.map(({ baseInfo }) => ({ member: { baseInfo }, dt }));
    TeamExpeditionModule.Ins.refreshApplyListFun(friends, Type.TeamBoss);
    return Type.TeamBoss;
  };
  override skinName = "TeamExpedition/prefabs/Team_Captain_ApplyView";
  private teamType!: Type;

  override initRunData(teamType: Type): void {
    this.teamType = teamType;
    this.updateList();
  }

  override addEvents(): void {
    this.listen(TeamExpeditionModule.Ins, Event.RefreshApplyList, (_event, [type]) => {
      if (type === this.teamType) this.updateList();
    });
    this.every(CHECK_SECONDS, () => {
      if (TeamExpeditionModule.Ins.applicationsOf(this.teamType).length !== this.ui.list.dataProvider.length) this.updateList();
    });
  }

  private updateList(): void {
    const { teamType } = this;
    const applications = TeamExpeditionModule.Ins.applicationsOf(teamType);
    this.ui.list.replaceAll(applications.map((application) => ({ ...application, teamType })));
  }
}
