import { EntranceTimeLO } from "@/config/system";
import { periodsIn } from "@/rules/periods";
import { QualifyingStage, seasonAt } from "@/rules/qualifying";
import { serverWeekday } from "@/rules/serverZone";
import type { TimeWindow } from "@/core/manager/WeeklySchedule";
import type { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { row, rows } from "../tables";
import { stageOf } from "../tournament/season";

/** When a mode is open on the day of a time. */
export const periodOn = (feature: Feature, time: number): TimeWindow | undefined =>
  periodsIn(row(EntranceTimeLO, feature)).find(([_from, _to, days]) => days.includes(serverWeekday(time)));

/** Whether both the ranked season and the tournament's are open. */
export const areSeasonsOpen = (time: number): boolean => seasonAt(time, rows).stage === QualifyingStage.Open && !!stageOf(time);
