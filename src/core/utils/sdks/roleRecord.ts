import { AgentMgr } from "@/core/agent/AgentMgr";
import { sdkPorts } from "../SDKMgr";

/** Who plays and where, as the platform wants it with ads and for its customer service. */
export function roleRecord() {
  const { selectServer, loginR } = AgentMgr.Ins;
  const { playerId, name, level } = sdkPorts.player() ?? {};
  return {
    sid: selectServer?.area ?? "",
    sname: selectServer?.s_name ?? "",
    role_id: String(playerId ?? loginR?.role?.playerId ?? 0),
    role_name: name ?? "",
    role_level: String(level ?? 0),
    app_ext: "",
  };
}
