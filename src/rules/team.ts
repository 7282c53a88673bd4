import { TeamType_TeamExpedition_Enum as Type } from "@/proxy/proto/TeamExpeditionProto";
import { HOUR } from "./serverZone";

export const TEAM_TYPES: readonly Type[] = [Type.TeamBoss, Type.TeamHangUp, Type.TeamRecharge];

/** Returns the maximum number of members. */
export const memberCap = (type: Type): number => (type === Type.TeamBoss ? 3 : 5);

/** Seconds after which an application expires. */
export const APPLICATION_SECONDS = HOUR;
