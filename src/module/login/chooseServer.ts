import { AgentMgr, agentPorts } from "@/core/agent/AgentMgr";
import { type IServerData, ServerHealth } from "@/core/agent/ServerData";
import { BTN_COLOR, PerformType } from "@/core/constant/ClientEnum";
import { UIMgr } from "@/core/manager/UIMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { ZoneUtils } from "@/core/utils/ZoneUtils";
import { i18n } from "@/extension/language/i18n";
import { CommonTipsAnswer, type CommonTipsData, CommonTipsDialog } from "../common/CommonTipsDialog";
import { openScreen } from "../common/openScreen";
import { LoginMgr, LoginMgrEventType } from "./LoginMgr";

/** Selects a server, unless it's closed. Players new to it can't choose a full one, and are asked first if it's not recommended. */
export function chooseServer(server: IServerData): void {
  if (server.s_healthStatus === ServerHealth.Maintained) return PopMgr.Ins.show(i18n("维护中"));
  if (server.playerList) return switchToServer(server);
  if (server.s_healthStatus === ServerHealth.Full) return PopMgr.Ins.show(i18n("该服已满！"));
  const discouragedIds = SDKMgr.Ins.getListConfig(PerformType.NotRecommendPtIds);
  if (!discouragedIds.includes(ZoneUtils.Ins.getPtIdBySid_EN(server.s_id))) return switchToServer(server);
  const data: CommonTipsData = {
    commonTips: i18n("这不是最新的服务器。我们建议您前往推荐的服务器，以保证更好的游戏体验"),
    btnStyle: { cancel: { text: "仍然前往", color: BTN_COLOR.BLUE }, confirm: { text: "去推荐服", color: BTN_COLOR.YELLOW } },
    closeDoneCallBack: true,
    clickCB({ type }) {
      const chosenServer = type === CommonTipsAnswer.Confirm ? AgentMgr.Ins.recommendServer[0] : server;
      if (chosenServer) switchToServer(chosenServer);
    },
  };
  openScreen(CommonTipsDialog, data);
}

export function switchToServer(server: IServerData): void {
  const agent = AgentMgr.Ins;
  agent.selectServer = server;
  agent.saveRecentServerDataTest(server);
  UIMgr.Ins.close("LoginServersPanel");
  if (!UIMgr.Ins.isOpen("LoginView")) return agent.swicthServer(() => agentPorts.restart());
  LoginMgr.Ins.withAgreement(() => {
    LoginMgr.Ins.dispatchEvent(LoginMgrEventType.ClickedTheLoginView);
    agent.swicthServer();
  });
}
