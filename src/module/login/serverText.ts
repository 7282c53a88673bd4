import { type IServerData, serverNumber } from "@/core/agent/ServerData";
import { i18n } from "@/extension/language/i18n";

/** A server's name and number; one without a name has its group before the number where `between` is given. */
export function serverText(server: IServerData, between?: string): string {
  const number = serverNumber(server);
  if (server.sChineseName_Alias) return `${i18n(server.sChineseName_Alias)}(${number})`;
  return between === undefined ? number : i18n(server.list_name) + between + number;
}
