import type { GuildSkillLO } from "@/config/guild";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { UIUtils } from "@/core/utils/UIUtils";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { GameSprite } from "@/extension/game/GameSprite";
import { bind } from "@/extension/view/ResBase";
import { GuildModule, GuildModuleEventType as Event } from "./GuildModule";

export interface SkillSlot {
  iconPath: string;
  maxLevel: number;
  curLevel: number;
  /** Whether the first level can be learned. */
  canActive: boolean;
  /** Row of the current level, or of the first one. */
  skillCfg: GuildSkillLO;
  nextSkillCfg?: GuildSkillLO;
  isSelected: boolean;
}

/** Movement of the arrow on skills that can be learned. */
const BOB = { seconds: 0.5, height: 8 };

export const iconOf = ({ icon }: GuildSkillLO): string => ResPathUtils.getShuzhiPath(`skill/${icon}`);

/** A skill of the training centre. */
@RefClass
export class SkillItemForXLZXComp extends bind(BaseComponent<SkillSlot>, {
  bgImg: GameSprite,
  iconImg: GameSprite,
  selectImg: Node,
  numLb: GameLabel,
  lockImg: Node,
  upgrade_tip_img: Node,
  succ_eff: GameSpine,
}) {
  override onLoad(): void {
    UIUtils.bob(this.ui.upgrade_tip_img, BOB.height, BOB.seconds);
  }

  override onEnable(): void {
    this.onPress(this, () => GuildModule.Ins.dispatchEvent(Event.SelectSkillItemForXLZX, this.data.skillCfg.type));
  }

  celebrate(): void {
    this.ui.succ_eff.restart("ui_sx");
  }

  override setData(slot: SkillSlot): void {
    super.setData(slot);
    const { bgImg, iconImg, selectImg, numLb, lockImg, upgrade_tip_img } = this.ui;
    const { curLevel, maxLevel, canActive, nextSkillCfg } = slot;
    const isOpen = curLevel > 0 || canActive;
    bgImg.source = `guild/new_ui/${curLevel ? "skill_learned" : "skill"}`;
    iconImg.source = slot.iconPath;
    iconImg.node.opacity = isOpen ? 255 : 110;
    selectImg.active = slot.isSelected;
    numLb.string = `${curLevel}/${maxLevel}`;
    lockImg.active = !isOpen;
    upgrade_tip_img.active = isOpen && !!nextSkillCfg && GuildModule.Ins.checkEnough(nextSkillCfg);
  }
}
