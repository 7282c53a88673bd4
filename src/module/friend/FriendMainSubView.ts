import { VipLO } from "@/config/player";
import type { Triple } from "@/config/table";
import { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { TimerComponent } from "@/component/ui/TimerComponent";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { ConfigMgr } from "@/core/config/ConfigMgr";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { TimerManager } from "@/core/manager/TimerManager";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { BaseView } from "@/core/view/BaseView";
import { EditBox, EditEvent } from "@/engine/components/EditBox";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import type { FriendInfo_Friend_S2C as Friend } from "@/proxy/proto/FriendProto";
import { FriendProxy } from "@/proxy/proxy/FriendProxy";
import { nextFreeDraw } from "@/rules/friend";
import { ownRows } from "@/rules/rows";
import { EntityDataLoader } from "../common/entites/EntityDataLoader";
import { PlayerModule } from "../player/PlayerModule";
import { DishSlot } from "./DishSlot";
import { FriendEventType as Event, FriendModule } from "./FriendModule";
import type { FriendRow } from "./FriendViewItemComponent";
import { FriendViewType } from "./FriendViewType";
import { openHeldDish } from "./openHeldDish";

const NOBODY = "该玩家不存在，请重新输入";

/** Texts for empty lists. */
const EMPTY: Partial<Record<FriendViewType, string>> = {
  [FriendViewType.Request]: "暂无申请",
  [FriendViewType.Recommend]: "暂无推荐",
  [FriendViewType.Search]: "没有找到玩家",
};

/** A tab's list of players, with buttons that apply to all of them. */
@RefClass
export class FriendMainSubView extends bind(BaseView, {
  list: ScrollerListComponent,
  well: Node,
  lb_empty: GameLabel,
  _gp_search: Node,
  _bg_search: EditBox,
  _searchBtn: GameButton,
  _close_search: GameButton,
  _btn_refresh: ColorCostBtnComponent,
  _lb_refreshTime: TimerComponent,
  _btn_agreeAll: CommonButtonComponent,
  _btn_regectAll: CommonButtonComponent,
  _btn_giftAll: CommonButtonComponent,
  _gp_num: Node,
  power: Node,
  _lb_friendNum1: GameLabel,
  _lb_friendNum2: GameLabel,
  _gp_wx: Node,
  _btn_addMe: CommonButtonComponent,
  _gp_cans: Node,
  _gp_can0: DishSlot,
  _gp_can1: DishSlot,
  _gp_can2: DishSlot,
}) {
  override skinName = "friend/prefabs/friendMainSubView";
  private _curViewType = FriendViewType.Friend;

  override addEvents(): void {
    const { _bg_search, _searchBtn, _close_search, _btn_refresh, _btn_agreeAll, _btn_regectAll, _btn_giftAll, _btn_addMe } = this.ui;
    this.onPress(_searchBtn, this._onSearchBtnTouchEnd);
    this.listen(_bg_search.node, EditEvent.Return, this._onSearchBtnTouchEnd);
    // The touch that ends typing isn't meant for a button that appears only then.
    this.listen(_bg_search.node, EditEvent.Ended, () => this.after(0, () => this._onTextChangeHandler()));
    this.onPress(_close_search, this._cancelSearchBtnTouchEnd);
    this.onPress(_btn_refresh, () => {
      if (!EntityDataLoader.Ins.checkEnough(this.refreshCosts, true)) return;
      this.ui.list.scrollToIndex(0);
      FriendProxy.Ins.RefreshRecommendListRequest();
    });
    this.onPress(_btn_agreeAll, () => FriendProxy.Ins.AgreeRequestRequest({}));
    this.onPress(_btn_regectAll, () => FriendProxy.Ins.RejectRequestRequest({}));
    this.onPress(_btn_giftAll, () => {
      if (FriendModule.Ins.hasGift()) FriendProxy.Ins.OperateFriendGoodsRequest({});
      else PopMgr.Ins.show(i18n("今天的爱心都送完了"));
    });
    this.onPress(_btn_addMe, () => {
      SDKMgr.Ins.sdk.share({ type: "FriendShare", friendId: PlayerModule.Ins.playerId });
      FriendProxy.Ins.FakeFriendShareRequest();
    });
    this.slots.forEach((slot, i) => this.onPress(slot, () => openHeldDish(i)));
    const updates = [
      Event.INFO_UPDATE, Event.REQUEST_UPDATE, Event.CAN_UPDATE, Event.GIFT_UPDATE,
      Event.RECOMMEND_UPDATE, Event.PET_UPDATE, Event.SEARCH_UPDATE,
    ] as const;
    this.listen(FriendModule.Ins, updates, () => this.updateView());
    this.listen(FriendModule.Ins, Event.SEARCH_UPDATE, () => {
      if (this._curViewType === FriendViewType.Search) this.ui.list.scrollToIndex(0);
    });
  }

  override initRunData(): void {
    this.ui._bg_search.string = "";
    this._onTextChangeHandler();
  }

  override updateView({ viewType = this._curViewType }: { viewType?: FriendViewType } = {}): void {
    const { _gp_search, _gp_wx, _btn_addMe, well, list, lb_empty } = this.ui;
    if (viewType !== this._curViewType) list.restart();
    this._curViewType = viewType;
    const is = (...types: FriendViewType[]): boolean => types.includes(this._curViewType);
    _gp_search.active = is(FriendViewType.Recommend, FriendViewType.Search);
    _gp_wx.active = _btn_addMe.node.active = is(FriendViewType.WxGame);
    well.active = !_gp_wx.active;
    lb_empty.string = i18n(EMPTY[this._curViewType] ?? "");
    list.refill(this.getList());
    this._onTextChangeHandler();
    this.updateInfos();
  }

  updateInfos(): void {
    const { ui, _curViewType: type } = this;
    const { requestList, friendList } = FriendModule.Ins;
    ui._btn_agreeAll.node.active = ui._btn_regectAll.node.active = type === FriendViewType.Request && requestList.length > 0;
    ui._btn_giftAll.node.active = type === FriendViewType.Friend && friendList.length > 0;
    ui._gp_num.active = type === FriendViewType.Friend;
    ui.power.active = type !== FriendViewType.WxGame;
    ui._lb_friendNum1.string = String(friendList.length);
    ui._lb_friendNum2.string = `/${VipLO.get(PlayerModule.Ins.playerVip?.vipLevel ?? 0)?.friendMaxNum ?? 0}`;
    this.updateCans();
    this.updateRefresh();
  }

  private get slots(): DishSlot[] {
    return [this.ui._gp_can0, this.ui._gp_can1, this.ui._gp_can2];
  }

  /** Shows the dishes that the player holds. */
  private updateCans(): void {
    this.ui._gp_cans.active = this._curViewType !== FriendViewType.WxGame && UnlockMgr.Ins.checkPass(Feature.FriendHome).allow;
    this.slots.forEach((slot, i) => {
      slot.data = FriendModule.Ins.selfCans[i]?.canInfo;
    });
  }

  /** At most 0 if a refresh is free. */
  private get secondsToFreeRefresh(): number {
    return nextFreeDraw(FriendModule.Ins.lFreeDt, ownRows) - TimerManager.Ins.getServerTime();
  }

  private get refreshCosts(): Triple[] {
    if (this.secondsToFreeRefresh <= 0) return [];
    return (ConfigMgr.getConstJson<Triple[]>("FriendRefreshCosts") ?? []).slice(0, 1);
  }

  private updateRefresh(): void {
    const { _btn_refresh, _lb_refreshTime } = this.ui;
    _btn_refresh.node.active = this._curViewType === FriendViewType.Recommend;
    const { secondsToFreeRefresh } = this;
    const isFree = secondsToFreeRefresh <= 0;
    _lb_refreshTime.node.active = _btn_refresh.node.active && !isFree;
    _btn_refresh.color = isFree ? BTN_COLOR.GREEN : BTN_COLOR.YELLOW;
    _btn_refresh.string = i18n(isFree ? "免费刷新" : "刷新");
    _btn_refresh.cost = this.refreshCosts;
    _lb_refreshTime.decorate = (time) => i18n`${time}后免费`;
    if (!isFree) _lb_refreshTime.setLeftTime(secondsToFreeRefresh, this.updateRefresh, this);
  }

  private getList(): FriendRow[] {
    const { recommendList, requestList, searchList } = FriendModule.Ins;
    const lists: Partial<Record<FriendViewType, readonly Friend[]>> = {
      [FriendViewType.Friend]: this.sortedFriends,
      [FriendViewType.Recommend]: recommendList,
      [FriendViewType.Request]: requestList,
      [FriendViewType.Search]: searchList,
    };
    return (lists[this._curViewType] ?? []).map((vo) => ({ vo, viewType: this._curViewType }));
  }

  /** The player first, then friends who are online, then those who left last. */
  private get sortedFriends(): Friend[] {
    const player: Friend = { baseInfo: { ...PlayerModule.Ins.playerInfo, offlineTime: 0 } };
    const offlineSince = ({ baseInfo }: Friend): number => baseInfo?.offlineTime || Infinity;
    const power = ({ baseInfo }: Friend): number => baseInfo?.fightCap ?? 0;
    const friends = [...FriendModule.Ins.friendList].sort((a, b) => {
      if (offlineSince(a) === offlineSince(b)) return power(b) - power(a);
      return offlineSince(b) - offlineSince(a);
    });
    return [player, ...friends];
  }

  // Search

  _onSearchBtnTouchEnd(): void {
    const idOrName = this.ui._bg_search.string.trim();
    this._curViewType = FriendViewType.Search;
    if (!idOrName) {
      FriendModule.Ins.searchList = [];
      this.updateView();
      return PopMgr.Ins.show(i18n(NOBODY));
    }
    // The answer redraws the list.
    this._onTextChangeHandler();
    FriendProxy.Ins.GetByPlayerIdInfoRequest({ idOrName });
  }

  _cancelSearchBtnTouchEnd(): void {
    this._curViewType = FriendViewType.Recommend;
    this.ui._bg_search.string = "";
    this._onTextChangeHandler();
    this.ui.list.scrollToIndex(0);
    FriendModule.Ins.dispatchEvent(Event.RECOMMEND_UPDATE);
  }

  /** The button also leads back from search results. */
  _onTextChangeHandler(): void {
    this.ui._close_search.node.active = this.ui._bg_search.string !== "" || this._curViewType === FriendViewType.Search;
  }
}
