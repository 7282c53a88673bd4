import { SubView } from "@/core/view/SubView";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { bind } from "@/extension/view/ResBase";
import { LANES } from "@/rules/guildWar";
import { openScreen } from "../../common/openScreen";
import { GuildModule, GuildModuleEventType } from "../../guild/GuildModule";
import { GuildWarEventType as Event, GuildWarModule } from "../GuildWarModule";
import { GuildWarTowerPos } from "../types/GuildWarType";

/** Shows which of the opponent's lanes are lit, and the player's flare. */
export class GuildWarMainLightingSubView extends bind(SubView, {
  light_1: GameSprite,
  light_2: GameSprite,
  light_3: GameSprite,
  use_lighting_btn: GameButton,
  lighting_num_lb: GameLabel,
}) {
  override addEvents(): void {
    this.onPress(this.ui.use_lighting_btn, () => openScreen("GuildWarSelectRocketView", { towerPos: GuildWarTowerPos }));
    this.listen(GuildWarModule.Ins, [Event.ZmInfoUpdate, Event.GuildWarStatusUpdate], this._updateLighting);
    this.listen(GuildModule.Ins, GuildModuleEventType.GuildPlayerGuildUpdate, this._updateLighting);
    this._updateLighting();
  }

  private _updateLighting(): void {
    const { light_1, light_2, light_3, use_lighting_btn, lighting_num_lb } = this.ui;
    const { zhaoMing, isDark } = GuildWarModule.Ins;
    const routes = [...(zhaoMing?.routes ?? [])];
    [light_1, light_2, light_3].forEach((light, i) => {
      const lane = LANES[i]!;
      const [x, y] = GuildWarTowerPos[lane][1];
      light.node.setPosition(x, y - 20);
      light.node.active = isDark;
      light.source = `guild_war/new_ui/${routes.find(({ index }) => index === lane)?.num ? "lit" : "dark"}`;
    });
    const remainingFlares = zhaoMing?.left ?? 0;
    use_lighting_btn.node.active = isDark && remainingFlares > 0;
    lighting_num_lb.string = `×${remainingFlares}`;
  }
}
