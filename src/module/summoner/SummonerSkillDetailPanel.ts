import { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import type { HeroAttr } from "@/component/ui/HeroAttrItemComponent";
import { ListView } from "@/component/ui/list/ListView";
import { SkillBaseLO } from "@/config/battle";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { BasePanel } from "@/core/view/BasePanel";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { ownRows } from "@/rules/rows";
import { destinyNodes, learnedSkills } from "@/rules/summoner";
import { SummonerModule, SummonerModuleEventType } from "./SummonerModule";
import { learnDestiny } from "./trainerStep";

/** A skill of the manual, with the attributes of its node. */
@RefClass
export class SummonerSkillDetailPanel extends bind(BasePanel, {
  skillIcon: GameSprite,
  skillName: GameLabel,
  skillType: GameLabel,
  skillDesc: GameLabel,
  AttrGroup: Node,
  attrList: ListView,
  activeBtn: ColorCostBtnComponent,
}) {
  static override readonly demo = { skill: 14010060 };
  override skinName = "summoner/prefabs/summonerSkillDetailPanel";
  private skill = 0;

  override addEvents(): void {
    this.onPress(this.ui.activeBtn, this.learn);
    this.listen(SummonerModule.Ins, SummonerModuleEventType.ActivateDestinyRResponse, () => this.updateView({ skill: this.skill }));
  }

  private learn(): void {
    const previousNum = SummonerModule.Ins.destinyNum;
    const request = learnDestiny();
    if (request) this.whenDone(request, () => SummonerModule.Ins.destinyNum > previousNum, () => this.close());
  }

  /** The next skill can be learned here. */
  override updateView({ skill }: { skill: number }): void {
    this.skill = skill;
    const { skillIcon, skillName, skillType, skillDesc, AttrGroup, attrList, activeBtn } = this.ui;
    const row = SkillBaseLO.get(skill);
    const nodes = destinyNodes(ownRows);
    const node = nodes.find(({ desSkill }) => desSkill?.[0] === skill);
    const isLearned = learnedSkills(SummonerModule.Ins.info ?? {}, ownRows).includes(skill);
    skillIcon.source = row ? ResPathUtils.getShuzhiPath(row.iconName) : "";
    skillName.string = row?.name ?? "";
    skillType.string = isLearned ? i18n("已学会") : i18n("未学会");
    skillDesc.string = row?.desc ?? "";
    activeBtn.node.active = !!node && node === nodes[SummonerModule.Ins.destinyNum];
    activeBtn.cost = node?.costs;
    AttrGroup.active = !!node?.baseAttr.length;
    attrList.dataProvider = (node?.baseAttr ?? []).map(([type, value]): HeroAttr => ({ type, value, valuePrefix: "+" }));
  }
}
