import { PerformType } from "@/core/constant/ClientEnum";
import { firstAvatar } from "@/core/utils/avatarPath";
import { CmdType, SDKMgr } from "@/core/utils/SDKMgr";
import { PlayerInfoProxy } from "@/proxy/proxy/PlayerInfoProxy";
import { PlayerModule } from "./PlayerModule";

const originOf = (address: string): string => /^https?:\/\/[^/]+/.exec(address)?.[0] ?? "none";

/** Uses the platform's picture as the avatar. It replaces only the default one and its own older version, not the player's choice. */
export function askPlatformPicture(): void {
  if (!SDKMgr.Ins.getPerformConfig<unknown>(PerformType.ForUseWxAvatar, 0)) return;
  SDKMgr.Ins.sdk.cmd({ type: CmdType.GetUserInfo }, ({ avatarUrl: avatar = "" } = {}) => {
    const currentAvatar = PlayerModule.Ins.playerInfo?.avatar || firstAvatar();
    const canReplace = currentAvatar === firstAvatar() || originOf(currentAvatar) === originOf(avatar);
    if (avatar && avatar !== currentAvatar && canReplace) PlayerInfoProxy.Ins.ChangeAvatarRequest({ avatar });
  });
}
