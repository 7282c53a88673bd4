import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { NumberFormatUtils } from "@/core/utils/NumberFormatUtils";
import { Widget } from "@/engine/components/Widget";
import type { Point } from "@/engine/geometry";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { CommonRankItem_GameDef_S2C as Place } from "@/proxy/proto/GameDefProto";
import { RankingSubType_Ranking_Enum as SubType, RankingType_Ranking_Enum as RankType } from "@/proxy/proto/RankingProto";
import { GuildBasePanel } from "../guild/guildScreens";
import { RankModule } from "../rank/RankModule";
import { type RankRowData, RnakSubViewItem } from "../rank/RnakSubViewItem";

const CACHE_SECONDS = 10;
/** Distance of the list from the top, in pixels. */
const LIST_TOP = { alone: 70, belowPodium: 372 };
const OFFSETS: Readonly<Record<number, Point>> = { 1: { x: 0, y: 13 }, 2: { x: 0, y: -2 }, 3: { x: 0, y: -7 } };

const power = ({ guildBaseInfo }: Place): string => i18n`战力：${NumberFormatUtils.formatNumStyle1(guildBaseInfo?.fightCap ?? 0)}`;
const line = (color: string) => (entry: Place): string =>
  `<color=${color}><outline color=#000000 width=3>${power(entry)}</outline></color>`;

const onPodium = (rankData: Place): RankRowData => ({
  rankData,
  decorateRichTextFunc: line("#ffd800"),
  decorateValueFunc: (value) => i18n`积分：${value}`,
  decorateItemBgFunc: ({ rank }) => `guild_war/new_ui/gjls_img_pm${rank}`,
  decorateGuildOffset: ({ rank = 0 }) => OFFSETS[rank] ?? { x: 0, y: 0 },
});
const inList = (rankData: Place): RankRowData => ({
  rankData, keyString: i18n("积分"), showServerNum: true, decorateRichTextFunc: line("#FFE32A"),
});

/** The guilds of the peak zone, the first three on a podium. */
@RefClass
export class GuildWarPeakednessView extends bind(GuildBasePanel, {
  top_1_gp: RnakSubViewItem,
  top_2_gp: RnakSubViewItem,
  top_3_gp: RnakSubViewItem,
  well: Widget,
  list: ScrollerListComponent,
  lb_empty: GameLabel,
}) {
  override skinName = "guild_war/prefabs/view/guildWarPeakednessView";

  override updateView(): void {
    RankModule.Ins.getRankList(RankType.RankingTypeGuildWarScorePeak, SubType.Zero, CACHE_SECONDS, ({ ranks }) => {
      if (!this.root.isValid) return;
      const { top_1_gp, top_2_gp, top_3_gp, well, list, lb_empty } = this.ui;
      const places = [...(ranks ?? [])];
      [top_1_gp, top_2_gp, top_3_gp].forEach((top, i) => {
        top.node.active = !!places[i];
        if (places[i]) top.setData(onPodium(places[i]!));
      });
      well.top = places.length ? LIST_TOP.belowPodium : LIST_TOP.alone;
      lb_empty.string = i18n(places.length ? "再没有别的联盟了" : "还没有人上榜");
      list.replaceAll(places.slice(3).map(inList));
    });
  }
}
