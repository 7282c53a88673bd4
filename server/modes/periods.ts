import { EntranceTimeLO } from "@/config/system";
import { serverWeekday } from "@/rules/serverZone";
import type { TimeWindow } from "@/core/manager/WeeklySchedule";
import type { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { row } from "../tables";

/** When a mode is open on the day of a time. */
export const periodOn = (feature: Feature, time: number): TimeWindow | undefined =>
  row(EntranceTimeLO, feature).timeConfig?.find(([, , days]) => days.includes(serverWeekday(time)));
