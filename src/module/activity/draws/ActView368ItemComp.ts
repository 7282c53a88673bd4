import { AgentMgr } from "@/core/agent/AgentMgr";
import { parseColor } from "@/engine/color";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { RoleSpine } from "@/extension/game/RoleSpine";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { Sailor } from "@/rules/activity/sailing";

interface Ship {
  rankData: Sailor | undefined;
  isself: boolean;
}

const LOOKS = {
  own: { model: "xinshi_02", scale: 0.8, color: parseColor("#ff68eb") },
  other: { model: "xinshi_03", scale: 0.7, color: parseColor("#48ff7c") },
};

/** A player's ship, with its place. */
@RefClass
export class ActView368ItemComp extends bind(BaseComponent<Ship>, {
  ship: RoleSpine, lb_name: GameLabel, lb_key: GameLabel, RankNode: GameLabel,
}) {
  override setData(data: Ship): void {
    super.setData(data);
    const { ship, lb_name, lb_key, RankNode } = this.ui;
    const { rankData, isself } = data;
    const { model, scale, color } = isself ? LOOKS.own : LOOKS.other;
    this.node.opacity = rankData ? 255 : 0;
    if (!rankData) return;
    const { name, serverId } = rankData.playerBaseInfo;
    ship.source = `activity/new_ui/368/spine/${model}/${model}`;
    ship.playAction("daiji");
    ship.isFlipX = true;
    ship.node.scale = scale;
    lb_name.string = serverId ? `[${AgentMgr.Ins.serverName}]${name}` : name;
    lb_name.node.color = color;
    lb_key.string = i18n`${rankData.key}米`;
    RankNode.string = i18n`第${rankData.rank}名`;
  }
}
