import { port } from "@/extension/basecore/port";

/** Stages of the login, in order. */
export enum LoginStageType {
  InitGame,
  /** The client's configuration can't be loaded. */
  ServerAway,
  LoadingSdkFaild,
  DoLogin,
  DoRegister,
  StartLogin,
  /** The account server refused the login, or couldn't be reached. */
  StartLoginFaild,
  DoLoginSucc,
  WaitServerOpen,
  /** Connecting to the login server. */
  CollectLoginServer,
  CollectLoginServerFaild,
  PreLoadGameRes,
  LoadConfig,
  GetGameData,
}

/** Stages at which the login waits for the player. */
export const WAITING_STAGES: readonly LoginStageType[] = [
  LoginStageType.LoadingSdkFaild,
  LoginStageType.StartLoginFaild,
  LoginStageType.WaitServerOpen,
  LoginStageType.DoLoginSucc,
  LoginStageType.CollectLoginServerFaild,
];

/** Reports the session's current stage to the login screen. */
export const setLoginStage = port((_stage: LoginStageType): void => {});
