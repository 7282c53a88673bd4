import { ease } from "@/engine/ease";
import { Node } from "@/engine/Node";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { playOnce } from "@/extension/game/playOnce";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { GuildBaseView } from "../guild/guildScreens";
import { GuildWarModule } from "./GuildWarModule";
import { GuildWarStartViewShowTime } from "./types/GuildWarType";

/** Banner at the start of a round's battle. It closes by itself. */
@RefClass
export class GuildWarBattleStartView extends bind(GuildBaseView, { round_lb: GameLabel, root_node: Node, eff_node_01: GameSpine }) {
  override skinName = "guild_war/prefabs/view/guild_war_battle_start_view";
  override isBlockInputEvents = false;

  override addEvents(): void {
    const { round_lb, root_node, eff_node_01 } = this.ui;
    round_lb.string = i18n`第${GuildWarModule.Ins.curRoundPhaseTiemInfo?.roundNum ?? 1}轮`;
    root_node.scale = 0.2;
    tween(root_node).to(0.5, { scale: 1 }, { ease: ease.inOutBack }).start();
    this.undo(() => stopTweens(root_node));
    this.undo(playOnce(eff_node_01, "ui_gjls", () => eff_node_01.repeat("ui_gjls+xh")));
    this.after(GuildWarStartViewShowTime, () => this.undo(playOnce(eff_node_01, "ui_gjls+xh+xs", () => this.close())));
  }
}
