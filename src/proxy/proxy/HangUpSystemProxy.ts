import { MsgUtils } from "@/core/utils/MsgUtils";
import { i18n } from "@/extension/language/i18n";
import { EntityDataParser } from "@/module/common/entites/EntityDataParser";
import { HangUpModule } from "@/module/hangup/HangUpModule";
import { HangUpModuleEventType } from "@/module/hangup/HangUpModuleEventType";
import * as HangUpSystemProto from "../proto/HangUpSystemProto";
import type { ChallengeInfo_HangUpSystem_S2C, HangUpInfo_HangUpSystem_S2C } from "../proto/HangUpSystemProto";
import { proxy } from "../proxy";

interface HangUpReply {
  challengeInfo?: ChallengeInfo_HangUpSystem_S2C;
  hangupInfo?: HangUpInfo_HangUpSystem_S2C;
}

function update({ challengeInfo, hangupInfo }: HangUpReply): void {
  if (challengeInfo) HangUpModule.Ins.updateChallengeInfo(challengeInfo);
  if (hangupInfo) HangUpModule.Ins.updateHangupInfo(hangupInfo);
}

export class HangUpSystemProxy extends proxy("HangUpSystem", HangUpSystemProto, {
  GetHangUpSystemInfoRResponse: update,
  GetHangUpInfoRResponse: update,
  PushHangUpInfoPPush: update,
  GetHangUpRewardsRResponse: update,
  GetADHangUpRewardsRResponse: update,
  GetAchievementRewardsRResponse: update,

  /** Coins and bones are added silently. Only a new hero opens the pop-up. */
  DealBattleResultRResponse(reply) {
    const { clientReward } = reply;
    const hasHero = !!clientReward?.heros?.length;
    EntityDataParser.Ins.handleClientRewardAndCost(clientReward, undefined, hasHero, false, { isUnasked: true });
    update(reply);
  },

  DealOfflineHangUpRResponse(reply) {
    update(reply);
    HangUpModule.Ins.dealOfflineReward(reply);
  },

  UseTurretRResponse(reply, [request]) {
    HangUpModule.Ins.onTorchFed(reply, request?.code);
  },

  RequestStartTurretRResponse: (reply) => HangUpModule.Ins.updateTurretInfo(reply),

  ChangeEmojiRResponse({ emoji = 0 }) {
    const { hangupInfo } = HangUpModule.Ins;
    if (hangupInfo) hangupInfo.emoji = emoji;
    HangUpModule.Ins.onChangedEmoji();
    HangUpModule.Ins.dispatchEvent(HangUpModuleEventType.EmojiChanged);
    MsgUtils.Ins.addMidMsg(emoji ? i18n("使用成功") : i18n("卸下成功"));
  },

  ActivateEmojiRResponse({ activatedEmoji }) {
    HangUpModule.Ins.onUpdateActivityEmoji(activatedEmoji ?? []);
  },
}) {}
