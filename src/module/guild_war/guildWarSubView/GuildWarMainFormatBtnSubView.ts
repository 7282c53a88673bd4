import { SubView } from "@/core/view/SubView";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { Node } from "@/engine/Node";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { LANES } from "@/rules/guildWar";
import { openScreen } from "../../common/openScreen";
import { PlayerModule } from "../../player/PlayerModule";
import { GuildWarEventType as Event, GuildWarModule, idsOf } from "../GuildWarModule";
import { GuildWarTowerPos } from "../types/GuildWarType";

/** Number of fighters on a lane, with a mark if the player is one of them. */
@RefClass
export class GuildWarLaneButton extends bind(BaseComponent<readonly number[]>, { num_lb: GameLabel, my_icon: Node }) {
  override setData(ids: readonly number[]): void {
    super.setData(ids);
    this.ui.num_lb.string = i18n`${ids.length}人`;
    this.ui.my_icon.active = ids.includes(PlayerModule.Ins.playerId);
  }
}

/** Buttons at the towers of the player's guild, which open the lists of fighters. */
export class GuildWarMainFormatBtnSubView extends bind(SubView, {
  lane_1: GuildWarLaneButton,
  lane_2: GuildWarLaneButton,
  lane_3: GuildWarLaneButton,
}) {
  override addEvents(): void {
    this.buttons.forEach((button, i) => {
      const lane = LANES[i]!;
      const [x, y] = GuildWarTowerPos[lane][0];
      button.node.setPosition(x, y - 50);
      this.onPress(button.getComponent(GameButton)!, () => openScreen("GuildWarRouteInfoView", { lane }));
    });
    this.listen(GuildWarModule.Ins, Event.SelfGuildInfoUpdate, this.draw);
    this.draw();
  }

  private get buttons(): GuildWarLaneButton[] {
    const { lane_1, lane_2, lane_3 } = this.ui;
    return [lane_1, lane_2, lane_3];
  }

  private draw(): void {
    this.buttons.forEach((button, i) => button.setData(idsOf(GuildWarModule.Ins.getMyRouteInfoByRouteIndex(LANES[i]!))));
  }
}
