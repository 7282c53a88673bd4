import type { GuildSkillLO } from "@/config/guild";
import { CircleProgressBar } from "@/component/ui/CircleProgressBar";
import { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import type { HeroAttr } from "@/component/ui/HeroAttrItemComponent";
import { ListView } from "@/component/ui/list/ListView";
import { TabBarComponent } from "@/component/ui/TabBarComponent";
import type { Triple } from "@/config/table";
import { ConfigMgr } from "@/core/config/ConfigMgr";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { PROFESSION_CONFIG } from "@/core/constant/ClientEnum";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import type { LearnGuildSkill_GuildSkill_C2S as Learn } from "@/proxy/proto/GuildSkillProto";
import { HeroProfessionType_Hero_Enum as Profession } from "@/proxy/proto/HeroProto";
import { EPropertyType_Property_Enum as Currency } from "@/proxy/proto/PropertyProto";
import { isReplyAbout } from "@/proxy/proxy";
import { GuildSkillProxy } from "@/proxy/proxy/GuildSkillProxy";
import { mergeAmounts } from "@/rules/costs";
import { EntityDataLoader } from "../common/entites/EntityDataLoader";
import { buyUnlessPending } from "../common/once";
import { openScreen } from "../common/openScreen";
import { ResourceBarComponent } from "../common/ResourceBarComponent";
import { professionTab } from "../hero/professionTabs";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";
import { WalletModule } from "../wallet/WalletModule";
import { GuildModule, GuildModuleEventType as Event, SKILL_DOTS } from "./GuildModule";
import { GuildBasePanel } from "./guildScreens";
import { iconOf, SkillItemForXLZXComp, type SkillSlot } from "./SkillItemForXLZXComp";

enum Grade {
  Junior,
  Superior,
}

const { Warrior, Enchanter, Assassinator, Pastor, Assistor, Shooter } = Profession;
/** Background tint and light effect of each profession's page. */
const LOOKS: Partial<Record<Profession, { tint: number; light: string }>> = {
  [Shooter]: { tint: 0x429e54, light: "youxia" },
  [Assistor]: { tint: 0x31927b, light: "fuzhu" },
  [Pastor]: { tint: 0x2f7bff, light: "fashi" },
  [Assassinator]: { tint: 0x9e2be8, light: "ck" },
  [Enchanter]: { tint: 0xff7b00, light: "tanke" },
  [Warrior]: { tint: 0xe33d3d, light: "zhanshi" },
};
const PROFESSIONS = [Shooter, Assistor, Pastor, Assassinator, Enchanter, Warrior];
const SLOTS = 15;
/** Maximum number of levels that the second button learns at once. */
const MAX_LEVELS_AT_ONCE = 5;
const GRADE_DOTS = [NoticeType.GuildJuniorTab, NoticeType.GuildSuperiorTab];

/** Trains the heroes of a profession. Members pay with their contributions to the guild. */
@RefClass
export class GuildTrainingCenterView extends bind(GuildBasePanel, {
  resourceBar: ResourceBarComponent,
  top_bg: GameSprite,
  effect: GameSpine,
  emblem: GameSprite,
  profession_lb: GameLabel,
  progress: CircleProgressBar,
  gradeTabbar: TabBarComponent,
  professionTabbar: TabBarComponent,
  detail: Node,
  skill_img: GameSprite,
  skill_name_lb: GameLabel,
  skill_level_lb: GameLabel,
  attrs: ListView,
  condition_lb: GameLabel,
  costs: Node,
  learnBtn: ColorCostBtnComponent,
  learnMoreBtn: ColorCostBtnComponent,
  resetBtn: GameButton,
}) {
  override skinName = "guild/prefabs/view/guildTrainingCenterView";
  private profession = PROFESSIONS[0]!;
  private grade = Grade.Junior;
  private type = 1;

  override addEvents(): void {
    const { gradeTabbar, professionTabbar, learnBtn, learnMoreBtn, resetBtn } = this.ui;
    const { _module } = this;
    gradeTabbar.onItemSelectCallback = (grade) => this.showPage(this.profession, grade);
    professionTabbar.onItemSelectCallback = (profession) => this.onTabbarTap(profession);
    this.onPress(learnBtn, () => this.learn(1));
    this.onPress(learnMoreBtn, () => this.learn(MAX_LEVELS_AT_ONCE));
    this.onPress(resetBtn, this.reset);
    this.listen(_module, Event.SelectSkillItemForXLZX, (_event, [type]) => {
      this.type = type;
      this.draw();
    });
    this.listen(_module, [Event.GetGuildSkillInfoRResponse, Event.LearnGuildSkillRResponse, Event.ResetGuildSkillRResponse], this.draw);
    this.listen(_module, Event.LearnGuildSkillRResponse, () => {
      if (isReplyAbout<Learn>({ professionType: this.profession, type: this.type })) this.itemOf(this.type).celebrate();
    });
    this.listen(WalletModule.Ins, Currency.EPropertyTypeDevote, this.draw);
    GRADE_DOTS.forEach((key, grade) => NoticeMgr.Ins.registerCB(key, () => this.hasNews(grade), this));
  }

  override updateView(): void {
    const { gradeTabbar, professionTabbar, resourceBar } = this.ui;
    resourceBar.setData({ data: [[Entity.EEntityTypeMoney, Currency.EPropertyTypeDevote, false]] });
    gradeTabbar.data = ["初 级", "高 级"].map((text, index) => ({ index, text, notice: GRADE_DOTS[index] }));
    professionTabbar.data = PROFESSIONS.map((index) => ({ ...professionTab(index), notice: SKILL_DOTS[index - 1] }));
    gradeTabbar.setIndex(this.grade, false);
    professionTabbar.setIndex(this.profession);
  }

  /** Ends the red dots once the training centre has been visited. */
  override onClose(): void {
    this._module.hasCloseGuildSkillView = true;
    NoticeMgr.Ins.updateNotice([...SKILL_DOTS, ...GRADE_DOTS]);
  }

  onTabbarTap(profession: Profession): void {
    this.showPage(profession, this.grade);
  }

  private showPage(profession: Profession, grade: Grade): void {
    const isOtherPage = grade !== this.grade || profession !== this.profession;
    if (isOtherPage) this.type = grade === Grade.Junior ? 1 : GuildModule.JuniorMaxType + 1;
    this.profession = profession;
    this.grade = grade;
    const { top_bg, effect, emblem, profession_lb, progress } = this.ui;
    const { tint, light } = LOOKS[profession]!;
    top_bg.source = `guild/new_ui/kejizhongxin_img_beijing0${grade + 1}`;
    top_bg.node.color = tint;
    effect.repeat(`ui_kejizhongxin_${light}`);
    emblem.source = PROFESSION_CONFIG[profession].tabIcon;
    progress.node.active = grade === Grade.Junior;
    profession_lb.string = i18n(PROFESSION_CONFIG[profession].name);
    this.draw();
  }

  private slotOf(type: number): SkillSlot | undefined {
    const { _module, profession } = this;
    const curLevel = _module.getSkillLevel(profession, type);
    const first = _module.getSkillRow(profession, type, 1);
    return first && {
      iconPath: iconOf(first),
      maxLevel: _module.guildSkillCfg.getValue(profession)!.getValue(type)!.length,
      curLevel,
      canActive: !curLevel && _module.checkCondition(profession, type, 1),
      skillCfg: _module.getSkillRow(profession, type, curLevel || 1)!,
      nextSkillCfg: _module.getSkillRow(profession, type, curLevel + 1),
      isSelected: type === this.type,
    };
  }

  private itemOf(type: number): SkillItemForXLZXComp {
    return this.getElm(`_skillItem${type}`)!.getComponent(SkillItemForXLZXComp)!;
  }

  private draw(): void {
    let juniorLevels = 0;
    let maxJuniorLevels = 0;
    for (let type = 1; type <= SLOTS; type++) {
      const item = this.itemOf(type);
      const slot = this.slotOf(type);
      const grade = type <= GuildModule.JuniorMaxType ? Grade.Junior : Grade.Superior;
      item.node.active = !!slot && grade === this.grade;
      if (slot) item.data = slot;
      if (slot && grade === Grade.Junior) {
        juniorLevels += slot.curLevel;
        maxJuniorLevels += slot.maxLevel;
      }
    }
    this.ui.progress.setData({ max: maxJuniorLevels });
    this.ui.progress.curValue = juniorLevels;
    NoticeMgr.Ins.updateNotice(GRADE_DOTS);
    this.showSkill();
  }

  /** Shows the selected skill's bonus at the current and at the next level, and the price. */
  private showSkill(): void {
    const slot = this.slotOf(this.type);
    this.ui.detail.active = !!slot;
    if (!slot) return;
    const { skill_img, skill_name_lb, skill_level_lb, attrs, condition_lb, costs, learnBtn, learnMoreBtn } = this.ui;
    const { curLevel, maxLevel, canActive, skillCfg, nextSkillCfg } = slot;
    const isOpen = curLevel > 0 || canActive;
    skill_img.source = slot.iconPath;
    skill_name_lb.string = i18n(skillCfg.name);
    skill_level_lb.string = i18n`Lv.${curLevel}/${maxLevel}`;
    const bonusText = (type: number, row: GuildSkillLO): string =>
      `+${GeneralConfig.getAttrValueStr(type, new Map(row.attrAdd).get(type) ?? 0)}`;
    attrs.dataProvider = [...skillCfg.attrAdd].map(([type]): HeroAttr => {
      const bonuses: string[] = [];
      if (curLevel) bonuses.push(bonusText(type, skillCfg));
      if (nextSkillCfg) bonuses.push(bonusText(type, nextSkillCfg));
      return { type, directValue: bonuses.join(" → ") };
    });
    if (!nextSkillCfg) condition_lb.string = i18n("已满级");
    else condition_lb.string = isOpen ? "" : this.conditionOf(skillCfg);
    costs.active = !!nextSkillCfg && isOpen;
    const levelsAtOnce = Math.min(MAX_LEVELS_AT_ONCE, maxLevel - curLevel);
    learnMoreBtn.node.active = levelsAtOnce > 1;
    learnMoreBtn.string = i18n`学${levelsAtOnce}级`;
    learnBtn.cost = this.costOf(1);
    learnMoreBtn.cost = this.costOf(levelsAtOnce);
  }

  /** Returns the price of the selected skill's next levels. */
  private costOf(levelCount: number): Triple[] {
    const { _module, profession, type } = this;
    const level = _module.getSkillLevel(profession, type);
    const rows = Array.from({ length: levelCount }, (_, i) => _module.getSkillRow(profession, type, level + i + 1));
    return mergeAmounts(rows.flatMap((row) => row?.costs.triples ?? []));
  }

  private conditionOf({ condition, condition2 }: GuildSkillLO): string {
    const name = ([type, level]: readonly [number, number]): string =>
      `${i18n(this._module.getSkillRow(this.profession, type, 1)?.name ?? "")} ${i18n`Lv.${level}`}`;
    const requirements = (condition ?? []).map(name);
    const alternatives = (condition2 ?? []).map(name).join(" / ");
    if (alternatives) requirements.push(alternatives);
    return i18n`需要${requirements.join(i18n("、"))}`;
  }

  private learn(maxLevels: number): void {
    const { profession: professionType, type } = this;
    const slot = this.slotOf(type)!;
    const num = Math.min(maxLevels, slot.maxLevel - slot.curLevel);
    if (!EntityDataLoader.Ins.checkEnough(this.costOf(num))) return PopMgr.Ins.show(i18n("联盟贡献不足"));
    const buy = () => GuildSkillProxy.Ins.LearnGuildSkillRequest({ professionType, type, num });
    buyUnlessPending(`guild skill ${professionType} ${type}`, buy);
  }

  private reset(): void {
    const { _module, profession: professionType } = this;
    const learnedRows: GuildSkillLO[] = [];
    for (let type = 1; type <= SLOTS; type++) {
      const curLevel = _module.getSkillLevel(professionType, type);
      for (let level = 1; level <= curLevel; level++) learnedRows.push(_module.getSkillRow(professionType, type, level)!);
    }
    if (!learnedRows.length) return PopMgr.Ins.show(i18n("尚未学习任何技能"));
    openScreen("CommonResetView", {
      tip: i18n`重置${i18n(PROFESSION_CONFIG[professionType].name)}的全部技能，返还`,
      rewards: mergeAmounts(learnedRows.flatMap(({ costs }) => costs.triples)),
      cost: ConfigMgr.getConstJson<Triple[]>("GuildSkillResetCosts")?.[0],
      resetCB: () => GuildSkillProxy.Ins.ResetGuildSkillRequest({ professionType }),
    });
  }

  /** Whether a skill of a grade can be learned, unless the player has visited the training centre already. */
  private hasNews(grade: Grade): boolean {
    if (this._module.hasCloseGuildSkillView) return false;
    const firstType = grade === Grade.Junior ? 1 : GuildModule.JuniorMaxType + 1;
    const lastType = grade === Grade.Junior ? GuildModule.JuniorMaxType : SLOTS;
    for (let type = firstType; type <= lastType; type++) {
      const slot = this.slotOf(type);
      const isOpen = !!slot && (slot.curLevel > 0 || slot.canActive);
      if (isOpen && slot.nextSkillCfg && this._module.checkEnough(slot.nextSkillCfg)) return true;
    }
    return false;
  }
}
