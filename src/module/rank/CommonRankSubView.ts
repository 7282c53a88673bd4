import { AgentMgr } from "@/core/agent/AgentMgr";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { Widget } from "@/engine/components/Widget";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { CommonRankItem_GameDef_S2C as CommonRankItem } from "@/proxy/proto/GameDefProto";
import { RankingType_Ranking_Enum as RankType } from "@/proxy/proto/RankingProto";
import { BoardView } from "./BoardView";
import type { RankTabConfig } from "./RankEnumType";
import type { RankList } from "./RankModule";
import { type RankRowData, RnakSubViewItem } from "./RnakSubViewItem";
import { RnakSubViewTop3Item } from "./RnakSubViewTop3Item";

/** Pixels above a list without a podium. */
const LIST_MARGIN = 24;

/** A leaderboard: the first three players on their podium, the others below, and the player's own place. */
@RefClass
export class CommonRankSubView extends bind(BoardView, {
  podium: Node,
  top1: RnakSubViewTop3Item,
  top2: RnakSubViewTop3Item,
  top3: RnakSubViewTop3Item,
  self: RnakSubViewItem,
}) {
  static override readonly demo: Partial<RankTabConfig> = { rankType: RankType.RankingTypeHangUpSection, rankTypeTxt: "关卡" };
  override skinName = "rank/prefabs/view/commonRankSubView";

  /** Draws the board. While it's still loading, the podium is hidden. */
  protected override draw(board?: RankList): void {
    const { ui } = this;
    const { showCheckFunc, noShowSelfFunc } = this.config!;
    const { ranks, selfRank } = board ?? {};
    const rows = Array.from(ranks ?? [], (entry) => this.rowOf(entry));
    // Guilds have none.
    const hasPodium = !(rows[0]?.rankData ?? selfRank)?.guildBaseInfo;
    ui.podium.active = hasPodium && !!board;
    ui.list.getComponent(Widget)!.top = hasPodium ? ui.podium.height * ui.podium.scale : LIST_MARGIN;
    [ui.top1, ui.top2, ui.top3].forEach((podiumPlace, i) => {
      podiumPlace.setData(hasPodium ? rows.find(({ rankData }) => rankData.rank === i + 1) : undefined);
    });
    ui.list.refill(hasPodium ? rows.filter(({ rankData }) => (rankData.rank ?? 0) > 3) : rows);
    ui.lb_empty.active = !!board && !hasPodium && !rows.length;
    // Without a guild there's no rank among guilds.
    ui.self.node.active = !!(selfRank?.playerBaseInfo ?? selfRank?.guildBaseInfo) && !noShowSelfFunc?.(board ?? {});
    const decorateItemBgFunc = (): string => ResPathUtils.getCommonTexturePath("common_frame/common_img_liebiaoliang");
    if (selfRank) ui.self.setData({ ...this.rowOf(selfRank), showCheckFunc, decorateItemBgFunc });
  }

  private rowOf(rankData: CommonRankItem): RankRowData {
    const { rankTypeTxt = "", decorateValueFunc, decorateRichTextFunc, decorateRiseFunc, blockArrest, blockArrestTips } = this.config!;
    return {
      rankData,
      keyString: i18n(rankTypeTxt),
      showServerNum: this.config!.showServerNum?.() ?? AgentMgr.Ins.isMerged,
      decorateValueFunc,
      decorateRichTextFunc,
      decorateRiseFunc,
      blockArrest,
      blockArrestTips,
    };
  }
}
