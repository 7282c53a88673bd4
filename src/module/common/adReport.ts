import { AgentConfig } from "@/core/agent/AgentConfig";
import { HostType } from "@/core/agent/AgentEventType";
import { AgentMgr } from "@/core/agent/AgentMgr";
import { ADV_FUNTION_NAME_TO_KEY, type AdPlace } from "@/core/constant/ClientEnum";
import { GameHttp } from "@/core/http/GameHttp";
import { httpParams } from "@/extension/http/HttpMgr";

/** Tells the account server that an ad was watched ("1") or failed ("0"). */
export function reportAd(position: AdPlace, type: "0" | "1"): void {
  const ad = { platform: AgentConfig.Ins.AGENT_CODE, placement_id: ADV_FUNTION_NAME_TO_KEY[position], type };
  const params = { action: "recordAdsApi", ...ad, server_id: AgentMgr.Ins.selectServer?.area ?? 0 };
  GameHttp.get(HostType.GameCenter, httpParams(params));
}
