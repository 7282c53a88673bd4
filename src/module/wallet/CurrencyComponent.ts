import { NumberFormatUtils } from "@/core/utils/NumberFormatUtils";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import type { GameLabel } from "@/extension/game/GameLabel";
import type { GameSprite } from "@/extension/game/GameSprite";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { CurrencyDataLoader } from "./CurrencyEntity";
import { WalletModule } from "./WalletModule";

/** What the player holds of a currency. */
@RefClass
export class CurrencyComponent extends BaseComponent {
  code = 0;
  icon: GameSprite | null = null;
  amount: GameLabel | null = null;

  override onEnable(): void {
    const loader = new CurrencyDataLoader({ type: Entity.EEntityTypeMoney, code: this.code, num: 0 });
    const show = (): void => void (this.amount!.string = NumberFormatUtils.formatNumStyle1(loader.hasNum));
    this.icon!.source = loader.icon;
    for (const code of [this.code, loader.config.re_code]) if (code) this.listen(WalletModule.Ins, code, show);
    show();
  }
}
