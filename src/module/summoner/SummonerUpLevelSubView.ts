import { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { HeroStage } from "@/component/ui/HeroStage";
import { ListView } from "@/component/ui/list/ListView";
import { AvatarLO } from "@/config/hero";
import { SummonerUpGradeLO, SummonerUpSectionLO } from "@/config/summoner";
import { UnlockLO } from "@/config/system";
import type { Attribute } from "@/config/table";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { BaseView } from "@/core/view/BaseView";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameRichText } from "@/extension/game/GameRichText";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { ownRows } from "@/rules/rows";
import { learnedSkills, trainerLevelCosts, trainerSectionCosts } from "@/rules/summoner";
import { CommonModule, CommonModuleEventType } from "../common/CommonModule";
import { openScreen } from "../common/openScreen";
import { ResourceBarComponent } from "../common/ResourceBarComponent";
import { HangUpModule } from "../hangup/HangUpModule";
import { HorseEventType, HorseModule } from "../horse/HorseModule";
import { HorseSummonerItemComp } from "../horse/HorseSummonerItemComp";
import { HorseView } from "../horse/HorseView";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";
import { SummonerBattleSkillSetPanel } from "./SummonerBattleSkillSetPanel";
import { SummonerModule, SummonerModuleEventType } from "./SummonerModule";
import { SummonerSkillSetComponent } from "./SummonerSkillSetComponent";
import { SummonerSkinModule } from "./SummonerSkinModule";
import { SummonerSkinSubView } from "./SummonerSkinSubView";
import { SummonerTitleView } from "./SummonerTitleView";
import { initialSkin } from "./SummonerUtils";
import { showTrainerUpgrade, upgradeTrainer } from "./trainerStep";

const RED_DOT = { x: 62, y: 20 };
/** Places of the trainer on the stage. A vehicle is wider, and has buttons on both sides. */
const ON_FOOT = { y: -258, scale: 1.45 };
const IN_VEHICLE = { y: -238, scale: 1.1 };

