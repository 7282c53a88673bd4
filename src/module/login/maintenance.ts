import { HostType } from "@/core/agent/AgentEventType";
import { AgentMgr, agentPorts } from "@/core/agent/AgentMgr";
import { GameHttp } from "@/core/http/GameHttp";
import { httpParams } from "@/extension/http/HttpMgr";
import { i18n } from "@/extension/language/i18n";
import { openScreen } from "../common/openScreen";

/** Shows why the server is closed. */
export function showMaintenance(): void {
  const params = httpParams({ game_notice: 0, language: "cn", action: "game_notice" });
  GameHttp.get(HostType.Center, params, (error, text) => {
    const tipStr = (!error && noticeOf(text)) || i18n("正在维护中！！！");
    openScreen("MaintainedTipsDialogView", { tipStr, comfirmCB: askAgain });
  });
}

function noticeOf(text: string): string {
  try {
    const reply = JSON.parse(text) as { status: number; notice?: string };
    return reply.status === 1 ? (reply.notice ?? "") : "";
  } catch {
    return "";
  }
}

/** The server may be open by now. */
function askAgain(): void {
  AgentMgr.Ins.selectServer = undefined;
  agentPorts.restart();
}
