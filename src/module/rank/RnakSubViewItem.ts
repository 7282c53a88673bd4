import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { UIUtils } from "@/core/utils/UIUtils";
import { Node, NodeEvent } from "@/engine/Node";
import type { Point } from "@/engine/geometry";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameRichText } from "@/extension/game/GameRichText";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { CommonRankItem_GameDef_S2C as CommonRankItem } from "@/proxy/proto/GameDefProto";
import { PlayerRow } from "../player/PlayerRow";
import { medalOf, plateOf } from "./places";

export interface RankRowData {
  /** A player or a guild. Those who aren't listed have no rank. */
  rankData: CommonRankItem;
  /** Name of the ranked value. */
  keyString?: string;
  decorateValueFunc?(value: number): string;
  showServerNum?: boolean;
  decorateRichTextFunc?(entry: CommonRankItem): string;
  /** The picture of a rise or a relegation. */
  decorateRiseFunc?(entry: CommonRankItem): string;
  /** Passed on to the player's card. */
  blockArrest?: boolean;
  blockVisit?: boolean;
  blockArrestTips?: string;
  showCheckFunc?(): void;
  /** Called on a tap on a guild's flag. */
  showGuildFunc?(guildId: number): void;
  /** Replaces the rank of those who aren't listed. */
  noRankText?: string;
  decorateItemBgFunc?(entry: CommonRankItem): string;
  decorateGuildOffset?(entry: CommonRankItem): Point;
}

/** An entry of a leaderboard. */
@RefClass
export class RnakSubViewItem extends bind(PlayerRow, {
  itemBg: GameSprite,
  rankTxt: GameLabel,
  noRankTxt: GameLabel,
  rank_img: GameSprite,
  guildHead: Node,
  guild_bg: GameSprite,
  guild_avatar: GameSprite,
  server_num: GameLabel,
  guild_num: GameLabel,
  keyTxt: GameLabel,
  valueTxt: GameLabel,
  checkBtn: GameButton,
  richText: GameRichText,
  rise_img: GameSprite,
}) {
  override onEnable(): void {
    super.onEnable();
    this.onPress(this.ui.checkBtn, this.openCheckView);
    this.listen(this.ui.guildHead, NodeEvent.TouchEnd, () => {
      const { showGuildFunc, rankData } = this.data as RankRowData;
      if (rankData.guildBaseInfo?.id) showGuildFunc?.(rankData.guildBaseInfo.id);
    });
    // With a long name of a guild, it shrinks rather than reach the value.
    const line = this.ui.lb_line.node.parent!;
    this.listen(line, NodeEvent.SizeChanged, () => {
      line.scale = Math.min(1, line.parent!.width / (line.width || 1));
    });
  }

  override setData(row: RankRowData): void {
    super.setData(row);
    const { rankData, keyString, decorateValueFunc, showServerNum, showCheckFunc } = row;
    const { rank = 0, key = 0, playerBaseInfo: player, guildBaseInfo: guild } = rankData;
    const { ui } = this;
    ui.itemBg.source = row.decorateItemBgFunc?.(rankData) ?? plateOf(0);
    ui.rank_img.source = medalOf(rank);
    ui.rankTxt.string = rank > 3 ? String(rank) : "";
    ui.noRankTxt.string = row.noRankText ?? i18n("未上榜");
    ui.noRankTxt.node.active = !rank;

    ui.playerHead.node.active = !guild;
    const { blockArrest = false, blockVisit = false, blockArrestTips = "" } = row;
    Object.assign(ui.playerHead, { blockArrest, blockVisit, blockArrestTips });
    if (player) this.showBaseInfo(player, player.guild?.name);
    this.showGuild(row);
    const serverId = (guild ?? player)?.serverId;
    UIUtils.showText(ui.server_num, showServerNum && serverId ? i18n`${serverId}服` : "");

    UIUtils.showText(ui.keyTxt, keyString);
    ui.valueTxt.string = decorateValueFunc?.(key) ?? String(key);
    UIUtils.showText(ui.richText, row.decorateRichTextFunc?.(rankData));
    ui.rise_img.source = row.decorateRiseFunc?.(rankData) ?? "";
    ui.checkBtn.node.active = !!showCheckFunc;
  }

  openCheckView(): void {
    (this.data as RankRowData).showCheckFunc?.();
  }

  private showGuild({ rankData, decorateGuildOffset, decorateRichTextFunc }: RankRowData): void {
    const { guildBaseInfo: guild } = rankData;
    const { guildHead, guild_bg, guild_avatar, guild_num, playerName, lb_line } = this.ui;
    guildHead.active = !!guild;
    // A board's own text replaces the number of members.
    UIUtils.showText(guild_num, !decorateRichTextFunc && guild?.num ? i18n`${guild.num}人` : "");
    if (!guild) return;
    playerName.string = guild.name ?? "";
    lb_line.node.active = false;
    Object.assign(guildHead, decorateGuildOffset?.(rankData));
    if (guild.icon) guild_bg.source = ResPathUtils.getShuzhiPath(guild.icon);
    if (guild.avatar) guild_avatar.source = ResPathUtils.getShuzhiPath(guild.avatar);
  }
}
