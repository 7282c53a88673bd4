import { NumberFormatUtils } from "@/core/utils/NumberFormatUtils";
import { ZoneUtils } from "@/core/utils/ZoneUtils";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { readJson } from "@/extension/basecore/Json";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { LanguageType } from "@/extension/language/LanguageType";
import { playerLanguage } from "@/extension/language/playerLanguage";
import { bind } from "@/extension/view/ResBase";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { EPropertyType_Property_Enum as Currency } from "@/proxy/proto/PropertyProto";
import { EntityDataLoader } from "../common/entites/EntityDataLoader";
import { RechargeMgr } from "./RechargeMgr";
import { isMoneyPack, type RechargeGoods } from "./RechargeMoudle";

export interface RechargeItemData {
  info: RechargeGoods;
  index?: number;
  /** Replaces the picture and the rewards. */
  fixedConfig?: { icon: string; rewards: readonly (readonly [type: number, code: number, num: number])[] };
}

/** Number of the largest pack's picture. */
const LARGEST = 6;

/** The price as the store names it, except in traditional Chinese. */
export function priceOf({ price, price_show, price_name }: RechargeGoods): string {
  if (!price_name) return ZoneUtils.Ins.getPriceText(price_show ?? price);
  return playerLanguage() === LanguageType.ChineseTraditional ? ZoneUtils.Ins.getPriceText(price) : price_name;
}

/** Goods for money. The first purchase of a pack doubles its diamonds. */
@RefClass
export class RechargeItem extends bind(BaseComponent<RechargeItemData>, {
  img_icon: GameSprite,
  gp_double: Node,
  blb_extnum: GameLabel,
  blb_expnum: GameLabel,
  img_canGet: GameSprite,
  blb_obtain: GameLabel,
  blb_price: GameLabel,
}) {
  override onEnable(): void {
    this.onPress(this, () => RechargeMgr.Ins.purchase(this.data.info));
  }

  override setData(data: RechargeItemData): void {
    super.setData(data);
    this.dataChanged();
  }

  dataChanged(): void {
    const { info, index = 0, fixedConfig } = this.data;
    const { diamond = 0, give = 0, buy_num = 0, rewards, price } = info;
    const { img_icon, gp_double, blb_extnum, blb_expnum, img_canGet, blb_obtain, blb_price } = this.ui;
    const isPack = isMoneyPack(info);
    const firstBonus = buy_num > 0 ? 0 : diamond;
    const bonus = isPack ? firstBonus : give;
    const packIcon = isPack ? `recharge/new_ui/dqsc_icon_dq${Math.min(index + 1, LARGEST)}` : "";
    const triples = fixedConfig?.rewards ?? readJson(rewards);
    const [type, code, num] = triples?.[0] ?? [Entity.EEntityTypeMoney, Currency.EPropertyTypeDiamond];
    gp_double.active = !fixedConfig && bonus > 0;
    blb_extnum.string = `+${bonus}`;
    blb_expnum.string = `VIP +${Math.floor(Number(price))}`;
    img_icon.source = fixedConfig?.icon ?? packIcon;
    img_canGet.source = EntityDataLoader.Ins.getDataLoaderByTypeCode(type, code)?.icon ?? "";
    blb_obtain.string = NumberFormatUtils.formatNumStyle1(fixedConfig ? num : diamond);
    blb_price.string = priceOf(info);
  }
}
