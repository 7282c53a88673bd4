import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { TabBarComponent } from "@/component/ui/TabBarComponent";
import { scrollToTab } from "@/component/ui/tabPages";
import { onReconnected } from "@/core/manager/reconnect";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { BaseView } from "@/core/view/BaseView";
import { ScrollView } from "@/engine/components/ScrollView";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import type { Dictionary } from "@/extension/basecore/Dictionary";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { Mathf } from "@/extension/utils/Mathf";
import { bind } from "@/extension/view/ResBase";
import type { GetRankByAreaIdR_Qualifying_S2C as AreaRanks } from "@/proxy/proto/QualifyingProto";
import { QualifyingProxy } from "@/proxy/proxy/QualifyingProxy";
import { type RankRowData, RnakSubViewItem } from "../rank/RnakSubViewItem";
import { RnakSubViewTop3Item } from "../rank/RnakSubViewTop3Item";
import { QualifyingModule, QualifyingModuleEventType } from "./QualifyingModule";
import { QualifyingUtils } from "./QualifyingUtils";

interface HonourRow extends RankRowData {
  /** Liked by the player today. */
  isAdd: boolean;
  /** Number of likes received. */
  addNum: number;
  clickFun(row: HonourRow): void;
}

const LIKE_ELEMENTS = { btn_like: GameButton, img_like: GameSprite, lb_likes: GameLabel };
const likePicture = ({ isAdd }: HonourRow): string => `qualifying/ui/sea/pws_img_dianzan${isAdd ? 2 : 1}`;
/** Last place that is shown exactly. */
const LAST_EXACT_PLACE = 200;

@RefClass
export class QualifyHonourRankViewTopItem extends bind(RnakSubViewTop3Item, LIKE_ELEMENTS) {
  override onEnable(): void {
    super.onEnable();
    this.onPress(this.ui.btn_like, () => (this.data as HonourRow).clickFun(this.data as HonourRow));
  }

  override setData(row: HonourRow | undefined): void {
    super.setData(row);
    const { btn_like, img_like, lb_likes } = this.ui;
    btn_like.node.active = !!row;
    if (!row) return;
    img_like.source = likePicture(row);
    lb_likes.string = String(row.addNum);
  }
}

@RefClass
export class QualifyHonourRankViewRankItem extends bind(RnakSubViewItem, LIKE_ELEMENTS) {
  override onEnable(): void {
    super.onEnable();
    this.onPress(this.ui.btn_like, () => this.data.clickFun(this.data));
  }

  override setData(row: HonourRow): void {
    super.setData(row);
    const { rankTxt, img_like, lb_likes } = this.ui;
    if (row.rankData.rank! > LAST_EXACT_PLACE) rankTxt.string = `${LAST_EXACT_PLACE}+`;
    img_like.source = likePicture(row);
    lb_likes.string = String(row.addNum);
  }
}

