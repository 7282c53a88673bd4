import { HeroLO } from "@/config/hero";
import type { Triple } from "@/config/table";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { i18n } from "@/extension/language/i18n";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { BagProxy } from "@/proxy/proxy/BagProxy";
import { BagModule, BagModuleEventType } from "../../bag/BagModule";
import { EntityDataLoader } from "../../common/entites/EntityDataLoader";
import { HeroUtils } from "../HeroUtils";
import { CountPanel } from "./CountPanel";

export interface AutoExchange {
  heroCode: number;
  /** What is to be completed; a star's chips unless given. */
  targetItem?: Triple;
  /** What for. */
  tips?: string;
}

const green = (text: string | number): string => `<color=#3eff11>${text}</color>`;

/** Completes what a hero's growth lacks from the chips that stand in for any of their colour. */
@RefClass
export class HeroUpStarAutoExchangePanel extends CountPanel<AutoExchange> {
  static override readonly demo: AutoExchange = { heroCode: 41000008 };

  private universal = 0;
  private target: Triple | undefined;

  override addEvents(): void {
    super.addEvents();
    this.listen(BagModule.Ins, BagModuleEventType.UseBagItem, this.close);
  }

  override updateView({ heroCode, targetItem, tips = "升星" }: AutoExchange): void {
    const { costItem, targetItem: item, tipsLb, btn_use } = this.ui;
    this.universal = HeroLO.get(heroCode) ? HeroUtils.getUniversalChip(heroCode) : 0;
    this.target = targetItem ?? HeroUtils.getHeroUpStarCost(heroCode)[0];
    const { universal, target } = this;
    if (!universal || !target) return;
    const [type, code, needed] = target;
    const loader = EntityDataLoader.Ins.getDataLoaderByTypeCode(type, code);
    const held = BagModule.Ins.getItemNumByID(universal);
    const missing = Math.max(needed - (loader?.hasNum ?? 0), 0);
    const chip = EntityDataLoader.Ins.getDataLoaderByTypeCode(Entity.EEntityTypeItem, universal);
    tipsLb.string = i18n`拥有${chip?.name ?? ""}${green(held)}个，<br/>${i18n(tips)}还需要${green(missing)}个${loader?.name ?? ""}`;
    costItem.data = { type: Entity.EEntityTypeItem, code: universal, num: held };
    item.data = { type, code, num: missing };
    btn_use.string = i18n("使 用");
    this.offer(held, missing);
  }

  protected exchange(num: number): void {
    const { universal, target } = this;
    if (!universal || !target) return;
    if (num > 0 && BagModule.Ins.getItemNumByID(universal)) BagProxy.Ins.UsePropRequest({ code: universal, num, id: target[1] });
    else this.close();
  }
}
