import type { SkillBaseLO } from "@/config/battle";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { bind } from "@/extension/view/ResBase";
import { SkillItemComponent } from "../heroSkill/SkillItemComponent";

interface ToySkill {
  /** Without a skill the component is hidden. */
  skill: SkillBaseLO | null;
  unlock?: boolean;
}

/** A skill of a piece of gear, with its description. */
@RefClass
export class ToySkillComp extends bind(BaseComponent<ToySkill>, {
  skillItem: SkillItemComponent,
  lb_skill: GameLabel,
  lb_skillDesc: GameLabel,
}) {
  override setData(data: ToySkill): void {
    super.setData(data);
    const { skill, unlock = true } = data;
    this.node.active = !!skill;
    if (!skill) return;
    const { skillItem, lb_skill, lb_skillDesc } = this.ui;
    skillItem.data = { code: skill.id, unlock, showSkillType: false };
    lb_skill.string = skill.name;
    lb_skillDesc.string = skill.desc;
  }
}
