import { SubView } from "@/core/view/SubView";
import { bind } from "@/extension/view/ResBase";
import { GuildWarBattleStatus as Status, LANES } from "@/rules/guildWar";
import { GuildWarDuelPanel } from "../components/GuildWarDuelPanel";
import { GuildWarModule } from "../GuildWarModule";

/** The current duel of each lane. */
export class GuildWarMainFightingInfoSubView extends bind(SubView, {
  duel_1: GuildWarDuelPanel,
  duel_2: GuildWarDuelPanel,
  duel_3: GuildWarDuelPanel,
}) {
  mainLoop(): void {
    const { duel_1, duel_2, duel_3 } = this.ui;
    [duel_1, duel_2, duel_3].forEach((panel, i) => {
      const lane = GuildWarModule.Ins.getLane(LANES[i]!);
      panel.node.active = lane.status === Status.Fighting;
      if (panel.node.active) panel.setData(lane);
    });
  }
}
