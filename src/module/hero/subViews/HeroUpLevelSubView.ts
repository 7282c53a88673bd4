import { pop } from "@/component/effects/pop";
import { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import { commonProgressBar } from "@/component/ui/commonProgressBar";
import { ListView } from "@/component/ui/list/ListView";
import { SkillBaseLO } from "@/config/battle";
import { HeroAwakeLO, HeroLO } from "@/config/hero";
import { PROFESSION_CONFIG, SKILL_CODE } from "@/core/constant/ClientEnum";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { BaseView } from "@/core/view/BaseView";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import type { Hero_GameDef_S2C as Hero } from "@/proxy/proto/GameDefProto";
import type { HeroProfessionType_Hero_Enum as Profession } from "@/proxy/proto/HeroProto";
import { EPropertyType_Property_Enum as Currency } from "@/proxy/proto/PropertyProto";
import { BagModule, BagModuleEventType } from "../../bag/BagModule";
import { BattleFormationModule } from "../../battleFormation/BattleFormationModule";
import { CommonModule, CommonModuleEventType } from "../../common/CommonModule";
import { openScreen } from "../../common/openScreen";
import { isAwakened, type SkillAwakeData } from "../../heroSkill/HeroSkillAwakeComp";
import { HeroDermaModule, HeroDermaModuleEventType } from "../../hero_derma/HeroDermaModule";
import { HeroDermaUtil } from "../../hero_derma/HeroDermaUtil";
import { NoticeMgr } from "../../notice/NoticeMgr";
import { PlayerModule } from "../../player/PlayerModule";
import { PlayerModuleEventType } from "../../player/PlayerModuleEventType";
import { WalletModule } from "../../wallet/WalletModule";
import { EHeroEventType } from "../EHeroEventType";
import { hasNewSkin } from "../heroMarks";
import { HeroModule } from "../HeroModule";
import { HeroUtils } from "../HeroUtils";
import { BASIC_ATTRS } from "../items/HeroUpgradeAttrItem";
import { showLevelUpgrade, upgradeLevel } from "../levelStep";
import { HeroAttrDetailView } from "../views/HeroAttrDetailView";

/** One of the player's own heroes, or another player's, which is read-only. */
export interface HeroSubject {
  hero?: Hero;
  myHeroUuid?: string;
  /** Id of the numbered team for which the player's hero is shown. */
  teamId?: number;
}

/** Returns the hero's record in the team, or else the usual one, as for a hero just added until the server answers. */
export const heroOf = ({ hero, myHeroUuid, teamId = 0 }: HeroSubject): Hero | undefined =>
  hero ?? BattleFormationModule.Ins.getTeamHero(teamId, myHeroUuid) ?? HeroModule.Ins.getHero(myHeroUuid);

/** Returns a hero's skills. Locked ones have the section that unlocks them. */
export function skillsOf({ code = 0, sectionLevel = 0, awakeLevel = 0 }: Hero): SkillAwakeData[] {
  const row = HeroLO.get(code);
  if (!row) return [];
  const awakening = HeroAwakeLO.rows.find((step) => step.subType === row.subType && step.awakeLevel === awakeLevel);
  return SKILL_CODE.flatMap((column, place) => {
    const skill = (awakening as Partial<HeroLO> | undefined)?.[column] || row[column];
    const section = row.skillUnlock?.[place] ?? 0;
    const unlock = section <= sectionLevel;
    const unlockTips = i18n`升至第${section}阶可解锁该技能`;
    // The first skill never awakens, the others one after the other.
    const levels = { heroCurAwakedLevel: awakeLevel, skillAwakeLevel: place || Infinity };
    return skill ? [{ code: skill, unlock, unlockTips, showSkillType: place > 0, isShowAwakeLb: isAwakened(levels), ...levels }] : [];
  });
}

/** Page with a hero's attributes and skills, and the next level. */
@RefClass
export class HeroUpLevelSubView extends bind(BaseView, {
  heroAttrs: ListView,
  heroSkills: ListView,
  heroAllAttrBtn: GameButton,
  upLevelBtn: ColorCostBtnComponent,
  maxLevelTips: GameLabel,
  profession: GameSprite,
  lb_level: GameLabel,
  bar: commonProgressBar,
  skillTale: Node,
  lb_skill: GameLabel,
  lb_skillDesc: GameLabel,
  skinBtn: GameButton,
  btn_void: GameButton,
}) {
  static override readonly demo = () => ({ myHeroUuid: HeroModule.Ins.getHeroBySubType(1001)?.uuid });

  override skinName = "hero/prefabs/subviews/heroUpLevelSubView";
  private subject: HeroSubject = {};
  private shownHero: Hero | undefined;

  override addEvents(): void {
    const { heroAllAttrBtn, upLevelBtn, skinBtn, btn_void } = this.ui;
    this.listen(HeroModule.Ins, EHeroEventType.HeroListUpdate, this.draw);
    this.listen(BagModule.Ins, BagModuleEventType.Update, this.draw);
    this.listen(WalletModule.Ins, Currency.EPropertyTypeGold, this.draw);
    this.listen(HeroDermaModule.Ins, HeroDermaModuleEventType.DermaInfoUpdate, this.draw);
    this.listen(PlayerModule.Ins, PlayerModuleEventType.LevelUp, this.draw);
    this.listen(CommonModule.Ins, CommonModuleEventType.UnlockTypeUpdate, this.draw);
    this.onPress(heroAllAttrBtn, () => openScreen(HeroAttrDetailView, { hero: this.hero }));
    this.onPress(upLevelBtn, () => upgradeLevel(() => this.hero, this.ui.heroAttrs.node));
    this.onPress(skinBtn, () => openScreen("HeroSkinPanel", { heroUuid: this.hero?.uuid }));
    this.onPress(btn_void, () => openScreen("HeroVoidBindPanel", { voidUuid: this.hero?.uuid }));
  }

  override updateView(subject: HeroSubject = {}): void {
    this.subject = subject;
    this.draw();
  }

  private get hero(): Hero | undefined {
    return heroOf(this.subject);
  }

  private draw(): void {
    const { hero } = this;
    if (!hero) return;
    const { heroAttrs, heroSkills, upLevelBtn, maxLevelTips, profession, lb_level, bar, skinBtn, btn_void } = this.ui;
    const isMine = !this.subject.hero;
    // A hero in a numbered team has the level of the hero that it stands in for.
    const canTrain = isMine && !this.subject.teamId;
    heroAttrs.dataProvider = BASIC_ATTRS.map((type) => ({ type, value: hero.attr?.getValue(type), owner: hero.uuid }));
    heroSkills.dataProvider = skillsOf(hero);
    const { uuid, level = 1 } = hero;
    if (uuid && uuid === this.shownHero?.uuid && level > (this.shownHero.level ?? 1)) pop(lb_level.node, 1);
    this.shownHero = hero;
    profession.source = PROFESSION_CONFIG[HeroUtils.getProfession(hero) as Profession].icon;
    lb_level.string = i18n`Lv.${level}`;
    bar.init(level, HeroUtils.getHeroMaxLevel(hero));
    this.showMainSkill(hero, !canTrain);
    const hasStep = showLevelUpgrade(upLevelBtn, hero);
    upLevelBtn.node.active = canTrain && hasStep;
    maxLevelTips.node.active = isMine && !hasStep;
    NoticeMgr.Ins.setNoticeImg(upLevelBtn.node, canTrain && HeroModule.Ins.isHeroCanUpLevelOrUpSection(hero), { x: 122, y: 34 }, 0.8);
    skinBtn.node.active = canTrain && HeroDermaUtil.getHeroSkinCfgsByCode(hero.code ?? 0).length > 0;
    NoticeMgr.Ins.setNoticeImg(skinBtn.node, canTrain && hasNewSkin(hero), { x: 70, y: 26 }, 0.8);
    btn_void.node.active = isMine && HeroModule.Ins.isVoidHero(hero) && UnlockMgr.Ins.checkPass(Feature.HeroVoid).allow;
  }

  /** Describes the hero's main skill where there is room, as no upgrade is possible. */
  private showMainSkill(hero: Hero, hasRoom: boolean): void {
    const { skillTale, lb_skill, lb_skillDesc } = this.ui;
    const [, mainSkill] = skillsOf(hero);
    const skill = SkillBaseLO.get(mainSkill?.code ?? 0);
    skillTale.active = hasRoom && !!skill;
    lb_skill.string = skill?.name ?? "";
    lb_skillDesc.string = skill?.desc ?? "";
  }
}
