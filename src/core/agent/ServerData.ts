import { i18n } from "@/extension/language/i18n";

/** State of a server. */
export enum ServerHealth {
  Full = 1,
  Smooth = 2,
  New = 3,
  Maintained = 4,
  /** Shown as full, but open to new players. */
  Busy = 6,
}

/** A server of the account server's list. */
export interface IServerData {
  s_id: number;
  /** Its number, as players see it. */
  area: number | string;
  s_name: string;
  sChineseName_Alias?: string;
  /** Name of the server's group, and its number of servers. */
  list_name: string;
  s_Allnum?: number;
  /** A `ServerHealth`. New servers are recommended. */
  s_healthStatus: number;
  /** Present when the account has a role there. */
  playerList?: { head: string | null; lev: number | string; name: string; power: number };
  /** Language codes separated by "/". */
  language?: string;
  /** The player is moving there: the login goes on without a tap. */
  isReturn?: number;
  openTime?: number;
  /** Address of its login server. */
  address: string;
}

/** Reads a list from the account server. Numbers may come as texts, and servers that are gone as null. */
export function readServers(sent: unknown): IServerData[] {
  const servers = Array.isArray(sent) ? (sent as (IServerData | null)[]).filter((server) => !!server) : [];
  for (const server of servers) {
    for (const key of ["s_healthStatus", "openTime", "isReturn"] as const) if (server[key]) server[key] = Number(server[key]);
  }
  return servers;
}

/** Returns the server's number as players see it. */
export const serverNumber = ({ area }: IServerData): string => i18n`${area}服`;

/** Whether the account can move to a server: it opened at `since` or later, isn't full or closed, and has no role of the account. */
export const canMoveTo = ({ openTime = 0, playerList, s_healthStatus }: IServerData, since = Infinity): boolean =>
  openTime >= since && !playerList && s_healthStatus !== ServerHealth.Full && s_healthStatus !== ServerHealth.Maintained;

export interface ServerGroup {
  name: string;
  index: number;
  list: IServerData[];
  allNum: number;
}

export const MY_SERVERS = "我的区服";
export const RECOMMENDED = "推荐区服";

/** The groups as the picker shows them: the player's own, the recommended ones, then the rest, newest group first. */
export function groupServers(servers: readonly IServerData[], isRecommended: (server: IServerData) => boolean): ServerGroup[] {
  const myServers: ServerGroup = { name: MY_SERVERS, index: 0, list: [], allNum: 0 };
  const recommended: ServerGroup = { name: RECOMMENDED, index: 0, list: [], allNum: 0 };
  const groups = new Map<string, ServerGroup>();
  for (const server of servers) {
    let group = groups.get(server.list_name);
    if (!group) {
      group = { name: server.list_name, index: groups.size + 1, list: [], allNum: server.s_Allnum ?? 0 };
      groups.set(server.list_name, group);
    }
    group.list.push(server);
    if (server.playerList) myServers.list.push(server);
    if (server.s_healthStatus === ServerHealth.New && isRecommended(server)) recommended.list.push(server);
  }
  recommended.index = groups.size + 1;
  return [myServers, recommended, ...[...groups.values()].reverse()];
}
