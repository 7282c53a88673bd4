import { port } from "@/extension/basecore/port";

/** The stages of the login road, in its order. */
export enum LoginStageType {
  InitGame,
  /** The client can't learn how it is configured. */
  ServerAway,
  LoadingSdkFaild,
  DoLogin,
  DoRegister,
  StartLogin,
  /** The account server didn't let the account in, or couldn't be asked. */
  StartLoginFaild,
  DoLoginSucc,
  WaitServerOpen,
  CollectLoginServer,
  CollectLoginServerFaild,
  PreLoadGameRes,
  LoadConfig,
  GetGameData,
}

/** Stages at which the road waits for the player. */
export const WAITING: readonly LoginStageType[] = [
  LoginStageType.LoadingSdkFaild,
  LoginStageType.StartLoginFaild,
  LoginStageType.WaitServerOpen,
  LoginStageType.DoLoginSucc,
  LoginStageType.CollectLoginServerFaild,
];

/** Tells the login flow how far the session is. */
export const setLoginStage = port((_stage: LoginStageType): void => {});
