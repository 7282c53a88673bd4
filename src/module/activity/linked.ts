import { ActivityElementLO } from "@/config/activity";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { ActivityModule } from "./ActivityModule";

/** The activity that the tables link to one, such as the market that takes what is won there. */
export const elementOf = (code: number): number | undefined => Number(ActivityElementLO.get(code)?.element) || undefined;

/** What takes players on in a race: the activity two codes further has it. */
export function energyOf({ code }: { code: number }): [type: number, code: number][] {
  const [item] = (ActivityModule.Ins.getInfo(code + 2)?.config ?? []) as number[];
  return item ? [[Entity.EEntityTypeItem, item]] : [];
}
