// The game behind the login screen: its messages, tables, controllers and screens.
import { ConfigParser } from "./config/parser/ConfigParser";
import { AgentMgr, agentPorts } from "./core/agent/AgentMgr";
import { GameMgr, gamePorts } from "./core/manager/GameMgr";
import { ModuleMgr } from "./core/manager/ModuleMgr";
import { UIMgr } from "./core/manager/UIMgr";
import { PopMgr } from "./core/popMessage/PopMgr";
import { ReportType } from "./core/nodeRecord/ReportTypeEnum";
import { SDKMgr } from "./core/utils/SDKMgr";
import { SocketMgr } from "./extension/socket/SocketMgr";
import { UILayerType } from "./extension/view/ViewEnums";
import { Main, startLogic } from "./module/login/Main";
import { HangUpView } from "./module/hangup/HangUpView";
import { loginPorts } from "./module/login/LoginMgr";
import { MainView } from "./module/main/MainView";
import { feedModules } from "./module/main/feedModules";
import { SettingModule } from "./module/setting/SettingModule";
import { LoginGameProxy } from "./proxy/proxy/LoginGameProxy";
import { LoginProxy } from "./proxy/proxy/LoginProxy";
import type { GetLoginGameCommonInfoR_LoginGame_S2C } from "./proxy/proto/LoginGameProto";
import { ProxyLauncher } from "./proxy/ProxyLauncher";
import { ProxyErrorParser } from "./core/manager/ProxyErrorParser";

/** Every class that is found by name: widgets, screens, saved records, jump targets. */
import.meta.glob(["./engine/components/*.ts", "./module/**/*.ts", "./component/**/*.ts"], { eager: true });

agentPorts.proxies.fill(() => ({ Login: LoginProxy.Ins, LoginGame: LoginGameProxy.Ins }));
loginPorts.configParser.fill(() => new ConfigParser());
gamePorts.startAgain.fill(() => Main.restart());
loginPorts.askCommonInfo.fill((done) => LoginGameProxy.Ins.GetLoginGameCommonInfoRequest({}, [done, "GetLoginGameCommonInfo"]));

/** Runs once before the first login request: every message is known from then on. */
export function start(): void {
  new ProxyLauncher().init();
  SocketMgr.Ins.setErrorParser(new ProxyErrorParser((notice) => PopMgr.Ins.show(notice)));
  // It listens to the first game-server login already.
  void GameMgr.Ins;
}

function initModule(data: GetLoginGameCommonInfoR_LoginGame_S2C): void {
  ModuleMgr.Ins.init();
  feedModules(data);
  SettingModule.Ins.onEnterGame();
  ModuleMgr.Ins.enterGame();
}

function initUI(): void {
  GameMgr.Ins.gameStrat();
  UIMgr.Ins.addCloseExclude(MainView);
  UIMgr.Ins.open(HangUpView, UILayerType.FullScreen);
  UIMgr.Ins.open(MainView, UILayerType.Menu);
}

startLogic.fill((data) => {
  initModule(data);
  if (AgentMgr.Ins.newRole) {
    AgentMgr.Ins.newRole = false;
    SDKMgr.Ins.nodeRecord(ReportType.CreateRole);
  }
  SDKMgr.Ins.nodeRecord(ReportType.StartGameLogic);
  initUI();
  // Held replies meet controllers that have the player's data.
  SocketMgr.Ins.isHookMsg = false;
});
