import { ErrorCodeLO } from "@/config/preload";
import { AgentMgr } from "@/core/agent/AgentMgr";
import { LOGGED_IN_ELSEWHERE } from "@/core/agent/errors";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { GameMgr, gamePorts } from "@/core/manager/GameMgr";
import { UIMgr } from "@/core/manager/UIMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { UserCacheMgr } from "@/core/userCache/UserCacheMgr";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { port } from "@/extension/basecore/port";
import { State } from "@/extension/basecore/state";
import { i18n } from "@/extension/language/i18n";
import { SocketMgr } from "@/extension/socket/SocketMgr";
import { CommonModule } from "@/module/common/CommonModule";
import { EntityDataParser } from "@/module/common/entites/EntityDataParser";
import { openScreen } from "@/module/common/openScreen";
import { PlayerModule } from "@/module/player/PlayerModule";
import { PlayerModuleEventType } from "@/module/player/PlayerModuleEventType";
import { RankModule } from "@/module/rank/RankModule";
import { WalletModule } from "@/module/wallet/WalletModule";
import type { PushRechargeSuccessP_PlayerInfo_S2C } from "../proto/PlayerInfoProto";
import * as PlayerInfoProto from "../proto/PlayerInfoProto";
import { proxy } from "../proxy";

/** Error codes that end the connection until the game is restarted, with their messages. */
const FATAL_ERRORS: Readonly<Record<number, string>> = { [LOGGED_IN_ELSEWHERE]: "该账号已在其他地方登录", 11509: "检测到客户端更新" };
/** Errors: the upgrade's reward was claimed already, or no longer exists. */
const UPGRADE_OVER = [11671, 11672];

/** Ids of the orders whose goods have arrived. */
const deliveredOrders = new State(() => new Set<string>());

/** Notifies the shop for real money of deliveries and payments. */
export const purchasePorts = {
  delivered: port((): void => {}),
  paid: port((_order: PushRechargeSuccessP_PlayerInfo_S2C): void => {}),
};

