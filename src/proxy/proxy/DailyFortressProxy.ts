import { DailyFortressEventType as Event, DailyFortressModule } from "@/module/daily_fortress/DailyFortressModule";
import * as DailyFortressProto from "../proto/DailyFortressProto";
import { proxy } from "../proxy";

/** Returns a handler that updates the ruins, or asks for them if the reply merely confirms. */
const updateByReply = (event?: Event) => ({ info }: { info?: DailyFortressProto.SDailyFortress_DailyFortress_S2C }): void => {
  if (info) DailyFortressModule.Ins.updateInfo(info, event);
  else DailyFortressProxy.Ins.GetDailyFortressInfoRequest();
};

export class DailyFortressProxy extends proxy("DailyFortress", DailyFortressProto, {
  GetDailyFortressInfoRResponse({ info }) {
    DailyFortressModule.Ins.updateInfo(info, Event.NewDayInfoUpdate);
  },

  ChallengeRResponse: updateByReply(Event.ChallengeRResponse),
  SweepRResponse: updateByReply(Event.SweepRResponse),
  BuyTimesRResponse: updateByReply(),

  DailyFortressInfoPPush({ info }) {
    DailyFortressModule.Ins.updateInfo(info);
  },
}) {}
