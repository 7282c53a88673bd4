import { ConfigMgr } from "../config/ConfigMgr";
import { ResPathUtils } from "./ResPathUtils";

/** The picture of a player's head: an uploaded one stands at a web address, and who has none gets the first of the game's. */
export function avatarPath(avatar?: string): string {
  if (avatar?.startsWith("http")) return avatar;
  return ResPathUtils.getShuzhiPath(avatar || (JSON.parse(ConfigMgr.getConstValue<string>("DefaultAvatar")) as string[])[0]!);
}
