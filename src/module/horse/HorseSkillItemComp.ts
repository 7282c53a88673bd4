import type { SkillBaseLO } from "@/config/battle";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { bind } from "@/extension/view/ResBase";
import { SkillItemComponent, type SkillItemData } from "../heroSkill/SkillItemComponent";

/** A vehicle skill with its level, because a better one has the same name. */
@RefClass
export class HorseSkillItemComp extends bind(SkillItemComponent, { level: Node, posLb: GameLabel }) {
  protected override draw(skill: SkillBaseLO | null, data: SkillItemData): void {
    super.draw(skill, data);
    const { level, posLb } = this.ui;
    level.active = !!skill;
    posLb.string = String(skill?.level ?? "");
  }
}
