import { AgentConfig } from "@/core/agent/AgentConfig";
import { AgentMgr, agentPorts } from "@/core/agent/AgentMgr";
import { CLIENT_TYPE } from "@/core/constant/ClientEnum";
import { UIMgr } from "@/core/manager/UIMgr";
import { ReportType } from "@/core/nodeRecord/ReportTypeEnum";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { ZoneUtils } from "@/core/utils/ZoneUtils";
import { Component } from "@/engine/Component";
import { Node } from "@/engine/Node";
import { Stage } from "@/engine/Stage";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { port } from "@/extension/basecore/port";
import { resetAll } from "@/extension/basecore/state";
import type { EventArgs } from "@/extension/eventListener/Listener";
import { ResourceManager } from "@/extension/resources/ResourceManager";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { UpdateMgr } from "@/extension/update/UpdateMgr";
import { UILayerType } from "@/extension/view/ViewEnums";
import { App } from "@/platform/app";
import { LoginMgr, LoginMgrEventType } from "./LoginMgr";
import { LoginView } from "./LoginView";
import { PopMsgView } from "../popMessage/PopMsgView";

/** The widgets and screens that prefabs of the login name. */
import.meta.glob(["/src/extension/{game,view}/**/*.ts", "/src/component/ui/Common*.ts", "/src/module/{login,popMessage}/*.ts"], { eager: true });

/** The game behind the login: takes the player's data and starts; comes with the game's code. */
export const startLogic = port((_data: object): void => {});

/** The one component of the start scene: sets the client up and drives its frames. */
@RefClass
export class Main extends Component {
  /** Opens the start scene. */
  static boot(): void {
    const scene = new Node("main[Persist]");
    Stage.Ins.run(scene);
    scene.addComponent(Main);
  }

  /** Begins again in the same page, as a new client, once the running frame is over. */
  static restart(): void {
    const kept = AgentMgr.Ins.keep();
    queueMicrotask(() => {
      resetAll(true);
      Object.assign(AgentMgr.Ins, kept);
      Main.boot();
    });
  }

  override onLoad(): void {
    SDKMgr.Ins.nodeRecord(ReportType.InitGame);
    SDKMgr.Ins.startWatchError();
    ResourceManager.sInstance.init(60, 5);
    void TimeMgr.Ins;
    this.chooseZone();
    const { width, height } = Stage.Ins.size;
    UIMgr.Ins.init(this.node, "prefabs/view/", width, height, 5);
    PopMgr.Ins.init(PopMsgView, UIMgr.Ins);
    LoginMgr.Ins.addListener(LoginMgrEventType.GetGameDataSucceed, this.startLogic, this);
    SDKMgr.Ins.nodeRecord(ReportType.LoadLoginView);
    UIMgr.Ins.open(LoginView, UILayerType.View);
    App.Ins.on("hide", () => SDKMgr.Ins.sdk.onHide());
    App.Ins.on("show", () => SDKMgr.Ins.sdk.onShow());
    App.Ins.on("back", () => this.onKeyDown("back"));
    SDKMgr.Ins.sdkInit(() => LoginMgr.Ins._onSDKInited());
  }

  override update(dt: number): void {
    UpdateMgr.Ins.onUpdate(dt);
  }

  override lateUpdate(dt: number): void {
    UpdateMgr.Ins.onLateUpdate(dt);
  }

  startLogic(_event: number, [data]: EventArgs): void {
    startLogic(data);
  }

  onKeyDown(key: string): void {
    if (key === "back" && AgentConfig.Ins.clientType !== CLIENT_TYPE.H5) SDKMgr.Ins.androidBackBtn();
  }

  private chooseZone(): void {
    const { agent } = AgentConfig.Ins;
    if (!agent?.zone) return;
    ZoneUtils.Ins.init(agent.zone);
    if (agent.zoneSelect) agent.AgentCode = AgentConfig.Ins.AGENT_CODE = ZoneUtils.Ins.getZoneInfo().testAgentCode;
  }
}

// Until the game's code brings its own way out.
agentPorts.restart.fill(() => Main.restart());
