import { bool, int32, int64, loginRequest, message, obj, string, uint32 } from "@/extension/socket/fields";

export class Role_Login_S2C extends message({
  playerId: int64,
  name: string,
  sessionkey: string,
  createDt: int64,
  /** Address of the game server. */
  gameServer: string,
}) {}

export class Login_Login_C2S extends loginRequest({
  username: string,
  osCode: int32,
  platform: string,
  clientPasswd: string,
  token: string,
  codeVersion: string,
  deviceId: string,
  serverId: uint32,
  unitServerId: uint32,
  userAgent: string,
  subPlatform: string,
  recommendId: uint32,
  recommendPlatform: string,
  ext: string,
}) {}

export class LoginR_Login_S2C extends message({ err: int64, role: obj(() => Role_Login_S2C), newRole: bool, isMerged: bool }) {}
