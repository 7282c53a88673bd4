import { settleAnswer } from "@/module/common/entites/EntityDataParser";
import { DailyFortressEventType as Event, DailyFortressModule } from "@/module/daily_fortress/DailyFortressModule";
import * as DailyFortressProto from "../proto/DailyFortressProto";
import { proxy } from "../proxy";

export class DailyFortressProxy extends proxy("DailyFortress", DailyFortressProto, {
  GetDailyFortressInfoRResponse({ info }) {
    DailyFortressModule.Ins.updateInfo(info, Event.NewDayInfoUpdate);
  },

  ChallengeRResponse({ info }) {
    DailyFortressModule.Ins.updateInfo(info, Event.ChallengeRResponse);
  },

  SweepRResponse(reply) {
    settleAnswer(reply, () => DailyFortressModule.Ins.updateInfo(reply.info, Event.SweepRResponse));
  },

  BuyTimesRResponse(reply) {
    settleAnswer(reply, () => DailyFortressModule.Ins.updateInfo(reply.info));
  },

  DailyFortressInfoPPush({ info }) {
    DailyFortressModule.Ins.updateInfo(info);
  },
}) {}
