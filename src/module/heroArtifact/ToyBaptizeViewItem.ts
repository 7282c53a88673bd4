import { HeroAttrItemComponent } from "@/component/ui/HeroAttrItemComponent";
import { HeroArtifactBaptizeLO } from "@/config/heroArtifact";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { COLOR_CONFIG } from "@/core/constant/ClientEnum";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { ownRows } from "@/rules/rows";
import { starOfSlot } from "@/rules/toys";
import { entryAttr } from "./ToyAttrComp";

export interface EntrySlot {
  slotId: number;
  /** 0 without an entry. */
  attrId: number;
  attrValue: number;
  lock: boolean;
  open: boolean;
  /** Whether the slot before is closed, too, so that no hint is shown. */
  hideOpenTips: boolean;
  onLock(slotId: number): void;
}

/** Distance of the switch's knob from the middle, in pixels. */
const KNOB = 26;
const SWITCHES = {
  closed: { x: -KNOB, colour: "xhui", icon: "wenhao" },
  unlocked: { x: -KNOB, colour: "xlan", icon: "suo2" },
  locked: { x: KNOB, colour: "xlv", icon: "suo1" },
};

function switchOf({ open, lock }: EntrySlot): { x: number; colour: string; icon: string } {
  if (!open) return SWITCHES.closed;
  return lock ? SWITCHES.locked : SWITCHES.unlocked;
}

/** A toy's slot: its entry, the highest possible value, and the lock that keeps the entry. */
@RefClass
export class ToyBaptizeViewItem extends bind(BaseComponent<EntrySlot>, {
  attr: HeroAttrItemComponent,
  attrMax: GameLabel,
  emptyNode: Node,
  lockNode: Node,
  unlockTips: GameLabel,
  lockBtn: GameButton,
  lockBg: GameSprite,
  knob: GameSprite,
  lockText: GameLabel,
}) {
  override onEnable(): void {
    this.onPress(this.ui.lockBtn, () => this.data.onLock(this.data.slotId));
  }

  override setData(slot: EntrySlot): void {
    super.setData(slot);
    const { slotId, attrId, open, hideOpenTips } = slot;
    const { attr, emptyNode, lockNode, unlockTips, lockBg, knob, lockText } = this.ui;
    attr.node.active = open && !!attrId;
    emptyNode.active = open && !attrId;
    lockNode.active = !open;
    if (attr.node.active) this.showEntry(slot);
    const star = starOfSlot(slotId, ownRows);
    unlockTips.string = hideOpenTips || star === Infinity ? "???" : i18n`${star}星解锁`;
    const { x, colour, icon } = switchOf(slot);
    lockBg.source = ResPathUtils.getCommonTexturePath(`btn/common_bth_${colour}`);
    knob.source = `toyMain/new_ui/auto/wjxl_img_${icon}`;
    knob.node.x = x;
    lockText.string = i18n(open ? "锁定" : "未开启");
  }

  private showEntry({ attrId: attrCode, attrValue }: EntrySlot): void {
    const { attr, attrMax } = this.ui;
    const row = HeroArtifactBaptizeLO.get(attrCode);
    const maxValue = Math.max(...(row?.attrRange ?? []).map(([, [, high]]) => high), 0);
    attr.data = { ...entryAttr({ attrCode, attrValue }), valuePrefix: row ? "+" : "", showBackgroung: false };
    attrMax.string = row ? i18n`（${GeneralConfig.getAttrValueStr(row.attrType, maxValue)}）` : "";
    attrMax.node.color = attr.ui.attrValue.node.color;
  }
}

/** A flash in the colour of a new entry. */
@RefClass
export class ToyBaptizeViewEffectItem extends bind(BaseComponent<{ attrId: number }>, { effect: GameSpine }) {
  override setData(data: { attrId: number }): void {
    super.setData(data);
    const row = HeroArtifactBaptizeLO.get(data.attrId);
    const { effect } = this.ui;
    effect.source = row ? "toyMain/new_spine/ui_xilianchenggong/ui_xilianchenggong" : "";
    if (row) effect.restart((COLOR_CONFIG[row.attrQuality] ?? COLOR_CONFIG[1]!).refreshAttrEffect);
  }
}
