import "@/component/effects/LightMoveEffect";
import { AgentConfig } from "@/core/agent/AgentConfig";
import { AgentEventType } from "@/core/agent/AgentEventType";
import { AgentMgr } from "@/core/agent/AgentMgr";
import { whenMapEditorLoaded } from "@/core/agent/gameCode";
import { LoginStageType, WAITING_STAGES } from "@/core/agent/LoginStageType";
import { LoadingProcessTips, PerformType } from "@/core/constant/ClientEnum";
import { JumpMgr } from "@/core/manager/JumpMgr";
import { UIMgr } from "@/core/manager/UIMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { SDKMgr, SDKMgrEvents } from "@/core/utils/SDKMgr";
import { roleRecord } from "@/core/utils/sdks/roleRecord";
import { ZoneType } from "@/core/utils/ZoneConfig";
import { ZoneUtils } from "@/core/utils/ZoneUtils";
import { SubView } from "@/core/view/SubView";
import type { Component } from "@/engine/Component";
import { Node } from "@/engine/Node";
import { Stage } from "@/engine/Stage";
import { stopTweens, tween } from "@/engine/Tween";
import { ClassUtils, RefClass } from "@/extension/basecore/ClassUtils";
import type { EventArgs } from "@/extension/eventListener/Listener";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { SocketStatusType } from "@/extension/socket/SocketStatusType";
import { bind } from "@/extension/view/ResBase";
import { page } from "@/platform/page";
import { openScreen } from "../common/openScreen";
import { languageChoices, LanguageSettingPanel } from "../setting/LanguageSettingPanel";
import { LoginCacheVo } from "./LoginCacheVo";
import { isGuest, LoginMgr, LoginMgrEventType } from "./LoginMgr";
import { LoginServersPanel } from "./LoginServersPanel";
import { serverText } from "./serverText";
import { UserCenterView } from "./UserCenterView";
import { ZoneSettingPanel } from "./ZoneSettingPanel";

const elements = {
  lb_account: GameLabel,
  node_serve: GameButton,
  lb_server: GameLabel,
  gp_start: GameButton,
  lb_desc: GameLabel,
  user_btn: GameButton,
  fix_btn: GameButton,
  notice_btn: GameButton,
  guide_btn: GameButton,
  guideSelect: Node,
  fb_share_btn: GameButton,
  naver_share_btn: GameButton,
  twitter_share_btn: GameButton,
  vk_share_btn: GameButton,
  btn_test_zone: GameButton,
  editor_map_btn: GameButton,
  btn_switch_language: GameButton,
};

/** Starts the map editor, as `Main` starts the game. */
const MAP_EDITOR = "MapEditorEntry";

/** The start screen: the chosen server, the start button and the side buttons. */
@RefClass
export class LoginOptView extends bind(SubView, elements) {
  private readonly cache = LoginCacheVo.read();

  override addEvents(): void {
    const { ui } = this;
    const agent = AgentMgr.Ins;
    this.listen(agent, AgentEventType.GetLastLoginAccountInfoSuccess, this.showStage);
    this.listen(agent, AgentEventType.SelectServerChanged, this.showServer);
    this.listen(LoginMgr.Ins, LoginMgrEventType.StageChanged, this.showStage);
    this.listen(SDKMgr.Ins, SDKMgrEvents.SdkLoginFaild, this.showStage);
    const { pages = {}, zoneSelect } = AgentConfig.Ins.agent ?? {};
    const isInternal = AgentConfig.Ins.isInternalEnvironment();
    this.button(ui.gp_start, this.onStart);
    this.button(ui.node_serve, () => openScreen(LoginServersPanel));
    this.button(ui.user_btn, this.onAccount);
    this.button(ui.fix_btn, this.onService);
    this.button(ui.notice_btn, () => LoginMgr.Ins.showNews());
    this.button(ui.btn_switch_language, () => openScreen(LanguageSettingPanel), languageChoices().length > 1);
    this.button(ui.guide_btn, this.onGuide, isInternal);
    this.button(ui.btn_test_zone, () => openScreen(ZoneSettingPanel), isInternal && !!zoneSelect);
    this.button(ui.editor_map_btn, () => whenMapEditorLoaded(openMapEditor), isInternal);
    this.link(ui.fb_share_btn, pages.facebook);
    this.link(ui.naver_share_btn, pages.lounge);
    this.link(ui.twitter_share_btn, pages.twitter);
    this.link(ui.vk_share_btn, ZoneUtils.Ins.area === ZoneType.EN ? pages.vk : undefined);
    ui.guideSelect.active = this.cache.skipGuide !== 2;
    this.showServer(0, [agent.selectServer]);
    this.showStage();
    const text = ui.lb_desc.node;
    tween(text).to(0.8, { scaleX: 1.06, scaleY: 1.06 }).to(0.8, { scaleX: 1, scaleY: 1 }).repeat().start();
    this.undo(() => stopTweens(text));
  }

