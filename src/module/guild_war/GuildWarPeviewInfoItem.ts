import { ListView } from "@/component/ui/list/ListView";
import { NumberFormatUtils } from "@/core/utils/NumberFormatUtils";
import { parseColor } from "@/engine/color";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { BaseInfo_GameDef_S2C as Player, Hero_GameDef_S2C as Hero } from "@/proxy/proto/GameDefProto";
import { findPlayer } from "../player/findPlayer";
import { PlayerRow } from "../player/PlayerRow";
import { heroCells } from "./GuildWarRouteInfoItem";

interface GuildWarPlayerInfo {
  baseInfo: Player;
  heroList?: readonly Hero[];
  index: number;
  isJoin: boolean;
}

const COLORS = { joined: parseColor("#27FF30"), away: parseColor("#aaaaaa") };

/** Row of a member with their team for the war. */
@RefClass
export class GuildWarPrviewInfoItem extends bind(PlayerRow, { order_lb: GameLabel, state_lb: GameLabel, hero_list: ListView }) {
  override setData(row: GuildWarPlayerInfo): void {
    super.setData(row);
    const { order_lb, state_lb, hero_list } = this.ui;
    const { baseInfo, heroList, index, isJoin } = row;
    this.showBaseInfo(baseInfo, i18n`战力 ${NumberFormatUtils.formatNumStyle1(baseInfo.fightCap)}`);
    order_lb.string = String(index);
    state_lb.string = i18n(isJoin ? "已报名" : "未报名");
    state_lb.node.color = isJoin ? COLORS.joined : COLORS.away;
    hero_list.dataProvider = heroCells(heroList);
    const showTeam = (heroes: Iterable<Hero> = []): void => {
      hero_list.dataProvider = heroCells([...heroes].filter(({ pos }) => pos));
    };
    // Members who haven't signed up show their usual team.
    findPlayer(this, isJoin ? undefined : baseInfo.playerId, (player) => showTeam(player.heroList), { maxAgeSeconds: 10 });
  }
}