/** The best players of each zone, whom others can like. */
@RefClass
export class QualifyHonourRankView extends bind(BaseView, {
  firstNode: QualifyHonourRankViewTopItem,
  secondNode: QualifyHonourRankViewTopItem,
  thirdNode: QualifyHonourRankViewTopItem,
  rankList: ScrollerListComponent,
  tabs: ScrollView,
  tabBar: TabBarComponent,
  lastBtn: GameButton,
  nextBtn: GameButton,
  addLb_tips: GameLabel,
  lb_empty: Node,
}) {
  override skinName = "qualifying/prefabs/qualifyHonourRankView";
  override isOpaque = true;
  private _curArea = -1;
  /** The displayed players, in order. */
  private rows: HonourRow[] = [];

  override addEvents(): void {
    const { lastBtn, nextBtn } = this.ui;
    this.onPress(lastBtn, () => this.select(this._curArea - 1));
    this.onPress(nextBtn, () => this.select(this._curArea + 1));
    const { QualifyingAreaRankDataReturn, AddInfoProxy } = QualifyingModuleEventType;
    this.listen(QualifyingModule.Ins, QualifyingAreaRankDataReturn, (_event, [area, ranks]) => this._onRankDataGet(area, ranks));
    this.listen(QualifyingModule.Ins, AddInfoProxy, (_event, [likes]) => this._updateAddInfo(likes));
    this.undo(onReconnected(() => {
      this.showRemainingLikes();
      QualifyingModule.Ins.requestAreaRanks(this._curArea);
    }));
  }

  override updateView({ area = 1 }: { area?: number } = {}): void {
    const { tabBar } = this.ui;
    this._curArea = -1;
    this.showRemainingLikes();
    this._updateRankList(undefined);
    const zones = Array.from({ length: QualifyingModule.Ins.qualifyingAreaTotalNum }, (_, i) => i + 1);
    tabBar.data = zones.map((index) => ({ index, text: i18n`第${index}赛区` }));
    tabBar.onItemSelectCallback = (zone) => this._switchArena(zone);
    TimeMgr.Ins.callFew(() => this.select(area), this);
  }

  private select(area: number): void {
    this.ui.tabBar.setIndex(Mathf.clamp(area, 1, Math.max(1, QualifyingModule.Ins.qualifyingAreaTotalNum)));
  }

  private _switchArena(area: number): void {
    if (area === this._curArea) return;
    this._curArea = area;
    const { lastBtn, nextBtn, tabs, rankList } = this.ui;
    const { qualifyingAreaTotalNum: areas } = QualifyingModule.Ins;
    lastBtn.node.active = area > 1;
    nextBtn.node.active = area < areas;
    this.after(0, () => scrollToTab(tabs, area - 1, areas));
    rankList.scrollerView.scrollToTop();
    QualifyingModule.Ins.requestAreaRanks(area);
  }

  private _onRankDataGet(area: number, ranks: AreaRanks | undefined): void {
    if (area !== this._curArea) return;
    this._updateRankList(ranks);
    this.ui.addLb_tips.node.active = this.rows.length > 0;
    if (!this.rows.length) PopMgr.Ins.show(i18n("荣耀殿堂暂无排名数据"));
  }

  private _updateRankList({ ranks, rankThumbsUpRecordMap: likes }: AreaRanks = {}): void {
    this.rows = Array.from(ranks ?? [], (rankData): HonourRow => {
      const { playerId = 0 } = rankData.playerBaseInfo ?? {};
      return {
        rankData, keyString: i18n("段位"), blockArrest: true, blockVisit: true,
        decorateValueFunc: (level) => QualifyingUtils.getLevelName(level || 1),
        isAdd: QualifyingModule.Ins.checkHasAddPlayerById(playerId), addNum: likes?.getValue(playerId) ?? 0,
        clickFun: (row) => this._addFunProxy(row),
      };
    }).filter(({ rankData }) => rankData.rank);
    this.draw();
  }

  private draw(): void {
    const { firstNode, secondNode, thirdNode, rankList, lb_empty } = this.ui;
    [firstNode, secondNode, thirdNode].forEach((place, i) => place.setData(this.rows.find(({ rankData }) => rankData.rank === i + 1)));
    rankList.replaceAll(this.rows.filter(({ rankData }) => rankData.rank! > 3));
    lb_empty.active = this.rows.length <= 3;
  }

  // Likes

  private get remainingLikes(): number {
    return QualifyingModule.Ins.likeLimit - QualifyingModule.Ins.getAddNum();
  }

  private showRemainingLikes(): void {
    this.ui.addLb_tips.string = i18n`今日可点赞次数：${this.remainingLikes}/${QualifyingModule.Ins.likeLimit}`;
  }

  /** Likes a player, once a day. */
  private _addFunProxy({ rankData, isAdd }: HonourRow): void {
    const { playerId } = rankData.playerBaseInfo ?? {};
    if (this.remainingLikes <= 0) PopMgr.Ins.show(i18n("今天点赞次数已用完，请明天再来"));
    else if (isAdd) PopMgr.Ins.show(i18n("今天已经点赞过该玩家啦，请明天再来"));
    else QualifyingProxy.Ins.ThumbsUpPlayerRequest({ playerId, times: 1 }, [this._curArea]);
  }

  private _updateAddInfo(likes: Dictionary<number, number> | undefined): void {
    this.showRemainingLikes();
    const likedId = likes?.getKeyByIndex(0);
    const row = this.rows.find(({ rankData }) => rankData.playerBaseInfo?.playerId === likedId);
    if (!row) return;
    row.isAdd = true;
    row.addNum = likes?.getValueByIndex(0) ?? 0;
    this.draw();
  }
}
