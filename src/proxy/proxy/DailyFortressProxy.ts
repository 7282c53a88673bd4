import { DailyFortressEventType as Event, DailyFortressModule } from "@/module/daily_fortress/DailyFortressModule";
import * as DailyFortressProto from "../proto/DailyFortressProto";
import { proxy } from "../proxy";

/** Updates the ruins, or asks for them if the reply merely confirms. Then raises an event. */
function updateByReply({ info }: { info?: DailyFortressProto.SDailyFortress_DailyFortress_S2C }, event: Event): void {
  if (info) DailyFortressModule.Ins.updateInfo(info, event);
  else DailyFortressProxy.Ins.GetDailyFortressInfoRequest([event]);
}

export class DailyFortressProxy extends proxy("DailyFortress", DailyFortressProto, {
  GetDailyFortressInfoRResponse({ info }, [event = Event.NewDayInfoUpdate]) {
    DailyFortressModule.Ins.updateInfo(info, event as Event);
  },

  ChallengeRResponse: (reply) => updateByReply(reply, Event.ChallengeRResponse),
  SweepRResponse: (reply) => updateByReply(reply, Event.SweepRResponse),
  BuyTimesRResponse: (reply) => updateByReply(reply, Event.HBuyTimesUpdate),

  DailyFortressInfoPPush({ info }) {
    DailyFortressModule.Ins.updateInfo(info);
  },
}) {}
