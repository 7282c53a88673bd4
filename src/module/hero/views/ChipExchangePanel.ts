import type { Triple } from "@/config/table";
import { i18n } from "@/extension/language/i18n";
import type { UseProp_Bag_C2S } from "@/proxy/proto/BagProto";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { isReplyAbout } from "@/proxy/proxy";
import { BagProxy } from "@/proxy/proxy/BagProxy";
import { BagModule, BagModuleEventType } from "../../bag/BagModule";
import { EntityDataLoader } from "../../common/entites/EntityDataLoader";
import { CountPanel } from "./CountPanel";

export interface ChipExchange {
  /** Item id of the universal chip. */
  universal: number;
  /** The missing item, with the number that is needed. */
  target: Triple | undefined;
  /** Name of the upgrade. */
  tips: string;
}

/** Exchanges universal chips for what an upgrade lacks. */
export abstract class ChipExchangePanel<Data> extends CountPanel<Data> {
  private universal = 0;
  private target: Triple | undefined;

  protected abstract getExchange(data: Data): ChipExchange;

  override addEvents(): void {
    super.addEvents();
    this.listen(BagModule.Ins, BagModuleEventType.UseBagItem, () => {
      if (isReplyAbout<UseProp_Bag_C2S>({ code: this.universal, id: this.target?.[1] })) this.close();
    });
  }

  override updateView(data: Data): void {
    const { costItem, targetItem: item, tipsLb, btn_use } = this.ui;
    const { universal, target, tips } = this.getExchange(data);
    Object.assign(this, { universal, target });
    if (!universal || !target) return;
    const [type, code, needed] = target;
    const loader = EntityDataLoader.Ins.getDataLoaderByTypeCode(type, code);
    const held = BagModule.Ins.getItemNumByID(universal);
    const missing = Math.max(needed - (loader?.hasNum ?? 0), 0);
    const chip = EntityDataLoader.Ins.getDataLoaderByTypeCode(Entity.EEntityTypeItem, universal);
    tipsLb.string = i18n`拥有${chip?.name ?? ""}<color=#3eff11>${held}个，</color><br/>${i18n(tips)}还需要${missing}个${loader?.name ?? ""}`;
    costItem.data = { type: Entity.EEntityTypeItem, code: universal, num: held };
    item.data = { type, code, num: missing };
    btn_use.string = i18n("使 用");
    this.setRange(held, missing);
  }

  protected exchange(num: number): void {
    const { universal, target } = this;
    if (!universal || !target) return;
    if (!num) return this.close();
    const [, id] = target;
    const request = BagProxy.Ins.UsePropRequest({ code: universal, num, id });
    this.whenDone(request, BagModule.Ins.spentSinceNow(universal), () => this.close());
  }
}
