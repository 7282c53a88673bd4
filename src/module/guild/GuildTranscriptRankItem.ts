import { AgentMgr } from "@/core/agent/AgentMgr";
import { rankMapToImg } from "@/core/constant/ClientEnum";
import { NumberFormatUtils } from "@/core/utils/NumberFormatUtils";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { bind } from "@/extension/view/ResBase";
import type { BaseInfo_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import { PlayerRow } from "../player/PlayerRow";

export interface GuildTranscriptRankItemVo {
  baseInfo: BaseInfo_GameDef_S2C;
  rank: number;
  /** Their damage. */
  num: number;
}

/** Row of the damage ranking. */
@RefClass
export class GuildTranscriptRankItem extends bind(PlayerRow, { rank_img: GameSprite, rank_lb: GameLabel, hurt_lb: GameLabel }) {
  override setData(hunter: GuildTranscriptRankItemVo): void {
    super.setData(hunter);
    const { baseInfo, rank, num } = hunter;
    const { rank_img, rank_lb, hurt_lb } = this.ui;
    const { originalServerId } = baseInfo;
    this.showBaseInfo(baseInfo, AgentMgr.Ins.isMerged && originalServerId ? `[S${originalServerId}]` : "");
    rank_img.source = rankMapToImg[rank] ?? "";
    rank_lb.string = rankMapToImg[rank] ? "" : String(rank);
    hurt_lb.string = NumberFormatUtils.formatNumStyle1(num);
  }
}
