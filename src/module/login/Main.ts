import { AgentConfig, askRestart, localVersion, pathVersion } from "@/core/agent/AgentConfig";
import { AgentMgr, agentPorts } from "@/core/agent/AgentMgr";
import { UIMgr } from "@/core/manager/UIMgr";
import { ReportType } from "@/core/nodeRecord/ReportTypeEnum";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { TooltipMgr } from "@/core/tooltip/TooltipMgr";
import { DeviceUtils } from "@/core/utils/DeviceUtils";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { ZoneUtils } from "@/core/utils/ZoneUtils";
import { Component } from "@/engine/Component";
import { Node } from "@/engine/Node";
import { Stage } from "@/engine/Stage";
import { AudioConfig } from "@/extension/audio/AudioConfig";
import { AudioMgr } from "@/extension/audio/AudioMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { port } from "@/extension/basecore/port";
import { resetAll } from "@/extension/basecore/state";
import type { EventArgs } from "@/extension/eventListener/Listener";
import { ExtAssetMgr } from "@/extension/resources/ExtAssetMgr";
import { playerLanguage } from "@/extension/language/playerLanguage";
import { ResourceManager } from "@/extension/resources/ResourceManager";
import { UpdateMgr } from "@/extension/update/UpdateMgr";
import { UIEventType, UILayerType } from "@/extension/view/ViewEnums";
import { App } from "@/platform/app";
import { host } from "@/platform/host";
import { CommonTipsDialog } from "../common/CommonTipsDialog";
import { openScreen } from "../common/openScreen";
import { PopMsgView } from "../popMessage/PopMsgView";
import { SettingModule } from "../setting/SettingModule";
import { TooltipView } from "../tooltip/TooltipView";
import { BackGroundView } from "./BackGroundView";
import { LoginMgr, LoginMgrEventType } from "./LoginMgr";
import { LoginView } from "./LoginView";
import { SplashScreenView } from "./SplashScreenView";
import { TouchEffectView } from "./TouchEffectView";

/** Registers widgets and screens used by the login's prefabs. */
import.meta.glob(["/src/extension/{game,view}/**/*.ts", "/src/component/ui/Common*.ts", "/src/module/{login,popMessage,rg,tooltip}/*.ts"], {
  eager: true,
});

const UNUSED_ASSETS = { keptSeconds: 60, checkSeconds: 5 };
/** Number of closed views that are kept for reuse. */
const CLOSED_VIEWS = 5;

/** Starts the game with the player's data. Filled in by the game's code. */
export const startLogic = port((_data: object, _root: Node): void => {});

/** The one component of the start scene: sets the client up and drives its frames. */
@RefClass
export class Main extends Component {
  /** Shown by a mini-game package until the login screen opens. */
  wxFirstSceneComponent: { onLoginViewOpenDone(): void } | undefined;

  /** Opens the start scene. */
  static boot(): void {
    const scene = new Node("main[Persist]");
    Stage.Ins.run(scene);
    scene.addComponent(Main);
  }

  /** Restarts the client in the same page, after the current frame. */
  static restart(): void {
    const { account } = AgentMgr.Ins;
    // Another tab may have logged in with another one since.
    if (account && !AgentConfig.Ins.useThirdSystem) SettingModule.Ins.addAccountRecord(account);
    const accountState = AgentMgr.Ins.stateForRestart();
    queueMicrotask(() => {
      const { blockRechargeFromThirdSdk, getOrderExt } = SDKMgr.Ins;
      resetAll({ keepsHostState: true });
      Object.assign(AgentMgr.Ins, accountState);
      Object.assign(SDKMgr.Ins, { blockRechargeFromThirdSdk, getOrderExt });
      Main.boot();
    });
  }

