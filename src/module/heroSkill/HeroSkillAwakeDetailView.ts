import { SkillBaseLO } from "@/config/battle";
import { HeroAwakeLO } from "@/config/hero";
import { ConfigMgr } from "@/core/config/ConfigMgr";
import { SKILL_CODE } from "@/core/constant/ClientEnum";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { bind } from "@/extension/view/ResBase";
import { isAwakened, LAST_AWAKENING, type SkillAwakeData } from "./HeroSkillAwakeComp";
import { SkillDetailPanel } from "./SkillDetailPanel";

/** Explains a skill, and in the handbook also its awakened form. */
@RefClass
export class HeroSkillAwakeDetailView extends bind(SkillDetailPanel, { awake: Node, lb_stars: GameLabel, lb_awakeDesc: GameLabel }) {
  static override readonly demo: SkillAwakeData = {
    code: 12010011, heroSubType: 1001, heroCurAwakedLevel: LAST_AWAKENING, skillAwakeLevel: 1, isHandBook: true,
  };

  override updateView(data: SkillAwakeData): void {
    super.updateView(data);
    this.updateHandbookPart(data);
  }

  updateHandbookPart(data: SkillAwakeData): void {
    const { awake, lb_stars, lb_awakeDesc } = this.ui;
    const { heroSubType, skillAwakeLevel = 0 } = data;
    const row = HeroAwakeLO.rows.find(({ subType, awakeLevel }) => subType === heroSubType && awakeLevel === LAST_AWAKENING);
    const column = SKILL_CODE[skillAwakeLevel] as "actSkill";
    const skill = SkillBaseLO.get(row?.[column] ?? 0);
    awake.active = !!data.isHandBook && isAwakened(data) && !!skill;
    lb_stars.string = String(ConfigMgr.getConstJson<number[]>("HeroAwakenStars")?.[skillAwakeLevel - 1] ?? "");
    lb_awakeDesc.string = skill?.desc ?? "";
  }
}
