import { AgentConfig } from "@/core/agent/AgentConfig";
import { AgentEventType, HostType } from "@/core/agent/AgentEventType";
import { AgentMgr, agentPorts } from "@/core/agent/AgentMgr";
import { ProxyErrorParser } from "@/core/manager/ProxyErrorParser";
import { PopMgr } from "@/core/popMessage/PopMgr";
import type { EditBox } from "@/engine/components/EditBox";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import type { GameButton } from "@/extension/game/GameButton";
import type { GameLabel } from "@/extension/game/GameLabel";
import { SocketEventType } from "@/extension/socket/SocketEventType";
import { SocketMgr } from "@/extension/socket/SocketMgr";
import { UpdateMgr } from "@/extension/update/UpdateMgr";
import { LoginGameProxy } from "@/proxy/proxy/LoginGameProxy";
import { LoginProxy } from "@/proxy/proxy/LoginProxy";
import { TestProxy } from "@/proxy/proxy/TestProxy";
import { ProxyLauncher } from "@/proxy/ProxyLauncher";

/** Scene for developers: logs in without the platform and the login screens, and requests a battle. */
@RefClass
export class TestLoginView extends BaseComponent {
  /** The account server's web login. */
  phpUrl = "";
  EditBox_Name: EditBox | null = null;
  EditBox_pw: EditBox | null = null;
  EditBox_login: GameButton | null = null;
  Label_serve: GameLabel | null = null;
  /** The player whose battle is asked for. */
  battelPlayerID = 0;

  override onLoad(): void {
    new ProxyLauncher().init();
    SocketMgr.Ins.setErrorParser(new ProxyErrorParser((notice) => PopMgr.Ins.show(notice)));
    agentPorts.proxies.fill(() => ({ Login: LoginProxy.Ins, LoginGame: LoginGameProxy.Ins }));
    AgentMgr.Ins.init();
  }

  override onEnable(): void {
    const agent = AgentMgr.Ins;
    this.onPress(this.EditBox_login!, this.login);
    this.listen(agent, AgentEventType.SelectServerChanged, () => {
      this.Label_serve!.string = agent.selectServer?.s_name ?? "";
    });
    this.listen(agent, AgentEventType.GetLastLoginAccountInfoSuccess, () => {
      if (agent.selectServer) agent.connectLoginServer();
      else agent.getServerList();
    });
    this.listen(agent, AgentEventType.GetAllServerListSuccess, this.enterFirst);
    this.listen(agent, AgentEventType.LoginGameSuccess, this.askBattle);
    this.listen(SocketMgr.Ins, SocketEventType.ConnectFail, this.socketConnectFailHandler);
  }

  override start(): void {}

  override update(dt: number): void {
    UpdateMgr.Ins.onUpdate(dt);
  }

  // In this scene these need nothing done.
  battleCallback(): void {}
  socketConnectFailHandler(): void {}
  onSceneLaunched(): void {}

  private login(): void {
    for (const host of [HostType.Login, HostType.GetServer]) AgentConfig.Ins.allHost.set(host, this.phpUrl);
    AgentMgr.Ins.login(this.EditBox_Name!.string, this.EditBox_pw!.string);
  }

  private enterFirst(): void {
    const agent = AgentMgr.Ins;
    agent.selectServer = agent.recommendServer[0] ?? agent.allServerData.flatMap(({ list }) => list)[0];
    agent.connectLoginServer();
  }

  private askBattle(): void {
    // No game starts here, so nothing holds the replies back.
    SocketMgr.Ins.isHookMsg = false;
    TestProxy.Ins.BattleTestRequest({ playerId: this.battelPlayerID }, [this.battleCallback]);
  }
}
