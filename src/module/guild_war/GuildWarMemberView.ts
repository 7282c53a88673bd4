import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { powerText } from "@/core/utils/NumberFormatUtils";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { type GuildMember_Guild_S2C as Member, GuildWarStatus_Guild_Enum as Phase } from "@/proxy/proto/GuildProto";
import { GuildProxy } from "@/proxy/proxy/GuildProxy";
import { GuildModule } from "../guild/GuildModule";
import { GuildBasePanel } from "../guild/guildScreens";
import { PlayerRow, PRESENCE_COLORS } from "../player/PlayerRow";
import { GuildWarEventType as Event, GuildWarModule } from "./GuildWarModule";
import { LANES } from "@/rules/guildWar";
import { RouteType } from "./types/GuildWarType";

const NAMES: Readonly<Record<RouteType, string>> = { [RouteType.Top]: "上路", [RouteType.Mid]: "中路", [RouteType.Bot]: "下路" };

/** Row of a guild's member with their lane. */
@RefClass
export class GuildWarMemberItem extends bind(PlayerRow, { lane_lb: GameLabel }) {
  override setData(member: Member & { lane?: RouteType; isDark: boolean }): void {
    super.setData(member);
    const { baseInfo = {}, lane, isDark } = member;
    this.showBaseInfo(baseInfo, powerText(baseInfo.fightCap));
    if (lane) this.ui.lane_lb.string = i18n(NAMES[lane]);
    else this.ui.lane_lb.string = isDark ? "？" : i18n("未报名");
    this.ui.lane_lb.node.color = lane ? PRESENCE_COLORS.here : PRESENCE_COLORS.away;
  }
}

/** Members of the player's guild or of the opponent. Of the latter, only the lanes that are lit are known. */
@RefClass
export class GuildWarMemberView extends bind(GuildBasePanel, { lb_title: GameLabel, list: ScrollerListComponent }) {
  override skinName = "guild_war/prefabs/view/guildWarMemberView";
  static override readonly demo = { isOpponent: false };
  private isOpponent = false;
  /** The lane whose fighters come first, such as one that has just been lit. */
  private lane: RouteType | undefined;

  override initRunData({ isOpponent, lane }: { isOpponent: boolean; lane?: RouteType }): void {
    this.isOpponent = isOpponent;
    this.lane = lane;
  }

  override addEvents(): void {
    this.listen(GuildWarModule.Ins, Event.OpponentInfoUpdate, this.updateView);
  }

  override updateView(): void {
    const { opponent, isMatched } = GuildWarModule.Ins;
    const guild = this.isOpponent ? opponent?.guild : GuildModule.Ins.playerGuildDetail?.guild;
    this.ui.lb_title.string = guild?.name ?? i18n(isMatched ? "轮空" : "匹配中");
    if (!this.isOpponent) return this.showMembers([...GuildModule.Ins.memberList]);
    if (!guild) return this.showMembers([]);
    const show = ({ memberList }: { memberList?: Iterable<Member> }): void => this.showMembers([...(memberList ?? [])]);
    GuildProxy.Ins.GetGuildMemberListRequest({ guildId: guild.id }, [show]);
  }

  private showMembers(members: Member[]): void {
    const side = Number(this.isOpponent);
    const laneOf = (id = 0): RouteType | undefined => LANES.find((lane) => GuildWarModule.Ins.sidesOf(lane)[side]!.includes(id));
    const isDark = this.isOpponent && (GuildWarModule.Ins.getCurPhaseInfo()?.status ?? 0) < Phase.Battle;
    const rows = members.map((member) => ({ ...member, lane: laneOf(member.baseInfo?.playerId), isDark }));
    const isFirst = ({ lane }: { lane?: RouteType }): boolean => !!lane && lane === this.lane;
    this.ui.list.replaceAll(rows.sort((a, b) => Number(isFirst(b)) - Number(isFirst(a))));
  }
}
