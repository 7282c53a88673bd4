import { AgentConfig } from "@/core/agent/AgentConfig";
import { CLIENT_TYPE } from "@/core/constant/ClientEnum";
import { ConfigMgr } from "@/core/config/ConfigMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { List } from "@/extension/basecore/List";
import type { EventArgs } from "@/extension/eventListener/Listener";
import { i18n } from "@/extension/language/i18n";
import { commandsOf } from "@/extension/socket/fields";
import { CommonModule } from "@/module/common/CommonModule";
import { EntityDataParser } from "@/module/common/entites/EntityDataParser";
import { CommonModuleEventType } from "@/module/common/types/CommonModuleEventType";
import { dishAds } from "@/module/friend/dishAds";
import { FriendEventType as Event, FriendModule } from "@/module/friend/FriendModule";
import { damagePairs } from "@/module/friend/Homelands";
import { PlayerModule } from "@/module/player/PlayerModule";
import * as FriendProto from "../proto/FriendProto";
import { proxy } from "../proxy";

/** Error: nothing is left to clean or to damage. */
const NOTHING_LEFT = 11500;
/** Error: the homeland was disturbed moments ago. */
const TOO_SOON = 11629;

const ownId = (): number => PlayerModule.Ins.playerId;
const commandNumber = (name: string): number => commandsOf(FriendProto).find((command) => command.name === name)!.number;

/** Returns the owner of the homeland that a reply is about; 0 for late replies, which lack the request. */
const ownerOf = ([request]: EventArgs): number => (request as FriendProto.Disturb_Friend_C2S | undefined)?.playerId ?? 0;

/**
 * Requests a homeland's damage. Late replies don't tell whose has changed: it's the one on the screen or the player's own, which can be
 * cleaned anywhere.
 */
function askForDamage(owner: number): void {
  const owners = owner ? [owner] : [FriendModule.Ins.shownHome || ownId(), ownId()];
  for (const playerId of new Set(owners)) FriendProxy.Ins.GetDisturbInfoRequest({ playerId }, [{ playerId }]);
}

/** Takes over what a reply tells of the player's dishes and energy, or asks for them if that's nothing. */
function updateDishes({ capCans, powerInfo }: Partial<FriendProto.CaptureCanR_Friend_S2C>): void {
  if (capCans) FriendModule.Ins.updateSelfCanList(capCans);
  if (powerInfo) FriendModule.Ins.updatePowerInfo(powerInfo);
  if (!capCans && !powerInfo) FriendProxy.Ins.GetFriendPetCanInfoRequest();
}

