import { GuildTranscriptLO } from "@/config/guild";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { bind } from "@/extension/view/ResBase";
import type { GuildTranscriptDetailInfo_GuildTranscript_S2C } from "@/proxy/proto/GuildTranscriptProto";
import { openScreen, stillHere } from "../common/openScreen";
import { PlayerModule } from "../player/PlayerModule";
import { CommonRankAndRewardPanelViewType } from "../rank/RankEnumType";
import { GuildModuleEventType as Event } from "./GuildModule";
import { GuildBasePanel } from "./guildScreens";
import type { GuildTranscriptBossInfoItemVo } from "./GuildTranscriptBossInfoItem";

function showHunters(info: GuildTranscriptDetailInfo_GuildTranscript_S2C | undefined): void {
  const ranks = Array.from(info?.killInfo ?? [], ({ baseInfo, hurt }, i) => ({ rank: i + 1, key: hurt, playerBaseInfo: baseInfo }));
  const selfRank = ranks.find(({ playerBaseInfo }) => playerBaseInfo?.playerId === PlayerModule.Ins.playerId);
  openScreen("CommonRankAndRewardPanel", {
    viewConfig: [{
      viewType: CommonRankAndRewardPanelViewType.RANK, titleStr: "伤害排行", rankTypeTxt: "伤害",
      getCustomInfo: (show?: (board: object) => void) => show?.({ ranks, selfRank }),
    }],
  });
}

@RefClass
export class GuildTranscriptBossListView extends bind(GuildBasePanel, { list: ScrollerListComponent }) {
  override skinName = "guild/prefabs/view/guildTranscriptBossListView";

  override addEvents(): void {
    this.listen(this._module, Event.GuildTranscriptBossInfoUpdate, this.updateView);
  }

  override updateView(): void {
    const steps = GuildTranscriptLO.rows;
    this.ui.list.replaceAll(steps.map((cfg): GuildTranscriptBossInfoItemVo => ({ cfg, showRanks: ({ id }) => this.showRanks(id) })));
  }

  private showRanks(bossId: number): void {
    const isHere = stillHere();
    this._module.getGuildTranscriptBossInfoById(bossId, (info) => {
      if (isHere()) showHunters(info);
    });
  }
}
