import { ConfigMgr } from "../config/ConfigMgr";
import { ResPathUtils } from "./ResPathUtils";

/** Returns the avatar of players who haven't chosen one. */
export const firstAvatar = (): string => ConfigMgr.getConstJson<string[]>("DefaultAvatar")![0]!;

/** Returns the path of a player's avatar. Uploaded ones have a web address. */
export const avatarPath = (avatar?: string | null): string =>
  avatar?.startsWith("http") ? avatar : ResPathUtils.getShuzhiPath(avatar || firstAvatar());
