import { VipUpgradeLO } from "@/config/player";
import { PlayerModule } from "../player/PlayerModule";

export const vipLevels = (): VipUpgradeLO[] => VipUpgradeLO.rows;

export const vipLevel = (): number => PlayerModule.Ins.playerVip?.vipLevel ?? 0;

/** What the player has paid counts as VIP experience. Without a next level there is no `next`. */
export function vipExp(): { exp: number; next: VipUpgradeLO | undefined } {
  return { exp: PlayerModule.Ins.playerVip?.rechargeInfo?.totalMoney ?? 0, next: vipLevels().find(({ level }) => level > vipLevel()) };
}