export class PlayerInfoProxy extends proxy(
  "PlayerInfo",
  PlayerInfoProto,
  {
    GetPlayerInfoRResponse(reply) {
      const { info, playerVip, playerMoney } = reply;
      if (info) PlayerModule.Ins.onRequestPlayerInfo(info);
      if (playerVip) PlayerModule.Ins.updateVipInfo(playerVip);
      WalletModule.Ins.updateForm(playerMoney, false);
    },

    PlayerInfoPPush({ info }) {
      if (info) PlayerModule.Ins.onPlayerInfoPush(info);
    },

    ChangeAvatarRResponse() {
      const { playerInfo } = PlayerModule.Ins;
      if (playerInfo) playerInfo.deleteAvatar = false;
      this.GetPlayerInfoRequest();
    },

    ChangeNameRResponse() {
      this.GetPlayerInfoRequest();
      const { loginGameR } = AgentMgr.Ins;
      if (loginGameR) loginGameR.isCreated = true;
      PopMgr.Ins.show(i18n("改名成功"));
    },

    ChangeNationalFlagRResponse() {
      this.GetPlayerInfoRequest();
    },

    ChangeFrameRResponse({ frameId }) {
      PopMgr.Ins.show(frameId ? i18n("穿戴成功") : i18n("卸下成功"));
      PlayerModule.Ins.updateFrame(frameId);
    },

    PushAvatarPPush(push) {
      if (!push.deleteAvatar) return;
      const { playerInfo } = PlayerModule.Ins;
      if (playerInfo) Object.assign(playerInfo, { deleteAvatar: true, avatar: "" });
      UserCacheMgr.Ins.removaData(PlayerModule.AutoAvatar);
      PlayerModule.Ins.clearPublicPlayerData();
      RankModule.Ins.clearRankListData();
      PlayerModule.Ins.dispatchEvent(PlayerModuleEventType.PushAvatarPPush, push);
    },

    // Synchronises the clock first, since it may still show the day before.
    OnNewDayPPush() {
      GameMgr.Ins.syncClock(gamePorts.announceDay);
    },

    LevelUpRewardPPush(push) {
      PlayerModule.Ins.dispatchEvent(PlayerModuleEventType.LevelUpRewardPush, push);
    },

    // Rewards and recharges

    PushRewardPPush({ clientReward }) {
      EntityDataParser.Ins.handleClientRewardAndCost(clientReward);
    },

    redeemRewardPPush({ clientReward }) {
      EntityDataParser.Ins.handleClientRewardAndCost(clientReward);
    },

    PushPlayerVipPPush({ playerVipInfo }) {
      if (playerVipInfo) PlayerModule.Ins.updateVipInfo(playerVipInfo);
    },

    /** Servers may repeat a delivery. */
    PushRechargePPush({ playerVipInfo, clientReward, orderId }) {
      if (orderId && deliveredOrders.value.has(orderId)) return;
      if (orderId) deliveredOrders.value.add(orderId);
      if (playerVipInfo) PlayerModule.Ins.updateVipInfo(playerVipInfo);
      EntityDataParser.Ins.handleClientRewardAndCost(clientReward);
      purchasePorts.delivered();
    },

    PushRechargeSuccessPPush(push) {
      if (!push.err) purchasePorts.paid(push);
    },

    PushErrorPPush({ err }) {
      const text = FATAL_ERRORS[err ?? 0];
      if (!text) return;
      if (err === LOGGED_IN_ELSEWHERE) AgentMgr.Ins.reportLateLogin();
      AgentMgr.Ins.manualClose();
      SocketMgr.Ins.blockConnect = true;
      // It would cover the question, and wait for ever.
      UIMgr.Ins.close("NetRecontentView", true);
      CommonModule.Ins.showCommonTip({
        commonTips: i18n(text),
        noOKBtn: true,
        clickBtnClose: true,
        btnStyle: { cancel: { text: "返回登录", color: BTN_COLOR.BLUE } },
        // Restarting reloads the page, which loads the newest client.
        clickCB: () => SDKMgr.Ins.sdk.restart(),
      });
    },

    // Other players

    GetPublicPlayerRResponse({ publicPlayer }, args) {
      if (publicPlayer) PlayerModule.Ins.onPublicPlayerInfoR(publicPlayer, args);
    },

    GetPublicPlayerDetailInfoRResponse(reply, args) {
      PlayerModule.Ins.onPublicPlayerDetailInfoR(reply, args);
    },

    GetPublicPlayerMasterRResponse({ masterInfo }, args) {
      PlayerModule.Ins.dispatchEvent(PlayerModuleEventType.onGetPublicPlayerMasterInfoR, masterInfo, ...args);
    },

    GetPublicPlayerMastersRResponse(reply, args) {
      PlayerModule.Ins.dispatchEvent(PlayerModuleEventType.onGetPublicPlayerMastersRResponse, reply, ...args);
    },

    GetPublicPlayerPetsRResponse(reply, args) {
      PlayerModule.Ins.dispatchEvent(PlayerModuleEventType.onGetPublicPlayerPetInfoR, reply, ...args);
    },

    GetBasePlayerInfoRResponse(reply, args) {
      PlayerModule.Ins.dispatchEvent(PlayerModuleEventType.GetBasePlayerInfoRResponse, reply, ...args);
    },

    GetMultiBasePlayerInfosRResponse(reply, args) {
      PlayerModule.Ins.dispatchEvent(PlayerModuleEventType.GetBasePlayerInfoRResponse, reply, ...args);
    },

    // Offers

    GetBindPhoneCheckInfoRResponse: (reply) => PlayerModule.Ins.checkBindPhoneQualificationByServerData(reply),

    SureBindPhoneSuccessRResponse() {
      PlayerModule.Ins.onPhoneBound();
      openScreen("BindPhonePanelResult");
    },

    GetQuestionnaireInfoRResponse({ game, mainPlatform, questionnaireIds }) {
      PlayerModule.Ins.updateQuestionnaireParam(game, mainPlatform);
      PlayerModule.Ins.updateQuestionnaireIds(questionnaireIds);
    },

    PushQuestionnairePPush({ questionnaireIds }) {
      PlayerModule.Ins.updateQuestionnaireIds(questionnaireIds);
    },

    PushUpdateVersionPPush({ version = 0, clientReward: reward, context = "" }) {
      PlayerModule.Ins.updateVerUpgradeInfo({ version, reward, context });
    },

    GetUpdateVersionRwdRResponse({ err = 0, clientReward }) {
      if (err > 0) {
        PopMgr.Ins.show(i18n(ErrorCodeLO.get(err)?.errorStr ?? ""));
        if (!UPGRADE_OVER.includes(err)) return;
      }
      PlayerModule.Ins.updateVerUpgradeInfo({ version: 0, context: "" });
      EntityDataParser.Ins.handleClientRewardAndCost(clientReward);
    },
  },
  { receiveErr: ["PushErrorP", "GetUpdateVersionRwdR"], unsettled: ["ChangeNationalFlagR"] },
) {}
