import { NumberFormatUtils } from "@/core/utils/NumberFormatUtils";
import { parseColor } from "@/engine/color";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { GuildFortressBattlePlayerState as State } from "@/rules/guildFortress/fighters";
import type { GuildFortressBattlePlayerInfoVo as Player } from "../battle/GuildFortressBattleEnum";
import { GuildFortressBattleMgr } from "../battle/GuildFortressBattleMgr";
import { GuildFortressCountDownComp } from "../components/GuildFortressCountDownComp";
import { stateImage } from "./GuildFortressMainViewBuildInfoPlayerItem";
import { GuildFortressPlayerItem } from "./GuildFortressPlayerItem";

export const powerOf = (player?: Player): string => (player ? i18n`战力：${NumberFormatUtils.formatNumStyle1(player.fightCap)}` : "");
export const energyOf = (player?: Player): string => (player ? i18n`精力：${player.curPower}` : "");

export interface FighterData {
  playerId: number;
}

const MARCHING_COLOR = parseColor("#00FF72");
const STANDBY_COLOR = parseColor("#00EAFF");

/** Returns a guild's name with its server. */
export const guildLabel = (guildId: number | undefined): string => {
  const guild = GuildFortressBattleMgr.Ins.getGuildInfo(guildId ?? 0);
  return guild ? i18n`【S${guild.serverId}】${guild.name}` : "";
};

/** Row of a fighter with power and current action. */
@RefClass
export class GuildFortressFighterRow extends bind(BaseComponent<FighterData>, {
  playerItem: GuildFortressPlayerItem, playerName: GameLabel, guildName: GameLabel, fight: GameLabel, power: GameLabel,
  state: GameLabel, stateTypeImg: GameSprite, time: GuildFortressCountDownComp, right: Node,
}) {
  override setData(data: FighterData): void {
    super.setData(data);
    const { playerItem, playerName, guildName, fight, power, state, stateTypeImg, time } = this.ui;
    const war = GuildFortressBattleMgr.Ins;
    const player = war.getPlayerInfo(data.playerId);
    playerItem.data = { playerId: data.playerId };
    const isMarching = player?.curState === State.Move;
    const isStandingBy = player?.curState === State.StandBy;
    playerName.string = player?.playerName ?? "";
    guildName.string = guildLabel(player?.guildId);
    fight.string = powerOf(player);
    power.string = energyOf(player);
    if (isMarching) state.string = i18n("行军中...");
    else state.string = isStandingBy ? i18n("驻守中...") : "";
    state.node.color = isMarching ? MARCHING_COLOR : STANDBY_COLOR;
    stateTypeImg.source = stateImage(data.playerId);
    time.node.active = isMarching;
    if (isMarching) time.startCountDown(war.getSurplusMoveTime(data.playerId));
  }
}
