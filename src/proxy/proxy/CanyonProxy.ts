import { PopMgr } from "@/core/popMessage/PopMgr";
import { i18n } from "@/extension/language/i18n";
import { CanyonEventType, CanyonModule } from "@/module/canyon/CanyonModule";
import { EntityDataParser } from "@/module/common/entites/EntityDataParser";
import { openScreen } from "@/module/common/openScreen";
import type { CanyonInfo_Canyon_S2C } from "../proto/CanyonProto";
import * as CanyonProto from "../proto/CanyonProto";
import { proxy } from "../proxy";

const updateByReply = ({ canyonInfo }: { canyonInfo?: CanyonInfo_Canyon_S2C }): void => CanyonModule.Ins.updateByReply(canyonInfo);

export class CanyonProxy extends proxy("Canyon", CanyonProto, {
  GetCanyonInfoRResponse: ({ canyonInfo }) => CanyonModule.Ins.updateInfo(canyonInfo),
  ChallengeRResponse: updateByReply,
  ChooseBuffRResponse: updateByReply,
  BuyCountRResponse: updateByReply,
  EnterIntoRResponse: updateByReply,
  DealSweepBuffRResponse: updateByReply,
  ChooseBuffByOneKeyRResponse: updateByReply,

  /** The chest's reward is shown on its own screen. */
  ReceiveRewardsRResponse({ canyonInfo, clientReward }) {
    const reward = EntityDataParser.Ins.takeReward(clientReward);
    const list = reward.rewardList.entites.getArray();
    reward.handleClientReward();
    CanyonModule.Ins.updateByReply(canyonInfo);
    openScreen("CanyonMagicalListView", { list });
  },

  DealBattleResultRResponse({ canyonInfo, clientReward, isOver }) {
    CanyonModule.Ins.onDealt(canyonInfo, EntityDataParser.Ins.takeReward(clientReward), isOver);
  },

  SweepRResponse({ canyonInfo, clientReward }, [options]) {
    const canyon = CanyonModule.Ins;
    canyon.updateByReply(canyonInfo);
    const reward = EntityDataParser.Ins.takeReward(clientReward);
    const { sweepStageNum = 0 } = (options ?? {}) as { sweepStageNum?: number };
    const entityList = reward.rewardList;
    // The blessings follow once the pop-up closes, or at once without one.
    if (entityList.length) {
      canyon.sweepIsShown = true;
      openScreen("CommonRewardView", { entityList, sweepTip: i18n`扫荡结束，共通关${sweepStageNum}关，获得以下奖励` });
    } else this.DealSweepBuffRequest();
    reward.handleClientReward();
    PopMgr.Ins.show(i18n("扫荡成功"));
    canyon.dispatchEvent(CanyonEventType.SweepRResponse);
  },

  PushStageInfoPPush({ stageInfo }) {
    CanyonModule.Ins.stageInfo = stageInfo;
  },

  CanyonInfoPPush({ canyonInfo }) {
    CanyonModule.Ins.updateInfo(canyonInfo);
  },

  BuffModificationPPush({ challengeInfo }) {
    CanyonModule.Ins.updateBuff(challengeInfo);
  },
}) {}
