import type { EventArgs } from "@/extension/eventListener/Listener";
import { ChampionModule, ChampionModuleEventType } from "@/module/champion/ChampionModule";
import { type Answer, settleAnswer } from "@/module/common/entites/EntityDataParser";
import type { ChampionInfo_Champion_S2C as ChampionInfo } from "../proto/ChampionProto";
import * as ChampionProto from "../proto/ChampionProto";
import { callBack, proxy } from "../proxy";

const update = (reply: Answer & { info?: ChampionInfo }, args: EventArgs): void =>
  settleAnswer(reply, () => {
    ChampionModule.Ins.updateInfo(reply.info);
    callBack(reply, args);
  });

export class ChampionProxy extends proxy("Champion", ChampionProto, {
  ChampionRResponse(reply, args) {
    update(reply, args);
    ChampionModule.Ins.dispatchEvent(ChampionModuleEventType.InfoRenewed);
  },
  ChampionAchievementRResponse: update,
  BuyChallengeCountRResponse: update,
  GetPassStageInfoRResponse: ({ passList }) =>
    ChampionModule.Ins.dispatchEvent(ChampionModuleEventType.GetPassStageInfoRResponse, [...(passList ?? [])]),

  PushChampionInfoPPush({ info }) {
    ChampionModule.Ins.updateInfo(info);
  },
}) {}
