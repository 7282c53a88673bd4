import { FishLO } from "@/config/fishing";
import type { Triple } from "@/config/table";
import { i18n } from "@/extension/language/i18n";
import type { Fill } from "@/extension/socket/fields";
import type { SellFish_Fishing_C2S as SellFish } from "@/proxy/proto/FishingProto";
import type { Fish_GameDef_S2C as Fish } from "@/proxy/proto/GameDefProto";
import { FishingProxy } from "@/proxy/proxy/FishingProxy";
import { CommonModule } from "../common/CommonModule";
import { CommonTipsAnswer } from "../common/CommonTipsDialog";
import { FISH_COLOR_CONFIG } from "./FishingEnum";

interface SaleOptions {
  price: readonly Triple[];
  /** Whether the reward shows no pop-up. */
  isQuiet?: boolean;
  done?: () => void;
}

export function sellFish(fish: Fill<SellFish>, { price, isQuiet = false, done }: SaleOptions): void {
  FishingProxy.Ins.SellFishRequest(fish, [done, isQuiet, price]);
}

/** Asks for confirmation, then sells the fish. `done` is called after the sale; with it, no pop-up shows the reward. */
export function askToSell({ uuid, code = 0 }: Fish, source: string, done?: () => void): void {
  const { name = "", color = 1, basePrice: rewards } = FishLO.get(code) ?? {};
  if (!rewards?.length) return;
  CommonModule.Ins.showCommonSellRewardView({
    tips: i18n`<outline color=#000000 width=3>是否出售<color=${FISH_COLOR_CONFIG[color]!.color}>${name}</color>可获得以下奖励</outline>`,
    rewards,
    source,
    clickCB({ type }) {
      if (type === CommonTipsAnswer.Confirm) sellFish({ uuid }, { price: rewards, isQuiet: !!done, done });
    },
  });
}
