import { TabBarComponent } from "@/component/ui/TabBarComponent";
import { scrollToTab } from "@/component/ui/tabPages";
import { SummonerTitleLO } from "@/config/summoner";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { BaseView } from "@/core/view/BaseView";
import { ScrollView } from "@/engine/components/ScrollView";
import { Node } from "@/engine/Node";
import type { Dictionary } from "@/extension/basecore/Dictionary";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { openMode } from "../entrance/PveEntranceConfig";
import { NO_CAPTURE } from "../player/showPlayer";
import type { RankRowData } from "../rank/RnakSubViewItem";
import { RnakSubViewTop3Item } from "../rank/RnakSubViewTop3Item";
import { TittleItemComp } from "../summoner/TittleItemComp";
import { EliminationArenaEventType as Event } from "./comp/EliminationArenaEventType";
import { EliminationArenaModule } from "./EliminationArenaModule";

interface Winner extends RankRowData {
  /** Liked by the player today. */
  isAdd: boolean;
  addNum: number;
  /** Only the last season's winners can be liked. */
  isShowAddBtn: boolean;
  clickFun(winner: Winner): void;
}

/** One of a season's first three. */
@RefClass
export class HighPVPHistoryRankItemComp extends bind(RnakSubViewTop3Item, {
  btn_like: GameButton, addImg: GameSprite, addLb: GameLabel, tittleNode: TittleItemComp,
}) {
  override onEnable(): void {
    super.onEnable();
    this.onPress(this.ui.btn_like, () => (this.data as Winner).clickFun(this.data as Winner));
  }

  override setData(winner: Winner | undefined): void {
    super.setData(winner);
    const { btn_like, addImg, addLb, tittleNode } = this.ui;
    const title = SummonerTitleLO.get(winner?.rankData.playerBaseInfo?.titleCode ?? 0);
    tittleNode.node.active = !!title;
    if (title) tittleNode.setConfig(title);
    btn_like.node.active = !!winner?.isShowAddBtn;
    addImg.source = `qualifying/ui/sea/pws_img_dianzan${winner?.isAdd ? 2 : 1}`;
    addLb.string = String(winner?.addNum ?? 0);
  }
}

/** The winners of all seasons. */
@RefClass
export class HighPVPHistoryRankView extends bind(BaseView, {
  useNode1: HighPVPHistoryRankItemComp, useNode2: HighPVPHistoryRankItemComp, useNode3: HighPVPHistoryRankItemComp,
  tabBarScrollView: ScrollView, tabBar: TabBarComponent, lastBtn: GameButton, nextBtn: GameButton, seasons: Node,
  btn_close: GameButton,
}) {
  override skinName = "highPVP/prefab/highPVPHistoryRankView";
  override isOpaque = true;
  private allSeasons: number[] = [];
  private season = 0;

  private get arena(): EliminationArenaModule {
    return EliminationArenaModule.Ins;
  }

  override addEvents(): void {
    const { tabBar, lastBtn, nextBtn, btn_close } = this.ui;
    tabBar.onItemSelectCallback = (season) => this.show(season);
    this.onPress(lastBtn, () => this.changeSeason(-1));
    this.onPress(nextBtn, () => this.changeSeason(1));
    this.onPress(btn_close, () => {
      openMode("HighPVPEntranceView");
      this.close();
    });
    this.listen(this.arena, Event.getTop3Info, this._udpateInfo);
    this.listen(this.arena, Event.topAddUpdate, (_event, [likes]) => this._addInfoBack(likes));
  }

  override updateView(): void {
    this.season = 0;
    this.ui.seasons.active = false;
    this.places.forEach((place) => place.setData(undefined));
    this.arena.getHisTop3Info();
  }

  private get places(): HighPVPHistoryRankItemComp[] {
    const { useNode1, useNode2, useNode3 } = this.ui;
    return [useNode1, useNode2, useNode3];
  }

  private _udpateInfo(): void {
    const { tabBar, seasons } = this.ui;
    this.allSeasons = [...(this.arena.top3Info?.historyTopData ?? [])].map(({ season = 0 }) => season).sort((a, b) => a - b);
    seasons.active = this.allSeasons.length > 1;
    if (!this.allSeasons.length) return;
    tabBar.data = this.allSeasons.map((index) => ({ index, text: i18n`第${index}赛季` }));
    tabBar.setIndex(this.allSeasons.includes(this.season) ? this.season : this.allSeasons.at(-1)!);
  }

  private changeSeason(step: -1 | 1): void {
    const season = this.allSeasons[this.allSeasons.indexOf(this.season) + step];
    if (season) this.ui.tabBar.setIndex(season);
  }

  private show(season: number): void {
    this.season = season;
    this.ui.lastBtn.node.active = season !== this.allSeasons[0];
    this.ui.nextBtn.node.active = season !== this.allSeasons.at(-1);
    this.after(0, () => scrollToTab(this.ui.tabBarScrollView, this.allSeasons.indexOf(this.season), this.allSeasons.length));
    const players = [...(this.arena.top3Info?.baseInfos ?? [])];
    const winners = this.arena.winnersOf(season) ?? [];
    this.places.forEach((place, i) => {
      const winner = winners.find(({ rank }) => rank === i + 1);
      const playerBaseInfo = players.find(({ playerId }) => playerId === winner?.playerId);
      const { playerId = 0, thumbsUpTimes = 0 } = winner ?? {};
      place.setData(playerBaseInfo && {
        rankData: { rank: i + 1, key: 0, playerBaseInfo }, decorateValueFunc: () => "",
        ...NO_CAPTURE,
        isAdd: this.arena.isPlayerAdd(playerId, season), addNum: thumbsUpTimes, isShowAddBtn: season === this.allSeasons.at(-1),
        clickFun: (clickedWinner) => this._clickFun(clickedWinner),
      });
    });
  }

  private _clickFun({ isAdd, rankData }: Winner): void {
    if (isAdd) PopMgr.Ins.show(i18n("今天已经点赞过该玩家啦，请明天再来"));
    else this.arena.topAddRequest(rankData.playerBaseInfo!.playerId!, this.season);
  }

  /** Updates the player named in the answer, who may not be the one tapped last. */
  private _addInfoBack(likes: Dictionary<number, number> | undefined): void {
    const playerId = likes?.getKeyByIndex(0);
    const addNum = likes?.getValueByIndex(0) ?? 0;
    const place = this.places.find(({ data }) => data && data.rankData.playerBaseInfo?.playerId === playerId);
    place?.setData({ ...(place.data as Winner), isAdd: true, addNum });
  }
}
