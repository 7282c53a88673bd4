import { JumpMgr } from "@/core/manager/JumpMgr";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { UIMgr } from "@/core/manager/UIMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { ins } from "@/extension/basecore/state";
import { i18n } from "@/extension/language/i18n";
import { EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import {
  type FriendGoodsInfo_Friend_S2C as Gifts, type FriendInfo_Friend_S2C as Friend, FriendRewardGiveType_Friend_Enum as Gift,
  type GetByPlayerIdInfoR_Friend_S2C,
} from "@/proxy/proto/FriendProto";
import { FriendProxy } from "@/proxy/proxy/FriendProxy";
import { battleKind } from "../battle/battleKind";
import { openScreen } from "../common/openScreen";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";
import { BattlePVPView } from "./BattlePVPView";
import { FriendEventType } from "./FriendEventType";
import { Homelands } from "./Homelands";

export { FriendEventType } from "./FriendEventType";

const idOf = ({ baseInfo }: Friend): number => baseInfo?.playerId ?? 0;
const without = (player: Friend, list: readonly Friend[]): Friend[] => list.filter((listed) => idOf(listed) !== idOf(player));

/** The player's friends, those who may become some, and their gifts. Their homelands are in the base class. */
@MVCRegister
export class FriendModule extends Homelands {
  static get Ins(): FriendModule {
    return ins(FriendModule);
  }

  override readonly moduleId = Feature.Friend;
  override readonly isDaily = true;

  protected get requests(): FriendProxy {
    return FriendProxy.Ins;
  }

  override askData(): void {
    FriendProxy.Ins.GetFriendListRequest();
    FriendProxy.Ins.GetRequestListRequest();
    FriendProxy.Ins.GetRecommendListRequest();
    FriendProxy.Ins.GetFriendGoodsInfoRequest();
  }

  override onEnterGame(): void {
    super.onEnterGame();
    JumpMgr.Ins.addModuleJumpConfig(Feature.Friend, () => this.jumpToFriendView());
    battleKind(BattleType.EBattleTypePvP, {
      name: i18n("切磋"),
      openView: () => BattlePVPView.show(),
      closeView: () => UIMgr.Ins.close(BattlePVPView),
    });
    const { Friend, Friend_Request, Friend_Gift } = NoticeType;
    NoticeMgr.Ins.setChildType(Friend, [Friend_Request, Friend_Gift]);
    NoticeMgr.Ins.registerCB(Friend_Request, this.hasRequestNotAgree, this, Feature.Friend);
    NoticeMgr.Ins.registerCB(Friend_Gift, this.hasGift, this, Feature.Friend);
  }

  jumpToFriendView(): void {
    openScreen("FriendView");
  }

  // Friends

  friendList: readonly Friend[] = [];

  getFriend(playerId: number): Friend | undefined {
    return this.friendList.find((friend) => idOf(friend) === playerId);
  }

  updateFriends(friends: Iterable<Friend> = []): void {
    this.friendList = [...friends];
    this.dispatchEvent(FriendEventType.INFO_UPDATE);
  }

  addFriend(friend: Friend): void {
    // A new friend also has a homeland to show.
    if (!this.getFriend(idOf(friend))) FriendProxy.Ins.GetFriendPetCanInfoRequest();
    this.updateFriends([...without(friend, this.friendList), friend]);
    this.updateRequests(without(friend, this.requestList));
    this.updateStranger(friend);
  }

  deleteFriend(playerId: number): void {
    if (!playerId || !this.getFriend(playerId)) return;
    this.friendList = this.friendList.filter((friend) => idOf(friend) !== playerId);
    UIMgr.Ins.close("OtherPlayerInfoPanel");
    this.dropCanOf(playerId);
    this.dispatchEvent(FriendEventType.INFO_UPDATE);
    this.dispatchEvent(FriendEventType.CAN_UPDATE);
  }

  // Requests to be friends

  requestList: readonly Friend[] = [];

  updateRequests(requests: Iterable<Friend> = []): void {
    this.requestList = [...requests];
    this.dispatchEvent(FriendEventType.REQUEST_UPDATE);
  }

  addRequest(player: Friend): void {
    this.updateRequests([player, ...without(player, this.requestList)]);
  }

  hasRequestNotAgree(): number {
    return this.requestList.length;
  }

  // Players to befriend: recommended ones, and those that a search has found

  recommendList: readonly Friend[] = [];
  /** Time of the last free draw of recommendations. */
  lFreeDt = 0;
  searchList: readonly Friend[] = [];

  updateRecommended(players: Iterable<Friend> = [], lFreeDt = 0): void {
    this.recommendList = [...players];
    this.lFreeDt = lFreeDt;
    this.dispatchEvent(FriendEventType.RECOMMEND_UPDATE);
  }

  updateSearchList(reply: GetByPlayerIdInfoR_Friend_S2C | undefined): void {
    if (!reply) return;
    this.searchList = [...(reply.friendList ?? [])];
    if (!this.searchList.length) PopMgr.Ins.show(i18n("该玩家不存在，请重新输入"));
    this.dispatchEvent(FriendEventType.SEARCH_UPDATE);
  }

  updateStranger(player: Friend): void {
    const renew = (list: readonly Friend[]): Friend[] => list.map((listed) => (idOf(listed) === idOf(player) ? player : listed));
    this.recommendList = renew(this.recommendList);
    this.searchList = renew(this.searchList);
    this.dispatchEvent(FriendEventType.RECOMMEND_UPDATE);
  }

  // Blocked players

  blackList: readonly Friend[] = [];

  updateBlackList(players: Iterable<Friend> = []): void {
    this.blackList = [...players];
    this.dispatchEvent(FriendEventType.BLACK_UPDATE);
  }

  // Gifts

  goodList: readonly Gifts[] = [];

  updateGifts(gifts: Iterable<Gifts> = []): void {
    this.goodList = [...gifts];
    this.dispatchEvent(FriendEventType.GIFT_UPDATE);
  }

  updateGift(gift: Gifts): void {
    this.updateGifts([...this.goodList.filter(({ friendId }) => friendId !== gift.friendId), gift]);
  }

  /** Whether a gift from this friend can be collected. */
  canGetGift(playerId: number, type: Gift): boolean {
    return !!this.giftOf(playerId, type)?.received;
  }

  canGiveGift(playerId: number, type: Gift): boolean {
    return !this.giftOf(playerId, type)?.given;
  }

  hasGift(): boolean {
    return this.friendList.map(idOf).some((id) => this.canGetGift(id, Gift.Heart) || this.canGiveGift(id, Gift.Heart));
  }

  private giftOf(playerId: number, gift: Gift) {
    const { details } = this.goodList.find(({ friendId }) => friendId === playerId) ?? {};
    return [...(details ?? [])].find(({ type }) => type === gift);
  }
}
