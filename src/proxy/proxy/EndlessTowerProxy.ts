import { EndlessTowerEventType, EndlessTowerModule } from "@/module/endlessTower/EndlessTowerModule";
import { NoticeType } from "@/module/notice/NoticeType";
import * as EndlessTowerProto from "../proto/EndlessTowerProto";
import { proxy } from "../proxy";

const { EndlessTowerAchievement, EndlessTowerDayRew } = NoticeType;

export class EndlessTowerProxy extends proxy("EndlessTower", EndlessTowerProto, {
  /** Without a record no floor has been fought yet. */
  EndlessTowerRResponse({ info = {} }) {
    EndlessTowerModule.Ins.updateChallengeData(info, undefined, [EndlessTowerAchievement, EndlessTowerDayRew]);
  },

  PushEndlessTowerInfoPPush({ info }) {
    EndlessTowerModule.Ins.updateChallengeData(info, undefined, [EndlessTowerAchievement]);
  },

  EndlessTowerAchievementRResponse({ info }) {
    EndlessTowerModule.Ins.updateChallengeData(info, EndlessTowerEventType.updateAchievement, [EndlessTowerAchievement]);
  },

  EndlessTowerDailyRewardRResponse({ info }) {
    EndlessTowerModule.Ins.updateChallengeData(info, undefined, [EndlessTowerDayRew]);
  },
}) {}