  private button(button: GameButton, onTap: () => void, isShown = true): void {
    button.node.active = isShown;
    this.onPress(button, onTap);
  }

  /** Binds a button to a web page. Without an address the button is hidden. */
  private link(button: GameButton, address: string | undefined): void {
    this.button(button, () => page.now.open(address!), !!address);
  }

  private showServer(_event: number, [server]: EventArgs): void {
    this.ui.lb_server.string = server ? serverText(server, " ") : i18n("正在拉取");
  }

  private showStage(): void {
    const stage = LoginMgr.Ins.loginStageType;
    const stageText = i18n(LoadingProcessTips[stage]?.tips ?? "---");
    const fault = stage === LoginStageType.LoadingSdkFaild && SDKMgr.Ins.loginFault;
    this.ui.lb_desc.string = fault ? `${stageText}\n${fault}` : stageText;
    this.ui.lb_account.string = accountText();
  }

  private onStart(): void {
    const agent = AgentMgr.Ins;
    const stage = LoginMgr.Ins.loginStageType;
    if (!WAITING_STAGES.includes(stage)) return LoginMgr.Ins.requestEntry();
    if (stage === LoginStageType.LoadingSdkFaild) return LoginMgr.Ins.doLogin();
    if (stage === LoginStageType.WaitServerOpen) return agent.getServerList();
    if (agent.loginStatus < SocketStatusType.PHP_LOGIN_SUCCESS) {
      const account = agent.account || agent.tryLoginAccount;
      if (account) agent.login(account);
      else if (AgentConfig.Ins.useThirdSystem) SDKMgr.Ins.sdk.restart();
      else LoginMgr.Ins.doLogin();
      return;
    }
    AgentConfig.Ins.checkJsVer(() => {
      // It was tapped twice.
      if (LoginMgr.Ins.loginStageType !== stage) return;
      LoginMgr.Ins.withAgreement(() => {
        LoginMgr.Ins.dispatchEvent(LoginMgrEventType.ClickedTheLoginView);
        LoginMgr.Ins.doConnectServer();
      });
    });
  }

  private onAccount(): void {
    if (AgentConfig.Ins.useThirdSystem) SDKMgr.Ins.sdk.switchAccount();
    else JumpMgr.Ins.jumpTo(UserCenterView);
  }

  private onService(): void {
    if (!AgentConfig.Ins.useThirdSystem) return PopMgr.Ins.show(i18n("敬请期待"));
    if (!SDKMgr.Ins.getPerformConfig(PerformType.KefuInfoSwitch2, 0)) return;
    const { sid, role_id } = roleRecord();
    SDKMgr.Ins.sdk.cmd({ type: "kefu", sid, role_id });
  }

  private onGuide(): void {
    const { guideSelect } = this.ui;
    guideSelect.active = !guideSelect.active;
    this.cache.skipGuide = guideSelect.active ? 1 : 2;
    this.cache.save();
  }
}

/** Returns the account's name. One that the device has made up is shown as a guest. */
function accountText(): string {
  const { account } = AgentMgr.Ins;
  if (!account || AgentConfig.Ins.useThirdSystem) return "";
  return i18n`账号：${isGuest(account) ? i18n("游客") : account}`;
}

function openMapEditor(): void {
  UIMgr.Ins.dispose();
  const scene = new Node("mapEditor");
  Stage.Ins.run(scene);
  scene.addComponent(ClassUtils.getClass<Component>(MAP_EDITOR)!);
}
