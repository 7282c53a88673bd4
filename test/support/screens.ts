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

/** Every screen with a prefab, by bundle and name. */
export function screens(): Screen[] {
  const all = ClassUtils.getSubclasses(BaseView).map((cls) => ({ name: ClassUtils.getClassName(cls), bundle: new cls().bundleName }));
  // Other test files in the same process may have brought screens of their own.
  const isOfGame = ({ name, bundle }: Screen): boolean => !!bundle && bundle !== "test" && !name.startsWith("MapEditor");
  return all.filter(isOfGame).sort((a, b) => (a.bundle + a.name < b.bundle + b.name ? -1 : 1));
}

const startButton = (): GameButton | null | undefined => UIMgr.Ins.getView("LoginView")?.getElm("gp_start")?.getComponent(GameButton);

/** The login screen waits for the player to press its start button. */
export const canStart = (...stages: LoginStageType[]): boolean =>
  (stages.length ? stages : [LoginStageType.DoLoginSucc]).includes(LoginMgr.Ins.loginStageType) &&
  !!startButton()?.node.activeInHierarchy &&
  !UIMgr.Ins.isOpen("SplashScreenView");

export const pressStart = (): void => startButton()!.dispatchEvent(BtnEventType.OnTouchTap);

export const isInGame = (): boolean => UIMgr.Ins.isOpenAndShowed("MainView") && !UIMgr.Ins.isOpen("LoginView");

/** Begins again as the player of an account. */
export async function playAs(account: string): Promise<void> {
  agentPorts.addAccountRecord(account);
  AgentMgr.Ins.selectServer = undefined;
  agentPorts.restart();
  await null;
}

/** From the login screen to the main screen, past the opening scene. */
export async function enterGame(until: Wait): Promise<void> {
  await until(() => canStart());
  // What opens by itself would cover what a test taps.
  ActivityModule.Ins["offers"].consider = () => {};
  Occasions.Ins.offer = () => {};
  pressStart();
  await until(isInGame);
  await until(() => {
    UIMgr.Ins.close("GuideOpenView");
    return !UIMgr.Ins.isOpen("LoginEmptyView");
  });
  // What the first looks of a day bring has come.
  await until(() => !SocketMgr.Ins.underWay.length);
}

/** Pages of activities open in their windows. */
export async function openScreen(name: string, until: Wait): Promise<void> {
  await until(showScreen(name));
}

/** Opens a screen with something to see; gives whether it's there. */
export function showScreen(name: string): () => boolean {
  const cls = ClassUtils.getClass(name) as new () => BaseView;
  const code = ActivityConfig.Ins.codeOf(cls);
  // A page whose activity is closed here opens by its name.
  if (code && ActivityModule.Ins.isOpen(code)) {
    const shown = cls.prototype instanceof BasePanel ? name : "ActEntranceView";
    ActivityModule.Ins.openViewByCode(code);
    return () => ActivityModule.Ins.isViewHasOpen(code) && UIMgr.Ins.isOpenAndShowed(shown);
  }
  openDemo(name);
  return () => UIMgr.Ins.isOpenAndShowed(name);
}
