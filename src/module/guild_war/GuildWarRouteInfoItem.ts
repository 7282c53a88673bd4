import { ListView } from "@/component/ui/list/ListView";
import { powerText } from "@/core/utils/NumberFormatUtils";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { bind } from "@/extension/view/ResBase";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import type { Hero_GameDef_S2C as Hero } from "@/proxy/proto/GameDefProto";
import { EGuildPositionType_Guild_Enum as Post } from "@/proxy/proto/GuildProto";
import type { WarPlayerEntity_GuildWar_S2C as Fighter } from "@/proxy/proto/GuildWarProto";
import { GuildWarProxy } from "@/proxy/proxy/GuildWarProxy";
import { GuildModule } from "../guild/GuildModule";
import { PlayerModule } from "../player/PlayerModule";
import { PlayerRow } from "../player/PlayerRow";
import { GuildWarEventType as Event, GuildWarModule } from "./GuildWarModule";

export const heroCells = (heroes: Iterable<Hero> = []) =>
  Array.from(heroes, (hero) => ({ type: Entity.EEntityTypeHero, code: hero.code ?? 0, num: 1, originData: hero }));

interface Row extends Fighter {
  order: number;
  routeIndex: number;
  canMove: boolean;
}

/** Row of a lane's fighter with their team. Members can only move themselves, elders and higher posts everybody. */
@RefClass
export class GuildWarRouteInfoItem extends bind(PlayerRow, {
  order_lb: GameLabel,
  hero_list: ListView,
  up_btn: GameButton,
  change_route_btn: GameButton,
}) {
  /** Read by the menu of lanes. */
  get fighter(): Row {
    return this.data as Row;
  }

  override onEnable(): void {
    super.onEnable();
    this.onPress(this.ui.change_route_btn, () => GuildWarModule.Ins.dispatchEvent(Event.SelectChangeRouteOperateBtn, this));
    this.onPress(this.ui.up_btn, () => GuildWarProxy.Ins.ChangePositionRequest({ playerId: this.fighter.baseInfo?.playerId }));
  }

  override setData(row: Row): void {
    super.setData(row);
    const { order_lb, hero_list, up_btn, change_route_btn } = this.ui;
    const { baseInfo = {}, heroList, order, canMove } = row;
    this.showBaseInfo(baseInfo, powerText(baseInfo.fightCap));
    order_lb.string = String(order);
    hero_list.dataProvider = heroCells(heroList);
    const isElder = (GuildModule.Ins.playerGuild?.position ?? 0) >= Post.EGuildPositionTypePresbyter;
    const isMovable = canMove && (isElder || baseInfo.playerId === PlayerModule.Ins.playerId);
    change_route_btn.node.active = isMovable;
    up_btn.node.active = isMovable && order > 1;
  }
}
