import { SkillBaseLO } from "@/config/battle";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { UIUtils } from "@/core/utils/UIUtils";
import { BasePanel } from "@/core/view/BasePanel";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameRichText } from "@/extension/game/GameRichText";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { isActiveSkill, SkillItemComponent, type SkillItemData } from "./SkillItemComponent";

/** Explains a skill beside its cell. */
@RefClass
export class SkillDetailPanel extends bind(BasePanel, {
  panel: Node,
  skillItem: SkillItemComponent,
  lb_name: GameLabel,
  lb_type: GameLabel,
  lb_desc: GameRichText,
  lb_unlock: GameLabel,
}) {
  static override readonly demo: SkillItemData = { code: 12010011 };

  override skinName = "hero/prefabs/skillDetailPanel";
  /** The root fills the screen, but a tap beside the panel has to close it. */
  override isBlockInputEvents = false;
  private place: SkillItemData["posInfo"];

  override updateView(data: SkillItemData): void {
    this.place = data.posInfo;
    const skill = SkillBaseLO.get(data.code ?? 0);
    if (skill) this._updateBaseInfo(skill, data);
  }

  /** The size is known only now. */
  override onOpenAnimationCompleted(): void {
    this._updatePos();
  }

  protected _updateBaseInfo(skill: SkillBaseLO, data: SkillItemData): void {
    const { skillItem, lb_name, lb_type, lb_desc, lb_unlock } = this.ui;
    skillItem.data = data;
    lb_name.string = skill.name;
    lb_type.string = isActiveSkill(skill) ? i18n("主动") : i18n("被动");
    lb_desc.string = data.decorateDescFunc?.(skill.desc) ?? skill.desc;
    UIUtils.showText(lb_unlock, data.unlock ? "" : data.unlockTips);
  }

  protected _updatePos(): void {
    if (this.place) GeneralConfig.setItemDetailViewPos(this.place, this.ui.panel, this.root);
  }
}
