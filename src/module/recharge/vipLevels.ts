import { VipUpgradeLO } from "@/config/player";
import { PlayerModule } from "../player/PlayerModule";
import { RechargeModule } from "./RechargeMoudle";

export const vipLevel = (): number => PlayerModule.Ins.playerVip?.vipLevel ?? 0;

export const isVipGiftClaimed = (level: number): boolean => !!RechargeModule.Ins.getRechargeInfo().record.gifts?.includes(level);

/** Its table may name a price of 0. */
export const isVipGiftFree = ({ costs }: VipUpgradeLO): boolean => !costs.triples.some(([, , num]) => num);

/** Returns a reached level whose free gift hasn't been claimed. */
export const freeVipGift = (): VipUpgradeLO | undefined =>
  VipUpgradeLO.rows.find((row) => row.level <= vipLevel() && isVipGiftFree(row) && !isVipGiftClaimed(row.level));

/** Returns the VIP experience, which is the sum of all payments, and the next level, if any. */
export function vipExp(): { exp: number; next: VipUpgradeLO | undefined } {
  const next = VipUpgradeLO.rows.find(({ level }) => level > vipLevel());
  return { exp: PlayerModule.Ins.playerVip?.rechargeInfo?.totalMoney ?? 0, next };
}
