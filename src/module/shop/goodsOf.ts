import { RefreshShopLO, ShopLO, ShopWorkLO } from "@/config/shop";
import { SHOP_NOT_ALLOW_TIPS } from "@/core/constant/ClientEnum";
import { unlockPorts } from "@/core/manager/UnlockMgr";
import { i18n } from "@/extension/language/i18n";
import { ShopType_Shop_Enum as Type, ShopWorkType_Shop_Enum as Work } from "@/proxy/proto/ShopProto";
import { isGoodsOpen } from "@/rules/unlocks";
import { CommonModule } from "../common/CommonModule";
import { HangUpModule } from "../hangup/HangUpModule";
import type { SBuyRecordVO, SShopInfoVO } from "./ShopModule";
import type { ShopGoodsCellData } from "./ShopUIItem";

/** By the kind of limit. */
const LIMITS = ["无限购", "每天限购", "每周限购", "每月限购", "每年限购", "生涯限购", "赛季限购"];
const HIDING = [Work.FreeAndBuyRefresh, Work.NoneGridRefresh];

/** Why the player can't buy goods yet. */
export const lockReason = (goods: ShopLO): string =>
  isGoodsOpen(goods, (need) => unlockPorts[need]()) ? "" : i18n(SHOP_NOT_ALLOW_TIPS[goods.unlock![0]] ?? "");

/** Returns the cells of a shop's goods, sorted by place. */
export const goodsOf = ({ type, buyRecords }: SShopInfoVO): ShopGoodsCellData[] =>
  buyRecords.flatMap((vo) => cellOf(type, vo)).sort((a, b) => a.grid - b.grid);

function cellOf(shopType: Type, vo: SBuyRecordVO): ShopGoodsCellData[] {
  const { id, grid, num: buyNum } = vo;
  const data = ShopLO.get(id);
  const showUnlock = HIDING.includes(ShopWorkLO.get(shopType)?.workType ?? Work.Fixed) ? (RefreshShopLO.get(id)?.showUnlock ?? 0) : 0;
  const [first] = data?.reward.triples ?? [];
  if (!data || (showUnlock && HangUpModule.Ins.sectionId <= showUnlock)) return [];
  if (first && !CommonModule.Ins.checkHeroIsObtainUnlockByTypeCode(first[0], first[1])) return [];
  const kind = shopType === Type.ShopTypeHonour ? data.limit?.get(0) : undefined;
  const limitTips = kind == null ? "" : i18n(LIMITS[kind] ?? "");
  return [{ alterOptiId: id, data, shopType, grid, buyNum, effect: !!data.isSpecial, limitTips, add10: true }];
}
