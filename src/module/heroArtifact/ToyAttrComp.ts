import { type HeroAttr, HeroAttrItemComponent } from "@/component/ui/HeroAttrItemComponent";
import { HeroArtifactBaptizeLO } from "@/config/heroArtifact";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { parseColor } from "@/engine/color";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameButton } from "@/extension/game/GameButton";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { HeroArtifactBaptizeAttr_GameDef_S2C as Entry } from "@/proxy/proto/GameDefProto";
import { HeroArtifactEventType as Event, HeroArtifactModule } from "./HeroArtifactModule";

export interface ToyAttr {
  slotId: number;
  /** None in an empty slot. */
  attr?: HeroAttr;
  canSelect?: boolean;
  /** Number of entries that an exchange can keep. */
  retainNum?: number;
}

/** Returns an entry as an attribute in the colour of its quality. */
export function entryAttr({ attrCode = 0, attrValue: value = 0 }: Entry): HeroAttr {
  const row = HeroArtifactBaptizeLO.get(attrCode);
  const colour = parseColor(GeneralConfig.getColorByColor(row?.attrQuality ?? 0));
  const unknown = row ? {} : { directNameTxt: `error:${attrCode}`, directValue: "" };
  return { type: row?.attrType ?? 0, value, typeTxtColor: colour, valueTxtColor: colour, ...unknown };
}

/** A slot of a toy in an exchange, with a box to tick where not all entries can be kept. */
@RefClass
export class ToyAttrComp extends bind(BaseComponent<ToyAttr>, {
  attr: HeroAttrItemComponent,
  lb_none: Node,
  tick: GameButton,
  checkmark: Node,
}) {
  override onEnable(): void {
    this.onPress(this.ui.tick, this.toggle);
  }

  override setData(slot: ToyAttr): void {
    super.setData(slot);
    const { attr, lb_none, tick, checkmark } = this.ui;
    attr.node.active = !!slot.attr;
    lb_none.active = !slot.attr;
    if (slot.attr) attr.data = { ...slot.attr, showBackgroung: false };
    tick.node.active = !!slot.canSelect;
    checkmark.active = HeroArtifactModule.Ins.CurSlotExchange.includes(slot.slotId);
  }

  private toggle(): void {
    const { slotId, retainNum = 0 } = this.data;
    const { CurSlotExchange: tickedSlots } = HeroArtifactModule.Ins;
    const isTicked = tickedSlots.includes(slotId);
    if (!isTicked && tickedSlots.length >= retainNum) return PopMgr.Ins.show(i18n`最多保留${retainNum}个属性`);
    HeroArtifactModule.Ins.CurSlotExchange = isTicked ? tickedSlots.filter((slot) => slot !== slotId) : [...tickedSlots, slotId];
    HeroArtifactModule.Ins.dispatchEvent(Event.HeroArtifactChangeUp);
  }
}
