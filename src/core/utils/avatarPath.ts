import { ConfigMgr } from "../config/ConfigMgr";
import { ResPathUtils } from "./ResPathUtils";

/** The head of players who have chosen none. */
export const firstAvatar = (): string => ConfigMgr.getConstJson<string[]>("DefaultAvatar")![0]!;

/** The picture of a player's head: an uploaded one stands at a web address. */
export const avatarPath = (avatar = ""): string =>
  avatar.startsWith("http") ? avatar : ResPathUtils.getShuzhiPath(avatar || firstAvatar());
