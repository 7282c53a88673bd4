import { VipUpgradeLO } from "@/config/player";
import { PlayerInfoProxy } from "@/proxy/proxy/PlayerInfoProxy";
import type { Ask } from "../activity/ActivityConfig";
import { PlayerModule } from "../player/PlayerModule";
import { RechargeModule } from "./RechargeMoudle";

export const vipLevel = (): number => PlayerModule.Ins.playerVip?.vipLevel ?? 0;

export const isVipGiftTaken = (level: number): boolean => !!RechargeModule.Ins.getRechargeInfo().record.gifts?.includes(level);

/** A reached level whose gift costs nothing and waits. */
export const freeVipGift = (): VipUpgradeLO | undefined =>
  VipUpgradeLO.rows.find(({ level, costs }) => level <= vipLevel() && !costs.triples.length && !isVipGiftTaken(level));

export function takeFreeVipGift(): Ask | undefined {
  const gift = freeVipGift();
  return gift && ((done) => PlayerInfoProxy.Ins.GetVipLevelGiftRequest({ vipLevel: gift.level }, [done]));
}

/** What the player has paid counts as VIP experience. Without a next level there is no `next`. */
export function vipExp(): { exp: number; next: VipUpgradeLO | undefined } {
  const next = VipUpgradeLO.rows.find(({ level }) => level > vipLevel());
  return { exp: PlayerModule.Ins.playerVip?.rechargeInfo?.totalMoney ?? 0, next };
}
