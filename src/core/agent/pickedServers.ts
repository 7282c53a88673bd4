import { readJson } from "@/extension/basecore/Json";
import { storage } from "@/platform/storage";
import { AgentConfig } from "./AgentConfig";
import type { IServerData } from "./ServerData";

const LAST_KEY = "recentServerData_";
const ALL_KEY = "recentServerDataList_";

/** Only internal builds remember which servers an account has picked. */
const read = (key: string): unknown => (AgentConfig.Ins.isInternalEnvironment() ? readJson(storage.get(key)) : undefined);

const pickedServers = (account: string): IServerData[] => (read(ALL_KEY + account) as IServerData[] | undefined) ?? [];

export const lastPickedServer = (account: string): IServerData | undefined => read(LAST_KEY + account) as IServerData | undefined;

export function savePickedServer(account: string, server: IServerData): void {
  if (!AgentConfig.Ins.isInternalEnvironment()) return;
  const olderServers = pickedServers(account).filter(({ area }) => area !== server.area);
  storage.set(LAST_KEY + account, JSON.stringify(server));
  storage.set(ALL_KEY + account, JSON.stringify([server, ...olderServers]));
}

/** Gives the account an empty role on the servers it has picked, so that they look like its own. */
export function markPickedServers(account: string, servers: readonly IServerData[]): void {
  const pickedAreas = pickedServers(account).map(({ area }) => area);
  for (const server of servers) {
    if (pickedAreas.includes(server.area)) server.playerList ??= { head: "", lev: "", name: "", power: 0 };
  }
}
