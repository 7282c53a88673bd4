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

  SweepRResponse: ({ info }) => DailyFortressModule.Ins.updateInfo(info, Event.SweepRResponse),

  BuyTimesRResponse: ({ info }) => DailyFortressModule.Ins.updateInfo(info),

  DailyFortressInfoPPush({ info }) {
    DailyFortressModule.Ins.updateInfo(info);
  },
}) {}
