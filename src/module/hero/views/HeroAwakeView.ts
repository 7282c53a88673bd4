import { SkillBaseLO } from "@/config/battle";
import { HeroAwakeLO, HeroHandbookLO, HeroLO } from "@/config/hero";
import { ConfigMgr } from "@/core/config/ConfigMgr";
import { SKILL_CODE } from "@/core/constant/ClientEnum";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { Hero_GameDef_S2C as Hero } from "@/proxy/proto/GameDefProto";
import { HeroSkillAwakeComp, isAwakened } from "../../heroSkill/HeroSkillAwakeComp";
import { isActiveSkill } from "../../heroSkill/SkillItemComponent";

/** Colours of the awakened skill's text. */
const REACHED = 0xffd65c;
const AHEAD = 0x9aa0cf;

/** Shows a skill after the next awakening. */
@RefClass
export class HeroAwakeView extends bind(BasePanel, {
  skill: HeroSkillAwakeComp,
  lb_name: GameLabel,
  lb_type: GameLabel,
  lb_desc: GameLabel,
  lb_stars: GameLabel,
  lb_awakeDesc: GameLabel,
}) {
  static override readonly demo: Hero = { code: 41000008, awakeLevel: 1, sectionLevel: 4 };

  override skinName = "hero/prefabs/heroAwakeView";
  override useDefaultAnimation = false;
  override isPlayDefaultCloseSound = false;
  override maskDuration = 0.1;
  override darkAlpha = 166;

  override updateView({ code = 0, awakeLevel = 0, sectionLevel = 0 }: Hero): void {
    const neededStars = ConfigMgr.getConstJson<number[]>("HeroAwakenStars") ?? [];
    const nextLevel = Math.min(awakeLevel + 1, neededStars.length);
    const column = SKILL_CODE[nextLevel] as "actSkill";
    const { subType = 0, skillUnlock } = HeroLO.get(code) ?? {};
    const awakening = HeroAwakeLO.rows.find((row) => row.subType === subType && row.awakeLevel === nextLevel);
    const awakenedSkill = SkillBaseLO.get(awakening?.[column] ?? 0);
    const skillCode = HeroLO.get(HeroHandbookLO.get(subType)?.code ?? 0)?.[column] ?? 0;
    const skill = SkillBaseLO.get(skillCode);
    if (!skill) return this.logError("技能详情界面找不到对应技能配置，code：", skillCode);
    const section = skillUnlock?.[nextLevel] ?? 0;
    const { skill: cell, lb_name, lb_type, lb_desc, lb_stars, lb_awakeDesc } = this.ui;
    cell.data = {
      code: skillCode,
      showSkillType: false,
      unlockTips: section > sectionLevel ? i18n`升至第${section}阶可解锁该技能` : "",
      heroCurAwakedLevel: awakeLevel,
      skillAwakeLevel: nextLevel,
      isShowAwakeLb: true,
    };
    lb_name.string = skill.name;
    lb_type.string = isActiveSkill(skill) ? i18n("主动") : i18n("被动");
    lb_desc.string = skill.desc;
    lb_stars.string = String(neededStars[nextLevel - 1] ?? "");
    lb_awakeDesc.string = awakenedSkill?.desc ?? "";
    lb_awakeDesc.node.color = isAwakened(cell.data) ? REACHED : AHEAD;
  }
}
