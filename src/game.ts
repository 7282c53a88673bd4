// The game behind the login screen: its messages, tables and controllers, and the main screen.
import { ConfigParser } from "./config/parser/ConfigParser";
import { AgentMgr, agentPorts } from "./core/agent/AgentMgr";
import { GameMgr, gamePorts } from "./core/manager/GameMgr";
import { ModuleMgr } from "./core/manager/ModuleMgr";
import { UIMgr } from "./core/manager/UIMgr";
import { PopMgr } from "./core/popMessage/PopMgr";
import { ReportType } from "./core/nodeRecord/ReportTypeEnum";
import { ResPathUtils } from "./core/utils/ResPathUtils";
import { SDKMgr } from "./core/utils/SDKMgr";
import { fetchTexture, Texture } from "./engine/assets";
import { Node } from "./engine/Node";
import { Prefab } from "./engine/Prefab";
import { SpineAsset } from "./extension/resources/parsers/assets";
import { ResourceManager } from "./extension/resources/ResourceManager";
import { SocketMgr } from "./extension/socket/SocketMgr";
import { UILayerType } from "./extension/view/ViewEnums";
import { BattleMgr } from "./module/battle/BattleMgr";
import { BattleEffectPool } from "./module/battle/effect/BattleEffectPool";
import { SkillBTDataLoader } from "./module/battle/SkillBTDataLoader";
import { AnnouncementPanelType, CommonModule } from "./module/common/CommonModule";
import { GMModule } from "./module/gm/GMModule";
import { GuideModule } from "./module/guide/GuideModule";
import { loginPorts } from "./module/login/loginPorts";
import { Main, startLogic } from "./module/login/Main";
import { LayerFullScreenComponent } from "./module/main/LayerFullScreenComponent";
import { MainView } from "./module/main/MainView";
import { PlayerModule } from "./module/player/PlayerModule";
import { RechargeMgr } from "./module/recharge/RechargeMgr";
import { PowerSavePanel } from "./module/setting/PowerSavePanel";
import { LoginGameProxy } from "./proxy/proxy/LoginGameProxy";
import { LoginProxy } from "./proxy/proxy/LoginProxy";
import type { GetLoginGameCommonInfoR_LoginGame_S2C } from "./proxy/proto/LoginGameProto";
import { ProxyLauncher } from "./proxy/ProxyLauncher";
import { ProxyErrorParser } from "./core/manager/ProxyErrorParser";

/** Loads what is found by name or registers itself: the main screen, all widgets, and each feature's code except its screens. */
import.meta.glob(
  [
    "./engine/components/*.ts",
    "./component/**/*.ts",
    "./core/{render,view}/**/*.ts",
    "./extension/{components,game,view}/**/*.ts",
    "./module/{activity,battle,common,guide,hangup,main,net,story}/**/*.ts",
    "./module/**/{[a-z]*,*Module,*Entit*}.ts",
  ],
  { eager: true },
);

const STORY_DELAY_SECONDS = 0.4;

agentPorts.proxies.fill(() => ({ Login: LoginProxy.Ins, LoginGame: LoginGameProxy.Ins }));
loginPorts.configParser.fill(() => new ConfigParser());
gamePorts.startAgain.fill(() => Main.restart());
loginPorts.announcement.fill((type, auto) => CommonModule.Ins.getAnnouncementAndOpen(AnnouncementPanelType[type], auto));
loginPorts.community.fill(() => CommonModule.Ins.goToCommunityWeb());
loginPorts.openScene.fill((scene, ready, done) => {
  const guide = GuideModule.Ins;
  // Players with a higher level have seen the story on another device.
  const isKnown = guide.hasPlayOpenScene(scene) || (PlayerModule.Ins.playerInfo?.level ?? 1) > 1;
  const models = isKnown ? [] : guide.getOpenSceneResPath(scene);
  const play = (): void => {
    ready();
    if (models.length) guide.playOpenScene(scene, STORY_DELAY_SECONDS, done);
    else done();
  };
  // The story begins before the main screen can be seen.
  if (models.length) preloadStory(models, play);
  else play();
});
loginPorts.requestCommonInfo.fill((done) => LoginGameProxy.Ins.GetLoginGameCommonInfoRequest({}, [done, "GetLoginGameCommonInfo"]));

/** Loads the first page of a story. Each page loads the next one. */
function preloadStory([first]: readonly string[], done?: () => void): void {
  UIMgr.Ins.preload("GuideOpenView");
  ResourceManager.sInstance.preload(first ? [first] : [], SpineAsset, done);
}

/** Runs once before the first login request and registers all messages. */
export function start(): void {
  new ProxyLauncher().init();
  SocketMgr.Ins.setErrorParser(new ProxyErrorParser((notice) => PopMgr.Ins.show(notice)));
  // Created now, since it listens to the first login to the game server.
  void GameMgr.Ins;
}

function initModule(data: GetLoginGameCommonInfoR_LoginGame_S2C): void {
  ModuleMgr.Ins.init();
  ModuleMgr.Ins.enterGame(data);
  CommonModule.Ins.initDebug(BattleMgr.Ins, GMModule.Ins, GuideModule.Ins, BattleEffectPool.Ins);
}

function initUI(root: Node): void {
  GameMgr.Ins.gameStrat();
  // Behind all screens, neither drawn nor touched.
  const battles = Object.assign(new Node("battles"), { culled: true, clips: true });
  root.addChild(battles, 0);
  BattleMgr.Ins.init(battles);
  CommonModule.Ins.startGame();
  if (GMModule.Ins.checkOpen()) UIMgr.Ins.open("GMButton", UILayerType.GM);
  RechargeMgr.Ins.getGoodList();
  SkillBTDataLoader.Ins.loadConfig(ResPathUtils.getSkillPath("data"));
  for (const view of [MainView, PowerSavePanel, "GMButton", "ScreenRecordView", "NetRecontentView"]) UIMgr.Ins.addCloseExclude(view);
  CommonModule.Ins.getAnnouncementAndOpen(AnnouncementPanelType.Game, true);
  UIMgr.Ins.open(PowerSavePanel, UILayerType.SideCover);
  // Loaded in advance: after the connection is lost, its dialog and the dog on it can't be loaded any more.
  const { sInstance: resources } = ResourceManager;
  resources.load("main/prefabs/netRecontentView", Prefab, (_error, prefab) => prefab && resources.cacheAsset(prefab));
  resources.load("model/1001/1001.png", Texture, (_error, picture) => {
    if (!picture) return;
    resources.cacheAsset(picture);
    void fetchTexture.value?.(picture);
  });
}

startLogic.fill((data, root) => {
  // Created now, since it listens to the first battles.
  void BattleMgr.Ins;
  UIMgr.Ins.getLayer(UILayerType.FullScreen).addComponent(LayerFullScreenComponent);
  initModule(data);
  if (AgentMgr.Ins.newRole) {
    AgentMgr.Ins.newRole = false;
    SDKMgr.Ins.nodeRecord(ReportType.CreateRole);
    preloadStory(GuideModule.Ins.getOpenSceneResPath(1));
  }
  SDKMgr.Ins.nodeRecord(ReportType.StartGameLogic);
  initUI(root);
  // Handles the held replies now that the controllers have the player's data.
  SocketMgr.Ins.isHookMsg = false;
});
