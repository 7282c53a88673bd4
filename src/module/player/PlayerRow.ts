import { ListItemRenderComponent } from "@/component/ui/list/ListItemRenderComponent";
import { TimerManager } from "@/core/manager/TimerManager";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { BaseInfo_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import { DAY } from "@/rules/serverZone";
import { PlayerHeadDataComponent } from "./PlayerHeadDataComponent";
import { PlayerModule } from "./PlayerModule";

/** Colours of the text that tells whether a player is online. Readable on rows. */
export const PRESENCE_COLORS = { here: 0x9df27a, away: 0xdadffa } as const;

/** Seconds since a player was online; 0 if they are. */
export function secondsAway({ offlineTime, playerId }: BaseInfo_GameDef_S2C): number {
  return offlineTime && playerId !== PlayerModule.Ins.playerId ? Math.max(TimerManager.Ins.getServerTime() - offlineTime, 0) : 0;
}

/** Days and hours, with "or more" from 31 days on. */
function absenceText(away: number): string {
  if (!away) return i18n("在线");
  return TimerManager.Ins.getFormatBySecond2(away) + (away >= 31 * DAY ? i18n("以上") : "");
}

/** Shows whether a player is online, or for how long they have been away. `textOf` gets the seconds since then. */
export function showPresence(label: GameLabel, player: BaseInfo_GameDef_S2C, textOf = absenceText): void {
  const away = secondsAway(player);
  label.string = textOf(away);
  label.node.color = away ? PRESENCE_COLORS.away : PRESENCE_COLORS.here;
}

/**
 * A player in a list, on the prefab `player_row`. Lists add their own content to its slots: `place` before the avatar, which is off
 * unless needed, `line` below the name, and `right`.
 */
@RefClass
export class PlayerRow extends bind(ListItemRenderComponent, {
  playerHead: PlayerHeadDataComponent,
  playerName: GameLabel,
  lb_line: GameLabel,
}) {
  protected showBaseInfo(baseInfo: BaseInfo_GameDef_S2C, line = ""): void {
    const { playerHead, playerName, lb_line } = this.ui;
    playerHead.setData({ baseInfo });
    playerName.string = baseInfo.name ?? "";
    lb_line.string = line;
    lb_line.node.active = !!line;
  }
}
