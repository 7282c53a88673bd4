import { AgentMgr, agentPorts } from "@/core/agent/AgentMgr";
import { UIMgr } from "@/core/manager/UIMgr";
import { BasePanel } from "@/core/view/BasePanel";
import { BaseView } from "@/core/view/BaseView";
import { ClassUtils } from "@/extension/basecore/ClassUtils";
import { BtnEventType } from "@/extension/components/BtnEventType";
import { GameButton } from "@/extension/game/GameButton";
import { SocketMgr } from "@/extension/socket/SocketMgr";
import { LoginStageType } from "@/core/agent/LoginStageType";
import { ActivityConfig } from "@/module/activity/ActivityConfig";
import { ActivityModule } from "@/module/activity/ActivityModule";
import { Occasions } from "@/module/common/Occasions";
import { openDemo } from "@/module/gm/openDemo";
import { LoginMgr } from "@/module/login/LoginMgr";

type Wait = (holds: () => unknown) => Promise<unknown>;

export interface Screen {
  name: string;
  bundle: string;
}

/** Returns every screen with a prefab, sorted by bundle and name. */
export function screens(): Screen[] {
  const all = ClassUtils.getSubclasses(BaseView).map((cls) => ({ name: ClassUtils.getClassName(cls), bundle: new cls().bundleName }));
  // Other test files in the same process may have registered their own screens.
  const isOfGame = ({ name, bundle }: Screen): boolean => !!bundle && bundle !== "test" && !name.startsWith("MapEditor");
  return all.filter(isOfGame).sort((a, b) => (a.bundle + a.name < b.bundle + b.name ? -1 : 1));
}

const startButton = (): GameButton | null | undefined => UIMgr.Ins.getView("LoginView")?.getElm("gp_start")?.getComponent(GameButton);

/** Whether the start button can be pressed. */
export const canStart = (...stages: LoginStageType[]): boolean =>
  (stages.length ? stages : [LoginStageType.DoLoginSucc]).includes(LoginMgr.Ins.loginStageType) &&
  !!startButton()?.node.activeInHierarchy &&
  !UIMgr.Ins.isOpen("SplashScreenView");

export const pressStart = (): void => startButton()!.dispatchEvent(BtnEventType.OnTouchTap);

export const isInGame = (): boolean => UIMgr.Ins.isOpenAndShowed("MainView") && !UIMgr.Ins.isOpen("LoginView");

/** Restarts the client with an account. */
export async function playAs(account: string): Promise<void> {
  Object.assign(AgentMgr.Ins, { account, selectServer: undefined });
  agentPorts.restart();
  await null;
}

/** Logs in and waits for the main screen, skipping the opening scene. */
export async function enterGame(until: Wait): Promise<void> {
  await until(() => canStart());
  // Screens that open by themselves would cover what a test taps.
  ActivityModule.Ins["offers"].consider = () => {};
  Occasions.Ins.offer = () => {};
  pressStart();
  await until(isInGame);
  await until(() => {
    UIMgr.Ins.close("GuideOpenView");
    return !UIMgr.Ins.isOpen("LoginEmptyView");
  });
  // Waits for the replies to the first requests.
  await until(() => !SocketMgr.Ins.pendingRequests.length);
}

/** Opens a screen and waits until it's visible. */
export async function openScreen(name: string, until: Wait): Promise<void> {
  await until(showScreen(name));
}

/** Opens a screen with demo data. Returns a function that tells whether it's visible. */
export function showScreen(name: string): () => boolean {
  const cls = ClassUtils.getClass(name) as new () => BaseView;
  const code = ActivityConfig.Ins.codeOf(cls);
  // Pages of closed activities are opened by name instead.
  if (code && ActivityModule.Ins.isOpen(code)) {
    const shown = cls.prototype instanceof BasePanel ? name : "ActEntranceView";
    ActivityModule.Ins.openViewByCode(code);
    return () => ActivityModule.Ins.isViewHasOpen(code) && UIMgr.Ins.isOpenAndShowed(shown);
  }
  openDemo(name);
  return () => UIMgr.Ins.isOpenAndShowed(name);
}