  override onLoad(): void {
    SDKMgr.Ins.nodeRecord(ReportType.InitGame);
    SDKMgr.Ins.startWatchError();
    ResourceManager.sInstance.init(UNUSED_ASSETS.keptSeconds, UNUSED_ASSETS.checkSeconds);
    this.chooseZone();
    this.initExtAssets();
    this.initAudio();
    ZoneUtils.Ins.setLabelShifter(playerLanguage());
    const { width, height } = Stage.Ins.size;
    UIMgr.Ins.init(this.node, "prefabs/view/", width, height, CLOSED_VIEWS);
    PopMgr.Ins.init(PopMsgView, UIMgr.Ins);
    TooltipMgr.Ins.init(TooltipView, UIMgr.Ins);
    LoginMgr.Ins.addListener(LoginMgrEventType.GetGameDataSucceed, this.startLogic, this);
    UIMgr.Ins.addListener(UIEventType.OpenAnimationDone, this.onLoginViewOpenDone, this);
    UIMgr.Ins.open(BackGroundView, UILayerType.SideCover);
    UIMgr.Ins.open(TouchEffectView, UILayerType.GM);
    SDKMgr.Ins.nodeRecord(ReportType.LoadLoginView);
    UIMgr.Ins.open(SplashScreenView, UILayerType.Post);
    openScreen(LoginView);
    App.Ins.on("hide", () => SDKMgr.Ins.sdk.onHide());
    App.Ins.on("show", () => SDKMgr.Ins.sdk.onShow());
    App.Ins.on("back", () => SDKMgr.Ins.androidBackBtn());
    SDKMgr.Ins.sdkInit(() => LoginMgr.Ins._onSDKInited());
  }

  override update(dt: number): void {
    UpdateMgr.Ins.onUpdate(dt);
  }

  override lateUpdate(dt: number): void {
    UpdateMgr.Ins.onLateUpdate(dt);
  }

  startLogic(_event: number, [data]: EventArgs): void {
    startLogic(data, this.node);
  }

  onLoginViewOpenDone(_event: number, [name]: [string]): void {
    if (name !== LoginView.name) return;
    UIMgr.Ins.removeListener(UIEventType.OpenAnimationDone, this.onLoginViewOpenDone, this);
    this.wxFirstSceneComponent?.onLoginViewOpenDone();
  }

  /** The volumes come from the voice language at every start; only the switches are the player's. */
  initAudio(): void {
    const setting = SettingModule.Ins;
    const { bgmVolume, dir } = ZoneUtils.Ins.getLanguageVoiceConfig(setting.languageVoice);
    Object.assign(setting, { bgmVolume: bgmVolume || 0.6, voiceVolume: 1, soundVolume: 0.8 });
    AudioMgr.Ins.init(ResPathUtils.getBgmPath(""), ResPathUtils.getSoundPath(""), {
      bgmEnabled: setting.bgmEnable,
      soundEnabled: setting.soundEnable,
      bgmVolume: setting.bgmVolume,
      soundVolume: setting.soundVolume,
      voiceDir: dir,
    });
    AudioMgr.Ins.bgmVolumeWhenPlayVoice = 0.2;
    AudioMgr.Ins.setDefaultBgm(AudioConfig.Bgm);
  }

  /** Sets where the assets outside the bundles are: their folder, null for the usual one, and the list of their versions. */
  private initExtAssets(): void {
    const numR = pathVersion(host.now.remoAgent?.data?.numR);
    if (DeviceUtils.Ins.IsNative) ExtAssetMgr.Ins.init(null, "", `version_${localVersion()}.json`);
    else if (DeviceUtils.Ins.IsXyx) ExtAssetMgr.Ins.init(null, "remote/ext-res", `version.${numR}.json`);
    else if (numR) ExtAssetMgr.Ins.init(null, null, `version.${numR}.json`);
    else ExtAssetMgr.Ins.init();
  }

  private chooseZone(): void {
    const { agent } = AgentConfig.Ins;
    if (!agent?.zone) return;
    ZoneUtils.Ins.init(agent.zone);
    if (agent.zoneSelect) {
      const { testAgentCode } = ZoneUtils.Ins.getZoneInfo();
      AgentConfig.Ins.AGENT_CODE = testAgentCode;
      agent.AgentCode = testAgentCode;
    }
    SettingModule.Ins.loadCacheData();
  }
}

// Default until the game's code replaces it.
agentPorts.restart.fill(() => Main.restart());
askRestart.fill((commonTips) => {
  openScreen(CommonTipsDialog, {
    commonTips, noCancelBtn: true, clickBtnClose: true, clickCB: () => SDKMgr.Ins.sdk.restart(),
  });
});
