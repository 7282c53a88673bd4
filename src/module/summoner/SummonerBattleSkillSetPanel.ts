import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { SkillBaseLO } from "@/config/battle";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { BasePanel } from "@/core/view/BasePanel";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { ownRows } from "@/rules/rows";
import { learnedSkills } from "@/rules/summoner";
import { SummonerModule, SummonerModuleEventType } from "./SummonerModule";
import { SummonerSkillSetComponent } from "./SummonerSkillSetComponent";

interface SkillChoice {
  skill: number;
  /** In the casting row. */
  selected: boolean;
  toggle(): void;
}

@RefClass
export class SummonerBattleSkillSetPanelItem extends bind(BaseComponent<SkillChoice>, {
  skillIcon: GameSprite,
  skillName: GameLabel,
  skillDesc: GameLabel,
  selectImg: Node,
  btn_choose: CommonButtonComponent,
}) {
  override onEnable(): void {
    this.onPress(this.ui.btn_choose, () => this.data.toggle());
  }

  override setData(choice: SkillChoice): void {
    super.setData(choice);
    const { skill, selected } = choice;
    const { skillIcon, skillName, skillDesc, selectImg, btn_choose } = this.ui;
    const { iconName = "", name = "", desc = "" } = SkillBaseLO.get(skill) ?? {};
    skillIcon.source = ResPathUtils.getShuzhiPath(iconName);
    skillName.string = name;
    skillDesc.string = desc;
    selectImg.active = selected;
    btn_choose.string = selected ? i18n("卸 下") : i18n("选 择");
    btn_choose.color = selected ? BTN_COLOR.SMALL_RED : BTN_COLOR.SMALL_YELLOW;
  }
}

/** Chooses the skills that the trainer casts, and their order. */
@RefClass
export class SummonerBattleSkillSetPanel extends bind(BasePanel, { skillSet: SummonerSkillSetComponent, list: ScrollerListComponent }) {
  override skinName = "summoner/prefabs/summonerBattleSkillSetPanel";

  override addEvents(): void {
    this.listen(SummonerModule.Ins, SummonerModuleEventType.SummonerBattleSkillUpdate, this.draw);
  }

  override updateView(): void {
    this.ui.skillSet.isEditable = true;
    this.ui.skillSet.selectEmpty();
    this.draw();
  }

  private draw(): void {
    const { skillSet, list } = this.ui;
    const { row } = skillSet;
    const skills = learnedSkills(SummonerModule.Ins.info ?? {}, ownRows);
    list.replaceAll(skills.map((skill): SkillChoice => ({ skill, selected: row.includes(skill), toggle: () => skillSet.toggle(skill) })));
  }
}
