import { HeroDynamicModel } from "@/component/ui/HeroDynamicModel";
import { HeroStarComponent } from "@/component/ui/item/HeroStarComponent";
import { HeroLO } from "@/config/hero";
import { PROFESSION_CONFIG } from "@/core/constant/ClientEnum";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import type { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import type { GameLabel } from "@/extension/game/GameLabel";
import { MODEL_QUALITY } from "@/extension/game/GameSpine";
import type { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import type { HeroProfessionType_Hero_Enum as Profession } from "@/proxy/proto/HeroProto";
import type { ShownHero } from "../formationSelecter/IFormationSelecter";
import { HeroDataLoader, transformStars } from "../HeroEntity";
import { HeroUtils } from "../HeroUtils";

/** Textures behind the stars, by colour. */
const STAR_BG: Record<number, string> = { 4: "common_img_bzzise", 5: "common_img_cengse", 6: "common_img_hongse", 7: "common_img_jinse" };
const MODEL_SCALE = 0.56;
const STAR_GAP = -10;

/** A position of a team: its hero, or a place to fill. */
@RefClass
export class HeroFormationViewHeroFormationItemComponent extends BaseComponent<{ hero?: ShownHero }> {
  base: GameSprite | null = null;
  infoGroup: Node | null = null;
  heroLevel: GameLabel | null = null;
  heroProfession: GameSprite | null = null;
  heroName: GameLabel | null = null;
  heroStarNode: Node | null = null;
  heroNode: Node | null = null;
  starBg: GameSprite | null = null;
  flipX = false;

  hasHero(): boolean {
    return !!this.data?.hero;
  }

  hideModel(): void {
    this.infoGroup!.scaleX = 0;
  }

  returnToNormal(): void {
    this.setData(this.data);
  }

  /** While players are matched, positions look the same. */
  setMatchState(): void {}

  override setData(data: { hero?: ShownHero }): void {
    super.setData(data);
    const { hero } = data;
    this.base!.source = hero ? "" : "hero/ui/formation/bz_img_tianjia";
    this.infoGroup!.scaleX = hero ? 1 : 0;
    const row = HeroLO.get(hero?.code ?? 0);
    if (hero && row) this.show(hero, row);
  }

  private show(hero: ShownHero, row: HeroLO): void {
    const loader = new HeroDataLoader({ type: Entity.EEntityTypeHero, code: row.code });
    loader.showAvatar = hero.dermaCode ?? 0;
    const model = this.heroNode!.getComponent(HeroDynamicModel)!;
    model.qualityLevel = MODEL_QUALITY.LOW;
    model.node.scaleY = MODEL_SCALE;
    model.node.scaleX = this.flipX ? -MODEL_SCALE : MODEL_SCALE;
    // An unchanged model goes on with its animation.
    if (model.model !== loader.model) model.model = loader.model;
    this.heroLevel!.string = i18n`Lv.${hero.level ?? 1}`;
    this.heroProfession!.source = PROFESSION_CONFIG[(hero.profession || row.profession) as Profession].smallIcon;
    this.heroName!.string = loader.name + HeroUtils.getHeroNameSuffix(hero.sectionLevel);
    const stars = this.heroStarNode!.getComponent(HeroStarComponent)!;
    stars.setGap(STAR_GAP);
    stars.data = { starLevel: row.initStar, ...transformStars(hero.transformLevel) };
    const texture = STAR_BG[row.color];
    this.starBg!.source = texture ? ResPathUtils.getCommonTexturePath(`common/${texture}`) : "hero/new_ui/formation/bz_img_xingxingdi";
  }
}
