import { ActivityElementLO } from "@/config/activity";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { ActivityModule } from "./ActivityModule";

/** Returns the linked activity's code, such as that of the market where the winnings are spent. */
export const linkedActivity = (code: number): number | undefined => Number(ActivityElementLO.get(code)?.element) || undefined;

/** Returns a race's energy item, from the config of the activity with code + 2. */
export function energyOf({ code }: { code: number }): [type: number, code: number][] {
  const [item] = (ActivityModule.Ins.getInfo(code + 2)?.config ?? []) as number[];
  return item ? [[Entity.EEntityTypeItem, item]] : [];
}
