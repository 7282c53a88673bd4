import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameSprite } from "@/extension/game/GameSprite";
import { bind } from "@/extension/view/ResBase";
import { GuildFortressBattlePlayerState as State } from "@/rules/guildFortress/fighters";
import { GuildFortressBattleMgr } from "../battle/GuildFortressBattleMgr";
import type { Pair } from "../battle/groupFighters";
import { GuildFortressCountDownComp } from "../components/GuildFortressCountDownComp";
import { GuildFortressPlayerItem } from "./GuildFortressPlayerItem";

/** Returns an icon for fighters who march or stand by; otherwise "". */
export const stateImage = (playerId: number): string => {
  const state = GuildFortressBattleMgr.Ins.getPlayerInfo(playerId)?.curState;
  if (state === State.Move) return "guildFortress/new_ui/auto/blz_img_xingjun";
  if (state === State.StandBy) return "guildFortress/new_ui/auto/blz_img_zhushou";
  return "";
};

/** A fighter in the selected building. */
@RefClass
export class GuildFortressMainViewBuildInfoPlayerItem extends bind(BaseComponent<{ playerId: number }>, {
  playerItemNode: GuildFortressPlayerItem, stateImg: GameSprite,
}) {
  override setData(data: { playerId: number }): void {
    super.setData(data);
    this.ui.playerItemNode.data = data;
    this.ui.stateImg.source = stateImage(data.playerId);
  }
}

/** A fight in the selected building. */
@RefClass
export class GuildFortressMainViewBuildInfoBattlePlayerItem extends bind(BaseComponent<Pair>, {
  leftPlayerNode: GuildFortressPlayerItem, rightPlayerNode: GuildFortressPlayerItem, rightBuildNode: Node, time: GuildFortressCountDownComp,
}) {
  override setData(pair: Pair): void {
    super.setData(pair);
    const { leftPlayerNode, rightPlayerNode, rightBuildNode, time } = this.ui;
    const { leftPlayerId, rigthPlayerId } = pair;
    leftPlayerNode.data = { playerId: leftPlayerId };
    rightPlayerNode.node.active = !!rigthPlayerId;
    rightBuildNode.active = !rigthPlayerId;
    if (rigthPlayerId) rightPlayerNode.data = { playerId: rigthPlayerId };
    time.startCountDown(GuildFortressBattleMgr.Ins.getSurplusFightTime(leftPlayerId));
  }
}
