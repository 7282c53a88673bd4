// The game behind the login screen: its messages, tables, controllers and screens.
import { ConfigParser } from "./config/parser/ConfigParser";
import { AgentMgr, agentPorts } from "./core/agent/AgentMgr";
import { GameMgr } from "./core/manager/GameMgr";
import { ModuleMgr } from "./core/manager/ModuleMgr";
import { UIMgr } from "./core/manager/UIMgr";
import { PopMgr } from "./core/popMessage/PopMgr";
import { ReportType } from "./core/nodeRecord/ReportTypeEnum";
import { SDKMgr } from "./core/utils/SDKMgr";
import { SocketMgr } from "./extension/socket/SocketMgr";
import { UILayerType } from "./extension/view/ViewEnums";
import { BagModule } from "./module/bag/BagModule";
import { startLogic } from "./module/login/Main";
import { HangUpView } from "./module/hangup/HangUpView";
import { loginPorts } from "./module/login/LoginMgr";
import { MainView } from "./module/main/MainView";
import { PlayerModule } from "./module/player/PlayerModule";
import { GuideModule } from "./module/guide/GuideModule";
import { WalletModule } from "./module/wallet/WalletModule";
import { SettingModule } from "./module/setting/SettingModule";
import { LoginGameProxy } from "./proxy/proxy/LoginGameProxy";
import { LoginProxy } from "./proxy/proxy/LoginProxy";
import type { GetLoginGameCommonInfoR_LoginGame_S2C } from "./proxy/proto/LoginGameProto";
import { ProxyLauncher } from "./proxy/ProxyLauncher";
import { ProxyErrorParser } from "./proxy/ProxyErrorParser";

/** Every class that is found by name: screens, saved records, jump targets. */
import.meta.glob(["./module/**/*.ts", "./component/**/*.ts"], { eager: true });

agentPorts.proxies.fill(() => ({ Login: LoginProxy.Ins, LoginGame: LoginGameProxy.Ins }));
loginPorts.configParser.fill(() => new ConfigParser());
loginPorts.askCommonInfo.fill((done) => LoginGameProxy.Ins.GetLoginGameCommonInfoRequest({}, [done, "GetLoginGameCommonInfo"]));

/** Runs once before the first login request: every message is known from then on. */
export function start(): void {
  new ProxyLauncher().init();
  SocketMgr.Ins.setErrorParser(new ProxyErrorParser((notice) => PopMgr.Ins.show(notice)));
  // It listens to the first game-server login already.
  void GameMgr.Ins;
}

/** Hands the player's data to the controllers that hold them. A reconnect does the same. */
export function feedModules(data: GetLoginGameCommonInfoR_LoginGame_S2C): void {
  const { info, playerVip, playerMoney } = data.playerInfo!;
  PlayerModule.Ins.onRequestPlayerInfo(info!);
  if (playerVip) PlayerModule.Ins.updateVipInfo(playerVip);
  WalletModule.Ins.updateForm(playerMoney!, false);
  BagModule.Ins.updateItemInfo(data.itemList);
  GuideModule.Ins.updateGuideInfo(data.guideInfo);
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
