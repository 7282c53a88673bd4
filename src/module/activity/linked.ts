import { ActivityElementLO } from "@/config/activity";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { energy } from "@/rules/activity/race";
import { ActivityModule } from "./ActivityModule";

/** Returns the linked activity's code, such as that of the market where the winnings are spent. */
export const linkedActivity = (code: number): number | undefined => Number(ActivityElementLO.get(code)?.element) || undefined;

/** Returns a race's energy item, from the settings of the activity with code + 2. */
export function energyOf({ code }: { code: number }): [type: number, code: number][] {
  const { item } = ActivityModule.Ins.configOf(code + 2, energy) ?? {};
  return item ? [[Entity.EEntityTypeItem, item]] : [];
}
