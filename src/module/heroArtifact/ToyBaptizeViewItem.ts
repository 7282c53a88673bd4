import { HeroArtifactBaptizeLO } from "@/config/heroArtifact";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { COLOR_CONFIG } from "@/core/constant/ClientEnum";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { parseColor } from "@/engine/color";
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

export interface EntrySlot {
  slotId: number;
  /** 0 without an entry. */
  attrId: number;
  attrValue: number;
  lock: boolean;
  open: boolean;
  /** A slot before it is closed, too. */
  hideOpenTips: boolean;
  onLock(slotId: number): void;
}

/** Where the knob stands to either side of the middle. */
const KNOB = 26;
const SWITCHES = {
  closed: { x: -KNOB, colour: "xhui", icon: "wenhao" },
  unlocked: { x: -KNOB, colour: "xlan", icon: "suo2" },
  locked: { x: KNOB, colour: "xlv", icon: "suo1" },
};

/** A toy's slot: its entry with the most that it could be, and the lock that keeps it. */
@RefClass
export class ToyBaptizeViewItem extends bind(BaseComponent<EntrySlot>, {
  attrNode: Node,
  icon: GameSprite,
  attrName: GameLabel,
  attrValue: GameLabel,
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
    const { slotId, attrId, open, lock, hideOpenTips } = slot;
    const { attrNode, emptyNode, lockNode, unlockTips, lockBg, knob, lockText } = this.ui;
    attrNode.active = open && !!attrId;
    emptyNode.active = open && !attrId;
    lockNode.active = !open;
    if (attrNode.active) this.showEntry(slot);
    const star = starOfSlot(slotId, ownRows);
    unlockTips.string = hideOpenTips || star === Infinity ? "???" : i18n`${star}星解锁`;
    const { x, colour, icon } = SWITCHES[!open ? "closed" : lock ? "locked" : "unlocked"];
    lockBg.source = ResPathUtils.getCommonTexturePath(`btn/common_bth_${colour}`);
    knob.source = `toyMain/new_ui/auto/wjxl_img_${icon}`;
    knob.node.x = x;
    lockText.string = i18n(open ? "锁定" : "未开启");
  }

  private showEntry({ attrId, attrValue: value }: EntrySlot): void {
    const { icon, attrName, attrValue, attrMax } = this.ui;
    const row = HeroArtifactBaptizeLO.get(attrId);
    const type = row?.attrType ?? 0;
    const most = Math.max(...(row?.attrRange ?? []).map(([, [, high]]) => high), 0);
    icon.source = GeneralConfig.getAttrIcon(type);
    attrName.string = row ? GeneralConfig.getAttrName(type) : `error:${attrId}`;
    attrValue.string = row ? `+${GeneralConfig.getAttrValueStr(type, value)}` : "";
    attrMax.string = row ? i18n`（${GeneralConfig.getAttrValueStr(type, most)}）` : "";
    const colour = parseColor(GeneralConfig.getColorByColor(row?.attrQuality ?? 0));
    for (const label of [attrName, attrValue, attrMax]) label.node.color = colour;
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
