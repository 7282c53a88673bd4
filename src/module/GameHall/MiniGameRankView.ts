import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EMiniGameType_Common_Enum as Game } from "@/proxy/proto/CommonProto";
import type { CommonRankItem_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import type { GetRankList_MiniGame_C2S } from "@/proxy/proto/MiniGameProto";
import { isReplyAbout } from "@/proxy/proxy";
import { MiniGameProxy } from "@/proxy/proxy/MiniGameProxy";
import { DAY } from "@/rules/serverZone";
import { PlayerRow } from "../player/PlayerRow";
import { medalOf, plateOf } from "../rank/places";
import { GameHallModule, GameHallModuleEventType } from "./GameHallModule";

/** A player's time in a level. */
@RefClass
export class MiniGameRankItem extends bind(PlayerRow, {
  itemBg: GameSprite, rankNum: GameLabel, rankImg: GameSprite, useTimeLb: GameLabel,
}) {
  override setData(entry: CommonRankItem_GameDef_S2C): void {
    super.setData(entry);
    const { itemBg, rankNum, rankImg, useTimeLb } = this.ui;
    const { rank = 0, key = 0, playerBaseInfo } = entry;
    this.showBaseInfo(playerBaseInfo ?? {}, i18n`${playerBaseInfo?.serverId ?? 0}服`);
    itemBg.source = plateOf(rank);
    rankImg.source = medalOf(rank);
    rankNum.string = rankImg.source ? "" : String(rank || i18n("未上榜"));
    // Boards put the highest key first, so the key is a day less the time.
    useTimeLb.string = key ? i18n`${DAY - Number(key)}秒` : "";
  }
}

/** The ranking of a level's fastest players. */
@RefClass
export class MiniGameRankView extends bind(BasePanel, { lb_title: GameLabel, list: ScrollerListComponent, own: MiniGameRankItem }) {
  static override readonly demo = { type: Game.MineGameLine, level: 1 };
  override skinName = "GameHall/prefabs/miniGameRankView";
  private level = { gameType: 0, level: 0 };

  override addEvents(): void {
    this.listen(GameHallModule.Ins, GameHallModuleEventType.RankUpdate, () => {
      if (isReplyAbout<GetRankList_MiniGame_C2S>(this.level)) this.draw();
    });
  }

  override updateView({ type, level }: { type: number; level: number }): void {
    this.ui.lb_title.string = i18n`第${level}关`;
    this.ui.own.node.active = false;
    this.level = { gameType: type, level };
    MiniGameProxy.Ins.GetRankListRequest(this.level);
  }

  private draw(): void {
    const { ranks = [], selfRank } = GameHallModule.Ins.ranks ?? {};
    const { list, own } = this.ui;
    list.replaceAll([...ranks]);
    own.node.active = !!selfRank?.playerBaseInfo;
    if (selfRank?.playerBaseInfo) own.data = selfRank;
  }
}
