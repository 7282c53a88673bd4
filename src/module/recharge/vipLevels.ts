import { VipUpgradeLO } from "@/config/player";
import { PlayerModule } from "../player/PlayerModule";

export const vipLevel = (): number => PlayerModule.Ins.playerVip?.vipLevel ?? 0;

/** What the player has paid counts as VIP experience. Without a next level there is no `next`. */
export function vipExp(): { exp: number; next: VipUpgradeLO | undefined } {
  const next = VipUpgradeLO.rows.find(({ level }) => level > vipLevel());
  return { exp: PlayerModule.Ins.playerVip?.rechargeInfo?.totalMoney ?? 0, next };
}
