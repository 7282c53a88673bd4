import { ListView } from "@/component/ui/list/ListView";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { RoleSpine } from "@/extension/game/RoleSpine";
import { bind } from "@/extension/view/ResBase";
import type { TeamMember_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import { TeamType_TeamExpedition_Enum as Type } from "@/proxy/proto/TeamExpeditionProto";
import { memberCap } from "@/rules/team";
import { PlayerModule } from "../player/PlayerModule";
import { SummonerUtils } from "../summoner/SummonerUtils";
import { TeamExpeditionModule } from "./TeamExpeditionModule";
import type { TeamHall } from "./TeamHallMainView";
import { TeamHelpComp } from "./TeamHelpComp";
import type { TeamMember } from "./TeamMemberItem";

interface Block extends TeamHall {
  /** Returns the text above a member, such as a score; without `member` it's for a free place. Also used for the player without a team. */
  memberText?(member?: TeamMember_GameDef_S2C): string;
}

/** The player's team on an event's page, or the player alone, with the buttons for it. */
@RefClass
export class TeamBlock extends bind(BaseComponent<Block>, {
  teamMainName: GameLabel, members: ListView, alone: Node, ownModel: RoleSpine, ownName: GameLabel, ownLabel: GameLabel,
  TeamMainNode: TeamHelpComp,
}) {
  override setData(block: Block): void {
    super.setData(block);
    const { teamMainName, members, alone, ownModel, ownName, ownLabel, TeamMainNode } = this.ui;
    const { teamType, memberText = () => "" } = block;
    const team = TeamExpeditionModule.Ins.getTeamInfo(teamType)?.teamInfo?.team;
    const { playerId, name = "" } = PlayerModule.Ins.playerInfo ?? {};
    TeamMainNode.init(block);
    alone.active = !team;
    members.node.active = !!team;
    teamMainName.string = team?.name ?? name;
    if (!team) {
      ownModel.source = SummonerUtils.getSummonerSkinPath();
      ownName.string = name;
      ownLabel.string = memberText({ baseInfo: { playerId } });
      return;
    }
    const isLeader = ({ baseInfo }: TeamMember_GameDef_S2C): boolean => baseInfo?.playerId === team.leader;
    const teamMembers = [...(team.members ?? [])];
    // Against the boss, members stand in the order in which they fight. Otherwise the captain comes first.
    if (teamType !== Type.TeamBoss) teamMembers.sort((a, b) => Number(isLeader(b)) - Number(isLeader(a)));
    members.dataProvider = Array.from({ length: memberCap(teamType) }, (_, i): TeamMember => ({
      playerInfo: teamMembers[i]?.baseInfo, labelStr: memberText(teamMembers[i]), teamType,
    }));
  }
}
