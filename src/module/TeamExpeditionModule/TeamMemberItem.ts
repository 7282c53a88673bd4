import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { UIUtils } from "@/core/utils/UIUtils";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { RoleSpine } from "@/extension/game/RoleSpine";
import { bind } from "@/extension/view/ResBase";
import type { BaseInfo_GameDef_S2C as BaseInfo } from "@/proxy/proto/GameDefProto";
import type { TeamType_TeamExpedition_Enum as Type } from "@/proxy/proto/TeamExpeditionProto";
import { openScreen } from "../common/openScreen";
import { PlayerModule } from "../player/PlayerModule";
import { showPlayer } from "../player/showPlayer";
import { SummonerUtils } from "../summoner/SummonerUtils";
import { TeamExpeditionModule, TeamPlayerState } from "./TeamExpeditionModule";
import { TeamHallMainView } from "./TeamHallMainView";

export interface TeamMember {
  /** None for a free place. */
  playerInfo?: BaseInfo;
  /** Such as the member's score. */
  labelStr?: string;
  teamType: Type;
}

/** A member's place in a team, or a free one, where a tap shows players to invite. */
@RefClass
export class TeamMemberItem extends bind(BaseComponent<TeamMember>, {
  haveTeamNode: Node, unTeamNode: Node, btnNode: Node, offBtn: GameButton, traLeaderBtn: CommonButtonComponent, playerName: GameLabel,
  labelStr: GameLabel, roleModule: RoleSpine, addNode: Node,
}) {
  override onEnable(): void {
    const { offBtn, traLeaderBtn } = this.ui;
    const teams = TeamExpeditionModule.Ins;
    this.onPress(this, this.lookFun);
    this.onPress(offBtn, () => teams.tickMemberRequest({ playerId: this.playerId, teamType: this.data.teamType }));
    this.onPress(traLeaderBtn, () => teams.transLeaderRequest(this.data.teamType, this.playerId));
  }

  private get playerId(): number {
    return this.data.playerInfo?.playerId ?? 0;
  }

  override setData(member: TeamMember): void {
    super.setData(member);
    const { haveTeamNode, unTeamNode, btnNode, playerName, labelStr, roleModule, addNode } = this.ui;
    const { playerInfo, teamType } = member;
    const teams = TeamExpeditionModule.Ins;
    haveTeamNode.active = !!playerInfo;
    unTeamNode.active = !playerInfo;
    UIUtils.showPlus(addNode, !playerInfo, { fadeSeconds: 2 });
    const isOther = !!playerInfo && this.playerId !== PlayerModule.Ins.playerId;
    this.getComponent(GameButton)!.enabled = !playerInfo || isOther;
    btnNode.active = isOther && teams.getSelfState(teamType) === TeamPlayerState.captain;
    playerName.string = playerInfo?.name ?? "";
    labelStr.string = member.labelStr ?? "";
    roleModule.source = playerInfo ? SummonerUtils.getSummonerSkinPath(playerInfo.dermaCode ?? 0) : "";
  }

  private lookFun(): void {
    const { playerInfo, teamType } = this.data;
    if (!playerInfo) openScreen(TeamHallMainView, { teamType });
    else showPlayer(this.playerId);
  }
}
