import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { bind } from "@/extension/view/ResBase";
import type { CanyonBuff_Canyon_S2C as Blessing } from "@/proxy/proto/CanyonProto";
import { skillOf } from "./blessings";

export interface CanyonBuffItemVo {
  buff: Blessing;
  isChosen?: boolean;
  onSelect?(buff: Blessing): void;
}

const LEVELS = [1, 2, 3];

/** A blessing, as a card or a row of a list. */
@RefClass
export class CanyonBuffItem extends bind(BaseComponent<CanyonBuffItemVo>, {
  bg: GameSprite,
  choose_eff: Node,
  buff_icon: GameSprite,
  buff_name_lb: GameLabel,
  buff_desc_lb: GameLabel,
  level_1: Node,
  level_2: Node,
  level_3: Node,
}) {
  override onLoad(): void {
    this.ui.choose_eff.active = false;
  }

  override onEnable(): void {
    const button = this.getComponent(GameButton);
    if (button) this.onPress(button, () => this.data.onSelect?.(this.data.buff));
  }

  override setData(card: CanyonBuffItemVo): void {
    super.setData(card);
    const { ui } = this;
    const button = this.getComponent(GameButton);
    if (button) button.enabled = !!card.onSelect;
    const { level = 1 } = card.buff;
    const skill = skillOf(card.buff);
    ui.choose_eff.active = !!card.isChosen;
    ui.buff_icon.source = skill ? ResPathUtils.getShuzhiPath(skill.iconName) : "";
    ui.buff_name_lb.string = skill?.name ?? "";
    ui.buff_desc_lb.string = skill?.desc ?? "";
    for (const place of LEVELS) ui[`level_${place}` as "level_1"].active = place <= level;
  }
}
