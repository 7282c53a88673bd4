import { FishLO } from "@/config/fishing";
import { i18n } from "@/extension/language/i18n";
import type { Fish_GameDef_S2C as Fish } from "@/proxy/proto/GameDefProto";
import { FishingProxy } from "@/proxy/proxy/FishingProxy";
import { CommonModule } from "../common/CommonModule";
import { CommonTipsAnswer } from "../common/CommonTipsDialog";
import { FISH_COLOR_CONFIG } from "./FishingEnum";

/** Asks for confirmation, then sells the fish. `done` is called after the sale; with it, no pop-up shows the reward. */
export function askToSell({ uuid, code = 0 }: Fish, source: string, done?: () => void): void {
  const { name = "", color = 1, basePrice: rewards } = FishLO.get(code) ?? {};
  if (!rewards?.length) return;
  CommonModule.Ins.showCommonSellRewardView({
    tips: i18n`<outline color=#000000 width=3>是否出售<color=${FISH_COLOR_CONFIG[color]!.color}>${name}</color>可获得以下奖励</outline>`,
    rewards,
    source,
    clickCB({ type }) {
      if (type === CommonTipsAnswer.Confirm) FishingProxy.Ins.SellFishRequest({ uuid }, [done, !!done, rewards]);
    },
  });
}
