import { AgentConfig } from "@/core/agent/AgentConfig";
import { AgentEventType } from "@/core/agent/AgentEventType";
import { AgentMgr, agentPorts } from "@/core/agent/AgentMgr";
import { LoginStageType } from "@/core/agent/LoginStageType";
import type { IServerData } from "@/core/agent/ServerData";
import { LoadingProcessTips } from "@/core/constant/ClientEnum";
import { UIMgr } from "@/core/manager/UIMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { SDKMgr, SDKMgrEvents } from "@/core/utils/SDKMgr";
import { SubView } from "@/core/view/SubView";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BtnEventType } from "@/extension/components/BtnEventType";
import type { EventArgs } from "@/extension/eventListener/Listener";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { SocketStatusType } from "@/extension/socket/SocketStatusType";
import { bind } from "@/extension/view/ResBase";
import { UILayerType } from "@/extension/view/ViewEnums";
import { LoginMgr, LoginMgrEventType } from "./LoginMgr";

const elements = {
  node_serve: GameButton,
  lb_server: GameLabel,
  gp_start: GameButton,
  lb_desc: GameLabel,
  user_btn: GameButton,
  notice_btn: GameButton,
  fix_btn: GameButton,
  btn_switch_language: GameButton,
};

/** The start screen: the chosen server, the start button and the side buttons. */
@RefClass
export class LoginOptView extends bind(SubView, elements) {
  private sdkFault = "";

  override addEvents(): void {
    const { ui } = this;
    const agent = AgentMgr.Ins;
    this.listen(agent, AgentEventType.GetLastLoginAccountInfoSuccess, this.showStage);
    this.listen(agent, AgentEventType.SelectServerChanged, this.showServer);
    this.listen(LoginMgr.Ins, LoginMgrEventType.StageChanged, this.showStage);
    this.listen(SDKMgr.Ins, SDKMgrEvents.SdkLoginFaild, this.onSdkFault);
    this.listen(ui.gp_start, BtnEventType.OnTouchTap, this.onStart);
    this.listen(ui.node_serve, BtnEventType.OnTouchTap, () => UIMgr.Ins.open("LoginServersPanel", UILayerType.View));
    this.listen(ui.user_btn, BtnEventType.OnTouchTap, this.onAccount);
    this.listen(ui.notice_btn, BtnEventType.OnTouchTap, () => PopMgr.Ins.show(i18n("暂无公告")));
    this.listen(ui.fix_btn, BtnEventType.OnTouchTap, this.onService);
    this.listen(ui.btn_switch_language, BtnEventType.OnTouchTap, () => UIMgr.Ins.open("LanguageSettingPanel", UILayerType.View));
    this.showServer(0, [agent.selectServer]);
    this.showStage();
    const text = ui.lb_desc.node;
    tween(text).to(0.8, { scaleX: 1.06, scaleY: 1.06 }).to(0.8, { scaleX: 1, scaleY: 1 }).repeat().start();
    this.undo(() => stopTweens(text));
  }

  private showServer(_event: number, [server]: EventArgs): void {
    this.ui.lb_server.string = serverText(server);
  }

  private showStage(): void {
    const stage = LoginMgr.Ins.loginStageType;
    const text = i18n(LoadingProcessTips[stage]?.tips ?? "---");
    this.ui.lb_desc.string = stage === LoginStageType.LoadingSdkFaild && this.sdkFault ? `${text}\n${this.sdkFault}` : text;
  }

  private onSdkFault(_event: number, [message]: EventArgs): void {
    this.sdkFault = message ?? "";
    this.showStage();
  }

  private onStart(): void {
    const agent = AgentMgr.Ins;
    // Only where accounts come from the platform is there a platform login to wait for.
    if (AgentConfig.Ins.useThirdSystem && agent.loginStatus < SocketStatusType.SDK_LOGIN_SUCCESS) return;
    if (LoginMgr.Ins.loginStageType === LoginStageType.WaitServerOpen) return agent.getServerList();
    if (agent.loginStatus < SocketStatusType.PHP_LOGIN_SUCCESS) {
      const account = agent.account || agent.tryLoginAccount;
      if (account) agent.login(account);
      else if (AgentConfig.Ins.useThirdSystem) agentPorts.restart();
      else LoginMgr.Ins.doLogin();
      return;
    }
    AgentConfig.Ins.checkJsVer(() => {
      LoginMgr.Ins.dispatchEvent(LoginMgrEventType.ClickedTheLoginView);
      LoginMgr.Ins.doConnectServer();
    });
  }

  private onAccount(): void {
    if (AgentConfig.Ins.useThirdSystem) SDKMgr.Ins.sdk.switchAccount();
    else UIMgr.Ins.open("UserCenterView", UILayerType.View);
  }

  private onService(): void {
    PopMgr.Ins.show(i18n("敬请期待"));
  }
}

export function serverText(server: IServerData | undefined): string {
  if (!server) return i18n("正在拉取");
  const number = `${server.area}${i18n("服")}`;
  return server.sChineseName_Alias ? `${server.sChineseName_Alias}(${number})` : `${i18n(server.list_name)} ${number}`;
}