/** The trainer's level and attributes, and the next upgrade. */
@RefClass
export class SummonerUpLevelSubView extends bind(BaseView, {
  resources: ResourceBarComponent,
  stage: HeroStage,
  horseSummonerItem: HorseSummonerItemComp,
  summonerLevel: GameLabel,
  sectionGroup: Node,
  summonerSection: GameLabel,
  damageNum: GameLabel,
  normalAttrList: ListView,
  upLevelBtn: ColorCostBtnComponent,
  maxLevelTips: GameLabel,
  horseBtn: CommonButtonComponent,
  skinBtn: CommonButtonComponent,
  titleBtn: CommonButtonComponent,
  summonerSkillSetComponent: SummonerSkillSetComponent,
  skillSetBtn: CommonButtonComponent,
  cantOperateTipsGroup: GameRichText,
}) {
  override skinName = "summoner/prefabs/summonerUpLevelSubView";

  override init(): void {
    this.ui.summonerSkillSetComponent.onEmpty = this._onSkillSetBtnClick;
  }

  override addEvents(): void {
    const { skillSetBtn, upLevelBtn, horseBtn, skinBtn, titleBtn } = this.ui;
    this.listen(SummonerModule.Ins, SummonerModuleEventType.SummonerInfoUpdate, this.draw);
    this.listen(CommonModule.Ins, CommonModuleEventType.UnlockTypeUpdate, this.draw);
    this.listen(HorseModule.Ins, HorseEventType.horseUpdate, this._updateHorseBtnRed);
    this.listen(HorseModule.Ins, HorseEventType.summonerWear, this._horseWear);
    this.listen(SummonerSkinModule.Ins, SummonerModuleEventType.SummonerSkinPutOn, this.updateModel);
    this.onPress(skillSetBtn, this._onSkillSetBtnClick);
    this.onPress(upLevelBtn, () => upgradeTrainer(this.ui.stage.node));
    this.onPress(horseBtn, this._openHorseView);
    this.onPress(skinBtn, () => this.openFeature(Feature.SummonerDerma, () => openScreen(SummonerSkinSubView)));
    this.onPress(titleBtn, () => this.openFeature(Feature.Title, () => openScreen(SummonerTitleView)));
    this.undo(NoticeMgr.Ins.addNoticeListener(NoticeType.Summoner_Skin, skinBtn.node, RED_DOT));
    this.undo(NoticeMgr.Ins.addNoticeListener(NoticeType.Summoner_Tittle, titleBtn.node, RED_DOT));
  }

  override updateView(): void {
    this.ui.titleBtn.node.active = UnlockMgr.Ins.checkPass(Feature.Title).allow;
    // Level 1 and section 0 come first. Later ones cost more of the same.
    const costs = GeneralConfig.rewardsAdd(trainerLevelCosts(1, ownRows), trainerSectionCosts(0, ownRows));
    this.ui.resources.data = { data: costs.map(([type, code]) => [type, code]) };
    this._updateHorseBtn();
    this.updateModel();
    this.draw();
  }

  private _updateHorseBtn(): void {
    this.ui.horseBtn.node.active = UnlockMgr.Ins.checkPass(Feature.Vehicle).allow;
    this._updateHorseBtnRed();
  }

  private _updateHorseBtnRed(): void {
    NoticeMgr.Ins.setNoticeImg(this.ui.horseBtn.node, HorseModule.Ins.summonerHaveRed(), RED_DOT);
  }

  private _horseWear(): void {
    this._updateHorseBtnRed();
    this.updateModel();
  }

  updateModel(): void {
    const { stage, horseSummonerItem } = this.ui;
    stage.color = AvatarLO.get(SummonerModule.Ins.info?.dermaCode || initialSkin())?.dermaColor ?? 0;
    const vehicleCode = HorseModule.Ins.getSummonerHorseCode();
    horseSummonerItem.data = vehicleCode;
    Object.assign(horseSummonerItem.node, vehicleCode ? IN_VEHICLE : ON_FOOT);
  }

  private draw(): void {
    const { summonerLevel, sectionGroup, summonerSection, damageNum, normalAttrList, skinBtn } = this.ui;
    const { level = 0, sectionLevel = 0 } = SummonerModule.Ins.info ?? {};
    summonerLevel.string = i18n`Lv.${level}`;
    sectionGroup.active = sectionLevel > 0;
    summonerSection.string = `+${sectionLevel}`;
    damageNum.string = `${i18n("点击伤害")} ${SummonerModule.Ins.clickAttack}`;
    const attrs = [...(SummonerUpGradeLO.get(level)?.attr ?? []), ...(SummonerUpSectionLO.get(sectionLevel)?.attr ?? [])];
    const toRow = ([type, value]: Attribute) => ({ type, value, valuePrefix: "+", typeTxtColor: GeneralConfig.getAttrColor(type) });
    const rows = attrs.map(toRow);
    for (const [type, value] of HangUpModule.Ins.clickAttackAddAttr) {
      const row = rows.find((attr) => attr.type === type);
      if (row) row.value += value;
      else rows.push(toRow([type, value]));
    }
    normalAttrList.dataProvider = rows;
    skinBtn.color = UnlockMgr.Ins.checkPass(Feature.SummonerDerma).allow ? BTN_COLOR.SMALL_BLUE : BTN_COLOR.SMALL_GREY;
    this._updateUpLevelBtnState();
    this._updateSkillSetGroup();
  }

  /** Shows the casting row once a skill has been learned. */
  private _updateSkillSetGroup(): void {
    const { summonerSkillSetComponent, skillSetBtn, cantOperateTipsGroup } = this.ui;
    const isOpen = learnedSkills(SummonerModule.Ins.info ?? {}, ownRows).length > 0;
    summonerSkillSetComponent.node.active = skillSetBtn.node.active = isOpen;
    cantOperateTipsGroup.node.active = !isOpen;
    const condition = UnlockLO.get(Feature.SummonerDestiny)?.condition ?? 0;
    const stage = Array.isArray(condition) ? condition[0]! : condition;
    cantOperateTipsGroup.string = i18n`通关<color=#ff7866>${stage}关</c>，激活<color=#61f2ba>训练手册</c>技能后解锁`;
  }

  private readonly _onSkillSetBtnClick = (): void => openScreen(SummonerBattleSkillSetPanel);

  private _updateUpLevelBtnState(): void {
    const { upLevelBtn, maxLevelTips } = this.ui;
    upLevelBtn.node.active = showTrainerUpgrade(upLevelBtn);
    maxLevelTips.node.active = !upLevelBtn.node.active;
  }

  private _openHorseView(): void {
    const horseCode = HorseModule.Ins.getSummonerHorseCode();
    this.openFeature(Feature.Vehicle, () => openScreen(HorseView, { isSummoner: true, horseCode }));
  }

  private openFeature(feature: Feature, open: () => void): void {
    if (UnlockMgr.Ins.checkPass(feature, true).allow) open();
  }
}
