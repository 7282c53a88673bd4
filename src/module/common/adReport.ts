import { AgentConfig } from "@/core/agent/AgentConfig";
import { HostType } from "@/core/agent/AgentEventType";
import { AgentMgr } from "@/core/agent/AgentMgr";
import { ADV_FUNTION_NAME_TO_KEY, type AdPlace } from "@/core/constant/ClientEnum";
import { GameHttp } from "@/core/http/GameHttp";
import { Dictionary } from "@/extension/basecore/Dictionary";

/** Tells the account server that an ad was watched, or failed. */
export function reportAd(position: AdPlace, type: "0" | "1"): void {
  const params = new Dictionary<string, string>();
  params.add("action", "recordAdsApi");
  params.add("platform", AgentConfig.Ins.AGENT_CODE);
  params.add("placement_id", ADV_FUNTION_NAME_TO_KEY[position]);
  params.add("type", type);
  params.add("server_id", String(AgentMgr.Ins.selectServer?.area ?? 0));
  GameHttp.get(HostType.GameCenter, params);
}
