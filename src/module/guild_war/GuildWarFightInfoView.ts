import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { TabBarComponent } from "@/component/ui/TabBarComponent";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { RoundBattleInfo_GuildWar_S2C as RoundMatches } from "@/proxy/proto/GuildWarProto";
import { GuildWarProxy } from "@/proxy/proxy/GuildWarProxy";
import { ROUNDS } from "@/rules/guildWar";
import { GuildBasePanel } from "../guild/guildScreens";
import { GuildWarModule } from "./GuildWarModule";

/** The matches of a season in the player's zone, round by round. */
@RefClass
export class GuildWarFightInfoView extends bind(GuildBasePanel, { tabBar: TabBarComponent, list: ScrollerListComponent }) {
  override skinName = "guild_war/prefabs/view/guildWarFightInfoView";
  private rounds: RoundMatches[] = [];
  private shownRound = 0;

  override updateView(): void {
    const { tabBar } = this.ui;
    tabBar.onItemSelectCallback = (round) => this.showRound(round);
    tabBar.setData(Array.from({ length: ROUNDS }, (_, i) => ({ index: i + 1, text: i18n`第${i + 1}轮` })));
    tabBar.setIndex(GuildWarModule.Ins.curRoundPhaseTiemInfo?.roundNum ?? 1);
    GuildWarProxy.Ins.GetBattleListRequest([({ rounds }) => {
      this.rounds = [...(rounds ?? [])];
      // Selects the last finished round.
      const last = Math.max(1, ...this.rounds.map(({ roundNum = 0 }) => roundNum));
      tabBar.setIndex(last);
    }]);
  }

  private showRound(round: number): void {
    if (round !== this.shownRound) this.ui.list.scrollerView.scrollToTop();
    this.shownRound = round;
    const { battles } = this.rounds.find(({ roundNum }) => roundNum === round) ?? {};
    this.ui.list.replaceAll(Array.from(battles ?? [], (battle) => ({ battle, round })));
  }
}
