import { ListItemRenderComponent } from "@/component/ui/list/ListItemRenderComponent";
import { ListView } from "@/component/ui/list/ListView";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { EarlyTaps } from "@/engine/EarlyTaps";
import { Node, NodeEvent } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { GuildWarStatus_Guild_Enum as Phase } from "@/proxy/proto/GuildProto";
import type { WarPlayerEntity_GuildWar_S2C as Fighter } from "@/proxy/proto/GuildWarProto";
import { GuildWarProxy } from "@/proxy/proxy/GuildWarProxy";
import { LANES } from "@/rules/guildWar";
import { openScreen } from "../common/openScreen";
import { GuildBasePanel } from "../guild/guildScreens";
import { GuildWarEventType as Event, GuildWarModule } from "./GuildWarModule";
import type { GuildWarRouteInfoItem } from "./GuildWarRouteInfoItem";
import { RouteType } from "./types/GuildWarType";

interface Vo {
  lane: RouteType;
}

const TITLES: Readonly<Record<RouteType, string>> = {
  [RouteType.Top]: "上路战况", [RouteType.Mid]: "中路战况", [RouteType.Bot]: "下路战况",
};
const OperationName: Readonly<Record<RouteType, string>> = {
  [RouteType.Top]: "调往上路", [RouteType.Mid]: "调往中路", [RouteType.Bot]: "调往下路",
};
/** Pixels from the button up to its menu. */
const MENU_OFFSET = 125;

/** Menu item with a lane to which the fighter can be moved. */
@RefClass
export class GuildWarLaneChoice extends bind(ListItemRenderComponent, { lb: GameLabel, arrow_img: Node }) {
  override setData(data: { lane: RouteType; isLast: boolean }): void {
    super.setData(data);
    this.ui.lb.string = i18n(OperationName[data.lane]);
    this.ui.arrow_img.active = data.isLast;
  }
}

/** Fighters of a lane, in the order in which they fight. */
@RefClass
export class GuildWarRouteInfoView extends bind(GuildBasePanel, {
  lb_title: GameLabel,
  team_num_lb_01: GameLabel,
  team_num_lb_02: GameLabel,
  team_list: ListView,
  operateGp: ListView,
  maskPanel: Node,
}) {
  override skinName = "guild_war/prefabs/view/guildWarRouteInfoView";
  static override readonly demo = { lane: RouteType.Mid };
  private readonly war = GuildWarModule.Ins;
  private declare lane: RouteType;
  /** Id of the fighter whose menu is open. The rows may have changed before a lane is chosen. */
  private chosenFighter: number | undefined;

  override initRunData({ lane }: Vo): void {
    this.lane = lane;
    this.switchOperationGp(false);
  }

  override addEvents(): void {
    const { maskPanel, operateGp, team_list } = this.ui;
    this.onPick(team_list, ({ heroList }: Fighter) => openScreen("GuildWarFormationShowView", { heroList: heroList ?? [] }));
    this.listen(maskPanel, NodeEvent.TouchEnd, () => this.switchOperationGp(false));
    this.onPick(operateGp, ({ lane }: { lane: RouteType }) => this.moveFighter(lane));
    this.listen(this.war, Event.SelfGuildInfoUpdate, this.updateView);
    this.listen(this.war, Event.SelectChangeRouteOperateBtn, (_event, [row]) => this.toggleMenu(row as GuildWarRouteInfoItem));
  }

  override updateView(): void {
    const { ui, war, lane } = this;
    const entities = [...(war.getMyRouteInfoByRouteIndex(lane)?.entities ?? [])];
    ui.lb_title.string = i18n(TITLES[lane]);
    ui.team_num_lb_01.string = i18n`我方：${entities.length}人`;
    const [_myFighters, opponents] = war.sidesOf(lane);
    ui.team_num_lb_02.string = i18n`对方：${opponents.length || "？"}人`;
    const canMove = war.getCurPhaseInfo()?.status === Phase.Adjust;
    if (!canMove) this.switchOperationGp(false);
    ui.team_list.dataProvider = entities.map((entity, i) => ({ ...entity, order: i + 1, routeIndex: lane, canMove }));
  }

  /** A tap on another row closes the menu first. */
  private toggleMenu(row: GuildWarRouteInfoItem): void {
    this.chosenFighter = row.fighter.baseInfo?.playerId;
    if (this.ui.operateGp.node.active) return this.switchOperationGp(false);
    const otherLanes = LANES.filter((lane) => lane !== row.fighter.routeIndex);
    const { operateGp, maskPanel } = this.ui;
    operateGp.dataProvider = otherLanes.map((lane, i) => ({ lane, isLast: i === otherLanes.length - 1 }));
    operateGp.node.y = operateGp.node.parent!.toLocal(row.ui.change_route_btn.node.toWorld()).y + MENU_OFFSET;
    this.switchOperationGp(true);
    EarlyTaps.Ins.onScreenAppeared(operateGp.node, maskPanel);
  }

  switchOperationGp(isShown: boolean): void {
    this.ui.operateGp.node.active = this.ui.maskPanel.active = isShown;
  }

  private moveFighter(index: RouteType): void {
    this.switchOperationGp(false);
    GuildWarProxy.Ins.ChangeRouteRequest({ playerId: this.chosenFighter, index }, [() => PopMgr.Ins.show(i18n("已调整"))]);
  }
}
