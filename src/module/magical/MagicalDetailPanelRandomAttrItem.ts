import { SkillBaseLO } from "@/config/battle";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameRichText } from "@/extension/game/GameRichText";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { iconOf, nameOf, type TreasureRow, valueOf } from "./treasureRows";

const HEIGHTS = { attribute: 40, skill: 104 };

/** An attribute or a skill of a treasure. */
@RefClass
export class MagicalDetailPanelRandomAttrItem extends bind(BaseComponent<TreasureRow>, {
  icon: GameSprite,
  attrName: GameLabel,
  attrValue: GameLabel,
  appendLabel: GameLabel,
  skillIcon: GameSprite,
  skillDesc: GameRichText,
}) {
  override setData(row: TreasureRow): void {
    super.setData(row);
    if (!row) return;
    const { icon, attrName, attrValue, appendLabel, skillIcon, skillDesc } = this.ui;
    const { skillId, type = 0, appendTxt = "" } = row;
    for (const { node } of [attrName, attrValue, appendLabel]) node.active = !skillId;
    for (const { node } of [skillIcon, skillDesc]) node.active = !!skillId;
    if (skillId) {
      const skill = SkillBaseLO.get(skillId);
      icon.source = "magical/ui/auto/shenqi_img_jineng";
      skillIcon.source = iconOf(row);
      const text = skill ? `<color=#ce6fff>${i18n(skill.name)}</color>:\n${i18n(skill.desc)}` : "";
      skillDesc.string = `<outline color=#000000 width=2>${text}</outline>`;
      this.node.height = Math.max(HEIGHTS.skill, skillDesc.node.height);
      return;
    }
    icon.source = GeneralConfig.getAttrIcon(type);
    attrName.string = nameOf(row);
    attrValue.string = valueOf(row);
    appendLabel.string = appendTxt;
    this.node.height = HEIGHTS.attribute;
  }
}
