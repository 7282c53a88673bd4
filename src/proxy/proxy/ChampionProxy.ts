import { ChampionModule, ChampionModuleEventType } from "@/module/champion/ChampionModule";
import type { ChampionInfo_Champion_S2C as ChampionInfo } from "../proto/ChampionProto";
import * as ChampionProto from "../proto/ChampionProto";
import { proxy } from "../proxy";

const update = ({ info }: { info?: ChampionInfo }): void => ChampionModule.Ins.updateInfo(info);

export class ChampionProxy extends proxy("Champion", ChampionProto, {
  ChampionRResponse(reply) {
    update(reply);
    ChampionModule.Ins.dispatchEvent(ChampionModuleEventType.InfoRenewed);
  },
  ChampionAchievementRResponse: update,
  BuyChallengeCountRResponse: update,
  GetPassStageInfoRResponse: ({ passList }) =>
    ChampionModule.Ins.dispatchEvent(ChampionModuleEventType.GetPassStageInfoRResponse, [...(passList ?? [])]),

  PushChampionInfoPPush: update,
}) {}
