import { RefreshShopLO, ShopLO, ShopWorkLO } from "@/config/shop";
import type { Triple } from "@/config/table";
import { SHOP_NOT_ALLOW_TIPS } from "@/core/constant/ClientEnum";
import { unlockPorts } from "@/core/manager/UnlockMgr";
import { i18n } from "@/extension/language/i18n";
import { ShopType_Shop_Enum as Type, ShopWorkType_Shop_Enum as Work } from "@/proxy/proto/ShopProto";
import { isGoodsOpen } from "@/rules/unlocks";
import { CommonModule } from "../common/CommonModule";
import { HangUpModule } from "../hangup/HangUpModule";
import type { SBuyRecordVO, SShopInfoVO } from "./ShopModule";
import type { ShopGoodsCellData } from "./ShopUIItem";

/** The honour shop's captions, by the kind of limit. */
const LIMITS = ["无限购", "每天限购", "每周限购", "每月限购", "每年限购", "生涯限购", "赛季限购"];
/** Shops that hide goods until the player has passed a stage. */
const HIDING = [Work.FreeAndBuyRefresh, Work.NoneGridRefresh];

/** Why the player can't buy goods yet. */
export const lockReason = (goods: ShopLO): string =>
  isGoodsOpen(goods, (need) => unlockPorts[need]()) ? "" : i18n(SHOP_NOT_ALLOW_TIPS[goods.unlock![0]] ?? "");

/** Returns the cells of a shop's goods, sorted by place. */
export const goodsOf = ({ type, buyRecords }: SShopInfoVO): ShopGoodsCellData[] =>
  buyRecords.flatMap((record) => cellOf(type, record) ?? []).sort((a, b) => a.grid - b.grid);

/** Returns undefined for goods that don't show yet. */
function cellOf(shopType: Type, { id, grid, num: buyNum }: SBuyRecordVO): ShopGoodsCellData | undefined {
  const data = ShopLO.get(id);
  if (!data || isBeforeStage(shopType, id)) return undefined;
  const [firstReward] = data.reward.triples;
  if (firstReward && !isRewardObtainable(firstReward)) return undefined;
  const limitKind = shopType === Type.ShopTypeHonour ? data.limit?.get(0) : undefined;
  const limitTips = limitKind == null ? "" : i18n(LIMITS[limitKind] ?? "");
  return { alterOptiId: id, data, shopType, grid, buyNum, effect: !!data.isSpecial, limitTips, add10: true };
}

function isBeforeStage(shopType: Type, goodsId: number): boolean {
  if (!HIDING.includes(ShopWorkLO.get(shopType)?.workType ?? Work.Fixed)) return false;
  const stage = RefreshShopLO.get(goodsId)?.showUnlock ?? 0;
  return stage > 0 && HangUpModule.Ins.sectionId <= stage;
}

const isRewardObtainable = ([type, code]: Triple): boolean => CommonModule.Ins.checkHeroIsObtainUnlockByTypeCode(type, code);
