import { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { SkillBaseLO } from "@/config/battle";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { BaseView } from "@/core/view/BaseView";
import { AudioConfig } from "@/extension/audio/AudioConfig";
import { AudioMgr } from "@/extension/audio/AudioMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { Dictionary } from "@/extension/basecore/Dictionary";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { sumAttributes } from "@/rules/attributes";
import { ownRows } from "@/rules/rows";
import { destinyAttr, destinyNodes } from "@/rules/summoner";
import { openScreen } from "../common/openScreen";
import { ResourceBarComponent } from "../common/ResourceBarComponent";
import { SummonerBattleSkillSetPanel } from "./SummonerBattleSkillSetPanel";
import { SummonerDestinyAttrPanel } from "./SummonerDestinyAttrPanel";
import { SummonerDestinyList } from "./SummonerDestinyList";
import { SummonerModule, SummonerModuleEventType } from "./SummonerModule";
import { learnDestiny } from "./trainerStep";

const SCROLL_SECONDS = 0.4;

/** The training manual: a path of attributes and skills, learned one after another. */
@RefClass
export class SummonerDestinySubView extends bind(BaseView, {
  resourceBar: ResourceBarComponent,
  destinyList: SummonerDestinyList,
  activeBtn: ColorCostBtnComponent,
  lb_all: GameLabel,
  setSkillBtn: CommonButtonComponent,
  allAttrBtn: CommonButtonComponent,
  activeEffect: GameSpine,
}) {
  override skinName = "summoner/prefabs/summonerDestinySubView";

  override addEvents(): void {
    const { activeBtn, setSkillBtn, allAttrBtn } = this.ui;
    this.listen(SummonerModule.Ins, SummonerModuleEventType.ActivateDestinyRResponse, this.celebrate);
    this.onLateReply(() => this.draw());
    this.onPress(activeBtn, learnDestiny);
    this.onPress(setSkillBtn, () => openScreen(SummonerBattleSkillSetPanel));
    this.onPress(allAttrBtn, () => {
      const attrs = sumAttributes(destinyAttr(SummonerModule.Ins.info ?? {}, ownRows));
      if (attrs.length) openScreen(SummonerDestinyAttrPanel, { attrDic: Dictionary.of(attrs) });
      else PopMgr.Ins.show(i18n("暂无属性"));
    });
  }

  override updateView(): void {
    const [firstNode] = destinyNodes(ownRows);
    this.ui.resourceBar.data = { data: (firstNode?.costs ?? []).map(([type, code]) => [type, code, true]) };
    this.draw();
    this.ui.destinyList.scrollToIndex(this.nextIndex);
  }

  /** Index of the next node to learn, or of the last one. */
  private get nextIndex(): number {
    return Math.min(SummonerModule.Ins.destinyNum, destinyNodes(ownRows).length - 1);
  }

  private draw(): void {
    const { destinyNum } = SummonerModule.Ins;
    this.ui.destinyList.data = destinyNodes(ownRows).map((cfg, i) => ({ cfg, actived: i < destinyNum, selected: i === destinyNum }));
    this.updateButton();
  }

  private updateButton(): void {
    const { activeBtn, lb_all } = this.ui;
    const { destinyCosts } = SummonerModule.Ins;
    activeBtn.node.active = destinyCosts.length > 0;
    lb_all.node.active = !destinyCosts.length;
    activeBtn.cost = destinyCosts;
  }

  private celebrate(): void {
    const { destinyList, activeEffect } = this.ui;
    this.draw();
    const learnedIndex = SummonerModule.Ins.destinyNum - 1;
    destinyList.getItem(learnedIndex)!.addChild(activeEffect.node);
    activeEffect.node.setPosition(0, 0);
    activeEffect.restart("ui_sx");
    AudioMgr.Ins.playSound(AudioConfig.UI_Leve_Up);
    const skill = SkillBaseLO.get(destinyNodes(ownRows)[learnedIndex]?.desSkill?.[0] ?? 0);
    if (skill) PopMgr.Ins.show(i18n`训练师学会了${skill.name}`);
    destinyList.scrollToIndex(this.nextIndex, SCROLL_SECONDS);
  }
}
