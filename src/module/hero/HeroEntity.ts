import { AvatarLO, HeroLO } from "@/config/hero";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import type { BaseItemType } from "@/core/constant/ClientEnum";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import type { Hero_GameDef_S2C, HeroCostInfo_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import { SECTION_STEPS } from "@/rules/heroTransform";
import { customStars } from "../common/customStars";
import { BaseEntityDataLoader, type IEntityData } from "../common/entites/BaseEntityDataLoader";
import { BaseEntityParser } from "../common/entites/BaseEntityParser";
import { type BaseItemRenderData, LEVEL_PLACE, type StarInfo } from "../common/entites/BaseItemRenderData";
import { RegisterEntityLoader } from "../common/entites/EntityDataLoader";
import { RegisterEntityParser } from "../common/entites/EntityDataParser";
import { openScreen } from "../common/openScreen";
import { HeroModule } from "./HeroModule";

/** Returns the special stars for finished sections of a transformation. */
export function transformStars(transformLevel = 0, big = false): Pick<StarInfo, "customStarImg" | "customStarEffect"> {
  const sections = Math.floor(transformLevel / SECTION_STEPS);
  return big ? customStars(sections, "common_img_dxxlan_01", "ui_daxing") : customStars(sections, "common_img_dxxlan", "ui_xiaoxing");
}

@RegisterEntityLoader(Entity.EEntityTypeHero)
export class HeroDataLoader extends BaseEntityDataLoader<Hero_GameDef_S2C> {
  /** The code of a skin to show in place of the hero's own look. */
  showAvatar = 0;
  /** A level to show in place of the hero's own. */
  showLevel: number | undefined;
  /** Heroes aren't counted. */
  readonly hasNum = 0;

  static of(hero: Hero_GameDef_S2C): HeroDataLoader {
    return new HeroDataLoader({ type: Entity.EEntityTypeHero, code: hero.code ?? 0, originData: hero });
  }

  /** 1 if the player has this hero, with any number of stars. */
  override get heldNum(): number {
    return Number(HeroModule.Ins.hasHeroBySubType(this.config?.subType ?? 0));
  }

  get config(): HeroLO | null {
    return HeroLO.get(this.code);
  }

  get avatarConfig(): AvatarLO | null {
    return AvatarLO.get(this.showAvatar || this.originData?.dermaCode || this.config?.avatarCode || 0);
  }

  override get heroCode(): number {
    return this.code;
  }

  get pos(): number {
    return this.originData?.pos ?? 0;
  }

  get level(): number {
    return this.originData?.level ?? 0;
  }

  override get name(): string {
    return HeroModule.Ins.getHeroNameFromCode(this.code) ?? "";
  }

  override get desc(): string {
    return this.avatarConfig?.desc ?? "";
  }

  override get icon(): string {
    return this.avatar3;
  }

  get avatar3(): string {
    const { avatar3 } = this.avatarConfig ?? {};
    return avatar3 ? ResPathUtils.getShuzhiPath(avatar3) : "";
  }

  get originIcon(): string {
    return this.avatarConfig?.avatar ?? "";
  }

  get originModel(): string {
    return this.avatarConfig?.model ?? "";
  }

  /** Path of the skeleton. */
  get model(): string {
    const { originModel } = this;
    return ResPathUtils.getSkeletonPath(originModel);
  }

  starInfo(isBig = false): StarInfo {
    return { starLevel: this.config?.initStar ?? 0, isBig, ...transformStars(this.originData?.transformLevel, isBig) };
  }

  override getItemRenderData(itemType: BaseItemType): BaseItemRenderData {
    const { originData } = this;
    const level = this.showLevel ?? originData?.level ?? -1;
    const starInfo = { ...this.starInfo(), gap: GeneralConfig.getHeroStarGapForBaseItem() };
    const look = { iconScale: 1, level, levelPos: LEVEL_PLACE, starInfo, ...(originData && { num: undefined }) };
    return Object.assign(super.getItemRenderData(itemType), look);
  }

  /** Opens the details of an existing hero, or the handbook's page. */
  override showDetails(): void {
    if (this.originData) openScreen("CommonHeroInfoDetailView", { hero: this.originData });
    else openScreen("HandBookHeroDetailView", { code: this.heroCode });
  }

  protected override findHeld({ uuid }: IEntityData): Hero_GameDef_S2C | undefined {
    return HeroModule.Ins.getHero(uuid);
  }
}

@RegisterEntityParser(Entity.EEntityTypeHero)
export class HeroEntityParser extends BaseEntityParser<Hero_GameDef_S2C & HeroCostInfo_GameDef_S2C> {
  /** Only adds a missing hero: a reward that is taken late mustn't undo later changes. */
  override handleClientReward(): void {
    if (!HeroModule.Ins.getHero(this.record.uuid)) HeroModule.Ins.addHero(this.record);
  }

  override handleClientCost(): void {
    HeroModule.Ins.removeHero(this.record.uuid ?? "");
  }
}
