import { TeamType_TeamExpedition_Enum as Type } from "@/proxy/proto/TeamExpeditionProto";
import { HOUR } from "./serverZone";

export const TEAM_TYPES: readonly Type[] = [Type.TeamBoss, Type.TeamHangUp, Type.TeamRecharge];

/** How many a team has room for. */
export const roomOf = (type: Type): number => (type === Type.TeamBoss ? 3 : 5);

/** Seconds that an application waits for the captain. */
export const APPLICATION_TIME = HOUR;
