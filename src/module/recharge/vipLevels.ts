import { VipUpgradeLO } from "@/config/player";
import { PlayerModule } from "../player/PlayerModule";
import { RechargeModule } from "./RechargeMoudle";

export const vipLevel = (): number => PlayerModule.Ins.playerVip?.vipLevel ?? 0;

export const isVipGiftTaken = (level: number): boolean => !!RechargeModule.Ins.getRechargeInfo().record.gifts?.includes(level);

/** Its table may name a price of 0. */
export const isVipGiftFree = ({ costs }: VipUpgradeLO): boolean => !costs.triples.some(([, , num]) => num);

/** A reached level whose gift costs nothing and waits. */
export const freeVipGift = (): VipUpgradeLO | undefined =>
  VipUpgradeLO.rows.find((one) => one.level <= vipLevel() && isVipGiftFree(one) && !isVipGiftTaken(one.level));

/** What the player has paid counts as VIP experience. Without a next level there is no `next`. */
export function vipExp(): { exp: number; next: VipUpgradeLO | undefined } {
  const next = VipUpgradeLO.rows.find(({ level }) => level > vipLevel());
  return { exp: PlayerModule.Ins.playerVip?.rechargeInfo?.totalMoney ?? 0, next };
}