export class FriendProxy extends proxy("Friend", FriendProto, {
  // People. Empty lists aren't transmitted, so they may be undefined. What replies to deeds leave out is asked for.
  GetFriendListRResponse: ({ friendList }) => FriendModule.Ins.updateFriends(friendList),
  GetRequestListRResponse: ({ requestList }) => FriendModule.Ins.updateRequests(requestList),
  GetBlackListRResponse: ({ blackList }) => FriendModule.Ins.updateBlackList(blackList),
  GetRecommendListRResponse: ({ recommendList, lFreeDt }) => FriendModule.Ins.updateRecommended(recommendList, lFreeDt),
  GetByPlayerIdInfoRResponse: (reply) => FriendModule.Ins.updateSearchList(reply),

  RefreshRecommendListRResponse: ({ recommendList, lFreeDt }) => FriendModule.Ins.updateRecommended(recommendList, lFreeDt),

  AddFriendRResponse({ info }) {
    if (!info) FriendModule.Ins.askData();
    else if (info.relation === FriendProto.EFriendType_Friend_Enum.Friend) FriendModule.Ins.addFriend(info);
    else FriendModule.Ins.updateStranger(info);
    if (info?.relation === FriendProto.EFriendType_Friend_Enum.Asked) PopMgr.Ins.show(i18n("申请已发送"));
  },

  AgreeRequestRResponse({ friendList, requestList }) {
    if (friendList) {
      FriendModule.Ins.updateFriends(friendList);
      FriendModule.Ins.updateRequests(requestList);
    } else FriendModule.Ins.askData();
    this.GetFriendPetCanInfoRequest();
  },

  // Without a list, the last one may have been turned down.
  RejectRequestRResponse({ requestList }) {
    FriendModule.Ins.updateRequests(requestList);
    if (!requestList) this.GetRequestListRequest();
  },

  DelFriendRResponse: ({ friendId }) => (friendId ? FriendModule.Ins.deleteFriend(friendId) : FriendModule.Ins.askData()),
  NewRequestPPush: ({ info }) => info && FriendModule.Ins.addRequest(info),
  AgreeRequestPPush: ({ info }) => info && FriendModule.Ins.addFriend(info),
  DelFriendPPush: ({ friendId = 0 }) => FriendModule.Ins.deleteFriend(friendId),
  FriendInfoPPush: ({ info }) => info && FriendModule.Ins.addFriend(info),

  GetFriendGoodsInfoRResponse: ({ goodList }) => FriendModule.Ins.updateGifts(goodList),
  OperateFriendGoodPPush: ({ info }) => info && FriendModule.Ins.updateGift(info),

  OperateFriendGoodsRResponse: ({ goodList }) => (goodList ? FriendModule.Ins.updateGifts(goodList) : FriendModule.Ins.askData()),

  // Energy and dishes
  GetFriendPetCanInfoRResponse: (reply) =>
    FriendModule.Ins.updateCanInfo({ ...reply, friendInfos: reply.friendInfos ?? new List(), capCans: reply.capCans ?? new List() }),
  PowerInfoPPush: ({ powerInfo }) => FriendModule.Ins.updatePowerInfo(powerInfo),
  PetCanInfoPPush: ({ friendInfos }) => FriendModule.Ins.updateFriendCanList(friendInfos),
  PetMasterPPush: ({ master }) => FriendModule.Ins.updateMasterId(master),

  BuyPowerRResponse: updateDishes,
  CaptureCanRResponse: updateDishes,

  // Without a list, it may have been the last one.
  GiveUpCanRResponse({ capCans }) {
    FriendModule.Ins.updateSelfCanList(capCans ?? []);
    if (!capCans) this.GetFriendPetCanInfoRequest();
  },

  OpenCanRResponse({ capCans, powerInfo, clientReward, watchedAdNum, watchAdTime }, [request]) {
    const home = FriendModule.Ins;
    // Late replies lack the request. Then `powerInfo` decides, which is only sent for a dish.
    const isForAd = !!(request as { watchAd?: boolean } | undefined)?.watchAd || !powerInfo;
    const usesReply = SDKMgr.Ins.hasAds || AgentConfig.Ins.clientType === CLIENT_TYPE.H5;
    if (!isForAd && usesReply) {
      home.updateSelfCanList(capCans ?? []);
      home.updatePowerInfo(powerInfo);
    }
    const view = !isForAd && SDKMgr.Ins.hasAds ? { advConfig: dishAds() } : undefined;
    EntityDataParser.Ins.handleClientRewardAndCost(clientReward, undefined, true, false, view);
    if (!isForAd) {
      if (!usesReply) this.GetFriendPetCanInfoRequest();
      return;
    }
    home.updateWatchedAdNum(watchedAdNum);
    home.updateWatchAdTime(watchAdTime);
    CommonModule.Ins.dispatchEvent(CommonModuleEventType.CommonRewardViewRefreshAdvState);
  },

  GetPlayerCanInfoRResponse(reply, args) {
    if (reply.petCanInfo) FriendModule.Ins.GetPlayerCanInfoRResponse(reply, args);
  },

  GetCanRecordsRResponse({ records }) {
    FriendModule.Ins.addRecordFlag = false;
    FriendModule.Ins.records = records;
  },

  ReadCanRecordRResponse: ({ info }, [uuid]) => FriendModule.Ins.updateRecordInfo(info, uuid as string | undefined),
  DelCanRecordRResponse() {
    FriendModule.Ins.records = undefined;
  },

  /** Requests the dishes, since the player may have lost one. */
  NewCanRecordPPush({ records }) {
    FriendModule.Ins.addRecordList(records);
    this.GetFriendPetCanInfoRequest();
  },

  // Damage
  DisturbPPush({ info = {}, userName = "" }) {
    const home = FriendModule.Ins;
    const newDamage = home.newDamage(ownId(), info.beDisturbFlag);
    if (newDamage) home.updateDisturbInfo(ownId(), info, Event.DisturbRResponse, newDamage);
    else home.updateDisturbInfo(ownId(), info, Event.DisturbInfoUpdate);
    PopMgr.Ins.show(userName + i18n("正对您的家园进行捣乱"));
  },

  GetDisturbInfoRResponse({ info }, args) {
    const owner = ownerOf(args);
    if (owner && info) FriendModule.Ins.updateDisturbInfo(owner, info, Event.DisturbInfoUpdate);
  },

  DisturbRResponse(reply, args) {
    const { err = 0, clientReward, powerInfo } = reply;
    const owner = ownerOf(args);
    const home = FriendModule.Ins;
    if (err) {
      if ([NOTHING_LEFT, TOO_SOON].includes(err)) askForDamage(owner);
      if (err !== NOTHING_LEFT) this._s.showError(this._m, commandNumber("DisturbR"), err);
      return;
    }
    const newDamage = owner && home.newDamage(owner, reply.beDisturbFlag);
    // The reward is held back until the homeland on the screen has shown the damage.
    if (newDamage && home.shownHome === owner) home.handleCacheDisturbOrClientReward(false, clientReward);
    if (newDamage) home.updateDisturbInfo(owner, reply, Event.DisturbRResponse, newDamage);
    else if (owner) home.updateDisturbInfo(owner, reply, Event.DisturbInfoUpdate);
    else askForDamage(owner);
    home.updatePowerInfo(powerInfo);
  },

  ClearHomeRResponse({ err = 0, beDisturbFlag, enviromentHp, clientReward }, [playerId]) {
    const owner = Number(playerId ?? 0);
    const home = FriendModule.Ins;
    const previous = home.getDisturbInfoByPlayerId(owner);
    const info = { beDisturbFlag, enviromentHp, beDisturbDt: previous?.disturbInfo?.beDisturbDt ?? 0 };
    if (err && err !== NOTHING_LEFT) return this._s.showError(this._m, commandNumber("ClearHomeR"), err);
    if (err) {
      if (owner) home.updateDisturbInfo(owner, info, Event.DisturbInfoUpdate);
      else askForDamage(owner);
      return PopMgr.Ins.show(i18n("该家园已被他人全部去清理了"));
    }
    const previousDamage = [...(previous?.beDisturbFlagDic ?? [])].map(([type]) => type);
    const remainingDamage = damagePairs(beDisturbFlag).map(([type]) => type);
    const cleanedDamage = previousDamage.filter((type) => !remainingDamage.includes(type));
    if (cleanedDamage.length && home.shownHome === owner) home.handleCacheDisturbOrClientReward(false, clientReward);
    if (owner) home.updateDisturbInfo(owner, info, Event.ClearHomeRResponse, cleanedDamage);
    else askForDamage(owner);
    home.spendPower(ConfigMgr.getConstValue("FriendClearHomeUsePower"));
  },
}, { receiveErr: ["DisturbR", "ClearHomeR"] }) {}
