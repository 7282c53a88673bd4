import { LightMoveEffect } from "@/component/effects/LightMoveEffect";
import { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import { commonProgressBar } from "@/component/ui/commonProgressBar";
import { HeroDynamicModel } from "@/component/ui/HeroDynamicModel";
import { HeroStarComponent } from "@/component/ui/item/HeroStarComponent";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { NumberFormatUtils } from "@/core/utils/NumberFormatUtils";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { Hero_GameDef_S2C as Hero } from "@/proxy/proto/GameDefProto";
import { openScreen } from "../../common/openScreen";
import { NoticeMgr } from "../../notice/NoticeMgr";
import { NoticeType } from "../../notice/NoticeType";
import { PlayerModule } from "../../player/PlayerModule";
import { SummonerModule } from "../../summoner/SummonerModule";
import { SummonerUtils } from "../../summoner/SummonerUtils";
import { showTrainerUpgrade, upgradeTrainer } from "../../summoner/trainerStep";
import { HeroDataLoader } from "../HeroEntity";
import { hasOtherUpgrade } from "../heroMarks";
import { HeroModule } from "../HeroModule";
import { HeroUtils } from "../HeroUtils";
import { showLevelUpgrade, upgradeLevel } from "../levelStep";

/** A hero of the main team, or the trainer. */
export interface MainRow {
  /** Whether it's the trainer, who has no `heroInfo`. */
  isSelf?: boolean;
  heroInfo?: Hero;
  /** Whether the row has a darker background, as every other one. */
  showBg?: boolean;
}

interface Strength {
  color: number;
  level?: number;
  maxLevel: number;
  fightCap?: number;
}

const { Summoner_Upgrade_And_Upsection, Summoner_Destiny_Active, Summoner_Skin, Summoner_Tittle, HorseActRed } = NoticeType;
/** Red dots of the trainer, except for the next level. */
const TRAINER_DOTS = [Summoner_Destiny_Active, Summoner_Skin, Summoner_Tittle, HorseActRed];

/** Colour of the trainer's card. */
const TRAINER_COLOR = 7;

@RefClass
export class HeroMainViewItem extends bind(BaseComponent<MainRow>, {
  stripe: Node,
  card: GameSprite,
  model: HeroDynamicModel,
  lb_name: GameLabel,
  lb_level: GameLabel,
  bar: commonProgressBar,
  lb_power: GameLabel,
  stars: HeroStarComponent,
  btn_up: ColorCostBtnComponent,
  upLevelRed: Node,
  upStarRed: Node,
}) {
  override onEnable(): void {
    this.onPress(this, this.onTap);
    this.onPress(this.ui.btn_up, () => {
      if (this.data.heroInfo) upgradeLevel(() => this.data.heroInfo, this.ui.model.node);
      else upgradeTrainer(this.ui.model.node);
    });
  }

  override setData(row: MainRow): void {
    super.setData(row);
    const { stripe, stars, btn_up } = this.ui;
    const { heroInfo: hero, showBg } = row;
    stripe.active = !!showBg;
    stars.node.active = !!hero;
    if (hero) this.showHero(hero);
    else this.showTrainer();
    btn_up.isTappedInRow = !hero;
    btn_up.node.active = hero ? showLevelUpgrade(btn_up, hero) : showTrainerUpgrade(btn_up);
    // The button shines if the next section is due.
    btn_up.getComponent(LightMoveEffect)!.enabled = btn_up.color === BTN_COLOR.PURPLE;
    this.updateRed();
  }

  private showHero(hero: Hero): void {
    const { model, lb_name, stars } = this.ui;
    const loader = HeroDataLoader.of(hero);
    model.model = loader.model;
    lb_name.string = loader.name + HeroUtils.getHeroNameSuffix(hero);
    stars.data = loader.starInfo();
    this.showStrength({ color: loader.color, level: hero.level, maxLevel: HeroUtils.getHeroMaxLevel(hero), fightCap: hero.fightCap });
  }

  private showTrainer(): void {
    const { model, lb_name } = this.ui;
    const { playerInfo } = PlayerModule.Ins;
    const { level, info } = SummonerModule.Ins;
    model.model = SummonerUtils.getSummonerSkinPath();
    lb_name.string = playerInfo?.name ?? "";
    const maxLevel = SummonerUtils.getSectionMaxLevel(info?.sectionLevel ?? 0);
    this.showStrength({ color: TRAINER_COLOR, level, maxLevel, fightCap: playerInfo?.fightCap });
  }

  private showStrength({ color, level = 1, maxLevel, fightCap = 0 }: Strength): void {
    const { card, lb_level, bar, lb_power } = this.ui;
    card.source = HeroUtils.getHeroMainItemBgByColor(color).replace(".png", "");
    lb_level.string = i18n`Lv.${level}`;
    bar.init(level, maxLevel);
    lb_power.string = NumberFormatUtils.formatNumStyle1(fightCap);
  }

  updateRed(): void {
    const { heroInfo } = this.data;
    const { upLevelRed, upStarRed } = this.ui;
    const hasDot = (key: number): boolean => NoticeMgr.Ins.isNoticeShow(key);
    // These red dots would change only in the next frames.
    if (!heroInfo) NoticeMgr.Ins.updateNotice([Summoner_Upgrade_And_Upsection, ...TRAINER_DOTS]);
    upLevelRed.active = heroInfo ? HeroModule.Ins.isHeroCanUpLevelOrUpSection(heroInfo) : hasDot(Summoner_Upgrade_And_Upsection);
    upStarRed.active = heroInfo ? hasOtherUpgrade(heroInfo) : TRAINER_DOTS.some(hasDot);
  }

  private onTap(): void {
    const { heroInfo: hero, isSelf } = this.data;
    if (isSelf) openScreen("SummonerMainPanel");
    else openScreen("HeroQuickTrainView", { hero, heroList: HeroModule.Ins.getOnPosHerosInfo() });
  }
}
