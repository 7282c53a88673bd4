import { HeroLO } from "@/config/hero";
import type { Triple } from "@/config/table";
import { ConfigMgr } from "@/core/config/ConfigMgr";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { i18n } from "@/extension/language/i18n";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { ReplacementProxy } from "@/proxy/proxy/ReplacementProxy";
import { multiply } from "@/rules/costs";
import { BagModule } from "../../bag/BagModule";
import { ItemDataLoader } from "../../bag/ItemEntity";
import { askFirst } from "../../common/CommonTipsDialog";
import { EntityDataLoader } from "../../common/entites/EntityDataLoader";
import { openScreen } from "../../common/openScreen";
import { CountPanel } from "./CountPanel";

/** Chips of a hero that is chosen later. */
class ChipsOfAnyHero extends ItemDataLoader {
  override get icon(): string {
    return ResPathUtils.getCommonTexturePath("common/bz_img_wenhao");
  }
}

/** Exchanges the chips of a hero with all stars for red ones. */
@RefClass
export class HeroChipExchangePanel extends CountPanel<{ heroCode: number }> {
  static override readonly demo = { heroCode: 41000840 };

  private chip = 0;

  override updateView({ heroCode }: { heroCode: number }): void {
    this.chip = chipOf(heroCode);
    const { chip, ui: { resources } } = this;
    if (!chip) return;
    resources.node.active = true;
    resources.data = { data: priceOf(1).map(([type, code]) => [type, code]) };
    const held = BagModule.Ins.getItemNumByID(chip);
    const name = EntityDataLoader.Ins.getDataLoaderByTypeCode(Entity.EEntityTypeItem, chip)?.name ?? "";
    const num = `<color=#3eff11>${held}</color>`;
    this.ui.tipsLb.string = i18n`拥有${name}${num}个，可兑换红色碎片${num}个`;
    this.ui.btn_use.string = i18n("转 换");
    this.setRange(held, held);
  }

  protected override drawCount(num: number): void {
    const { costItem, targetItem, btn_use } = this.ui;
    costItem.data = { type: Entity.EEntityTypeItem, code: this.chip, num };
    const redChip = ConfigMgr.getConstJson<number>("HeroRedChip") ?? 0;
    targetItem.loader = new ChipsOfAnyHero({ type: Entity.EEntityTypeItem, code: redChip, num });
    btn_use.setCost(priceOf(num), BTN_COLOR.YELLOW);
  }

  protected exchange(num: number): void {
    const { chip } = this;
    if (!num || BagModule.Ins.getItemNumByID(chip) < num) return;
    if (!EntityDataLoader.Ins.checkEnough(priceOf(num), true)) return;
    askFirst(i18n`确定将${num}个碎片转换为红色碎片吗？`, () => {
      const request = ReplacementProxy.Ins.HeroRecycleRequest({ code: chip, num });
      this.whenDone(request, BagModule.Ins.spentSinceNow(chip), () => this.close());
    });
  }
}

/** Opens the exchange if the player has any of the hero's chips. */
export function exchangeChips(heroCode = 0): void {
  if (BagModule.Ins.getItemNumByID(chipOf(heroCode)) > 0) openScreen(HeroChipExchangePanel, { heroCode });
  else PopMgr.Ins.show(i18n("当前无碎片可进行转换"));
}

const chipOf = (heroCode: number): number => HeroLO.get(heroCode)?.chipRewards[0]?.[1] ?? 0;
const priceOf = (num: number): Triple[] => multiply(ConfigMgr.getConstJson<Triple[]>("HeroChipExchangeCost") ?? [], num);
