import { PopMgr } from "@/core/popMessage/PopMgr";
import { Node, NodeEvent } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { GuildWarProxy } from "@/proxy/proxy/GuildWarProxy";
import { LANES } from "@/rules/guildWar";
import { openScreen, stillHere } from "../common/openScreen";
import { GuildBaseView } from "../guild/guildScreens";
import { GuildWarEventType as Event, GuildWarModule } from "./GuildWarModule";
import { GuildWarTowerPos } from "./types/GuildWarType";

/** Dialog to choose the opponent's tower for the player's flare. A tap elsewhere cancels it. */
@RefClass
export class GuildWarSelectRocketView extends bind(GuildBaseView, {
  field: Node,
  rocket_1: GameButton,
  rocket_2: GameButton,
  rocket_3: GameButton,
}) {
  override skinName = "guild_war/prefabs/view/guildWarSelectRocketView";
  static override readonly demo = { towerPos: GuildWarTowerPos };
  private towerPos: typeof GuildWarTowerPos = GuildWarTowerPos;

  override initRunData({ towerPos }: { towerPos?: typeof GuildWarTowerPos }): void {
    if (towerPos) this.towerPos = towerPos;
  }

  override addEvents(): void {
    const { rocket_1, rocket_2, rocket_3 } = this.ui;
    [rocket_1, rocket_2, rocket_3].forEach((button, i) => {
      const lane = LANES[i]!;
      const [_myTower, [x, y]] = this.towerPos[lane];
      button.node.setPosition(x, y);
      this.onPress(button, () => {
        this.close();
        const isHere = stillHere();
        GuildWarProxy.Ins.ZhaoMingRequest({ index: lane }, [() => {
          PopMgr.Ins.show(i18n("这一路亮了"));
          if (isHere()) openScreen("GuildWarMemberView", { isOpponent: true, lane });
        }]);
      });
    });
    this.listen(this.root, NodeEvent.TouchEnd, this.close);
    this.listen(GuildWarModule.Ins, Event.GuildWarStatusUpdate, () => {
      if (!GuildWarModule.Ins.isDark) this.close();
    });
  }
}
