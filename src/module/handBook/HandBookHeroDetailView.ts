import { HeroDynamicModel } from "@/component/ui/HeroDynamicModel";
import { HeroStarComponent } from "@/component/ui/item/HeroStarComponent";
import { ListView } from "@/component/ui/list/ListView";
import { HeroLO, HeroUpgradeCostsLO } from "@/config/hero";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { COLOR_CONFIG, PROFESSION_CONFIG } from "@/core/constant/ClientEnum";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { BasePanel } from "@/core/view/BasePanel";
import { Dictionary } from "@/extension/basecore/Dictionary";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EAttrType_Battle_Enum as Attr } from "@/proxy/proto/BattleProto";
import type { EColorType_Common_Enum as Color } from "@/proxy/proto/CommonProto";
import type { HeroProfessionType_Hero_Enum as Profession } from "@/proxy/proto/HeroProto";
import { openScreen } from "../common/openScreen";
import { HeroModule } from "../hero/HeroModule";
import { HeroUtils } from "../hero/HeroUtils";
import { skillsOf } from "../hero/subViews/HeroUpLevelSubView";
import { HeroAttrDetailView } from "../hero/views/HeroAttrDetailView";
import { isAwakened, LAST_AWAKENING, type SkillAwakeData } from "../heroSkill/HeroSkillAwakeComp";

/** Values of `_type`. */
const FIRST_LEVEL = 1;
const MAX_LEVEL = 2;
/** Power for each point of an attribute. */
const POWER: Partial<Record<Attr, number>> = { [Attr.Atk]: 1, [Attr.Life]: 0.21, [Attr.Defence]: 0.76 };
/** A section high enough for all skills. */
const GROWN = { sectionLevel: 99 };

/** A hero at the first and at the highest level. */
@RefClass
export class HandBookHeroDetailView extends bind(BasePanel, {
  model: HeroDynamicModel,
  lb_name: GameLabel,
  lb_cv: GameLabel,
  lb_quality: GameLabel,
  profession: GameSprite,
  stars: HeroStarComponent,
  lb_level: GameLabel,
  lb_power: GameLabel,
  attrs: ListView,
  skills: ListView,
  btn_level: GameButton,
  lb_change: GameLabel,
  btn_all: GameButton,
}) {
  static override readonly demo = { code: 41000401 };

  override skinName = "handBook/prefabs/handBookHeroDetailView";
  private _code = 0;
  private _type = FIRST_LEVEL;

  override addEvents(): void {
    this.onPress(this.ui.btn_level, () => {
      this._type = this._type === MAX_LEVEL ? FIRST_LEVEL : MAX_LEVEL;
      this.updateDownPart();
    });
    this.onPress(this.ui.btn_all, () => {
      const attr = new Dictionary<number, number>();
      for (const [type, value] of this.values) attr.add(type, value);
      openScreen(HeroAttrDetailView, { hero: { code: this._code, attr } });
    });
  }

  override updateView({ code = 0 }: { code?: number } = {}): void {
    this._code = code;
    this._type = FIRST_LEVEL;
    const { model, lb_name, lb_cv, lb_quality, profession, stars, skills } = this.ui;
    const row = HeroLO.get(code);
    const avatar = HeroModule.Ins.getAvatorFromCode(code);
    if (!row || !avatar) return;
    model.model = ResPathUtils.getSkeletonPath(avatar.model);
    lb_name.string = avatar.name;
    lb_cv.string = HeroUtils.voiceActorOf(avatar);
    lb_quality.string = i18n(COLOR_CONFIG[row.color as Color]?.qualityName ?? "");
    profession.source = PROFESSION_CONFIG[row.profession as Profession].icon;
    stars.data = { starLevel: row.initStar };
    skills.dataProvider = skillsOf({ code, ...GROWN }).map((skill): SkillAwakeData => {
      // Each skill also shows its state after the last awakening.
      const awakened = { ...skill, isHandBook: true, heroSubType: row.subType, heroCurAwakedLevel: LAST_AWAKENING };
      return { ...awakened, isShowAwakeLb: !row.isVoidHero && isAwakened(awakened) };
    });
    this.updateDownPart();
  }

  private get level(): number {
    return this._type === MAX_LEVEL ? (HeroUpgradeCostsLO.rows.at(-1)?.level ?? 1) : 1;
  }

  private get values(): [type: Attr, value: number][] {
    const row = HeroLO.get(this._code);
    const growth = new Map(row?.upAttr);
    return (row?.baseAttr ?? []).map(([type, base]) => [type, base + (growth.get(type) ?? 0) * (this.level - 1)]);
  }

  private updateDownPart(): void {
    const { lb_level, lb_power, lb_change, attrs } = this.ui;
    const { values, level, _type } = this;
    // Percentages give no number, and don't count.
    const powers = values.map(([type, value]) => (POWER[type] ?? 0) * Number(GeneralConfig.getAttrValueStr(type, value, 0)));
    lb_level.string = i18n`${level}级`;
    lb_change.string = _type === MAX_LEVEL ? i18n("初始等级") : i18n("最高等级");
    lb_power.string = String(Math.floor(powers.reduce((sum, power) => sum + (power || 0), 0)));
    attrs.dataProvider = values.map(([type, value]) => ({ type, value, typeTxtColor: GeneralConfig.getAttrColor(type) }));
  }
}
