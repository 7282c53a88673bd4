import { AgentMgr } from "./AgentMgr";

/** Returns the parameters by which the publisher's pages know the player. They follow `oauth_token=`. */
export function sessionQuery(): string {
  const { access_token, wqgid, selectServer, loginR } = AgentMgr.Ins;
  const values = { client_id: wqgid, server_id: selectServer?.area ?? 0, role_id: loginR?.role?.playerId ?? 0 };
  const parameters = Object.entries(values).map(([name, value]) => `${name}=${encodeURIComponent(value)}`);
  return [encodeURIComponent(access_token), ...parameters].join("&");
}
