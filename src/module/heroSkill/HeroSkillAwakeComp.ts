import type { SkillBaseLO } from "@/config/battle";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameSprite } from "@/extension/game/GameSprite";
import { bind } from "@/extension/view/ResBase";
import { SkillItemComponent, type SkillItemData } from "./SkillItemComponent";

export interface SkillAwakeData extends SkillItemData {
  /** The skill is awakened once this reaches `skillAwakeLevel`. */
  heroCurAwakedLevel?: number;
  skillAwakeLevel?: number;
  isShowAwakeLb?: boolean;
  isHandBook?: boolean;
  heroSubType?: number;
}

/** The last awakening. Its row lists all awakened skills. */
export const LAST_AWAKENING = 4;

/** Degrees that the ring turns in a frame. */
const SPIN = 0.5;

export const isAwakened = ({ heroCurAwakedLevel = 0, skillAwakeLevel = Infinity }: SkillAwakeData): boolean =>
  heroCurAwakedLevel >= skillAwakeLevel;

/** A skill's cell that shows its awakening: a turning ring and a label. */
@RefClass
export class HeroSkillAwakeComp extends bind(SkillItemComponent<SkillAwakeData>, { spineShow: Node, awakeShow: Node }) {
  protected override readonly tipName = "HeroSkillAwakeDetailView";

  override update(): void {
    const { spineShow } = this.ui;
    if (spineShow.active) spineShow.angle += SPIN;
  }

  updateAwakePart(): void {
    const data = (this.data ?? {}) as SkillAwakeData;
    this.ui.awakeShow.active = !!data.isShowAwakeLb;
    this.ui.spineShow.active = !!data.code && !data.isHandBook && isAwakened(data);
  }

  protected override draw(skill: SkillBaseLO | null, data: SkillAwakeData): void {
    super.draw(skill, data);
    const { skillName, activeSkill, passiveSkill } = this.ui;
    skillName.string = "";
    // The ring replaces an awakened badge's background.
    for (const badge of [activeSkill, passiveSkill]) badge.getComponent(GameSprite)!.enabled = !isAwakened(data) || !!data.isHandBook;
    this.updateAwakePart();
  }
}
