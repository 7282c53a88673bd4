import { HeroArtifactLO } from "@/config/heroArtifact";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import type { BaseItemType } from "@/core/constant/ClientEnum";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import type { HeroArtifact_GameDef_S2C as Toy } from "@/proxy/proto/GameDefProto";
import { customStars } from "../common/customStars";
import { BaseEntityDataLoader, type IEntityData } from "../common/entites/BaseEntityDataLoader";
import { BaseEntityParser } from "../common/entites/BaseEntityParser";
import { type BaseItemRenderData, LEVEL_PLACE, type StarInfo, STARS_LEFT } from "../common/entites/BaseItemRenderData";
import { RegisterEntityLoader } from "../common/entites/EntityDataLoader";
import { RegisterEntityParser } from "../common/entites/EntityDataParser";
import { openScreen } from "../common/openScreen";
import { HeroModule } from "../hero/HeroModule";
import { HeroArtifactModule } from "./HeroArtifactModule";

@RegisterEntityLoader(Entity.EEntityTypeHeroArtifact)
export class HeroArtifactDataLoader extends BaseEntityDataLoader<Toy> {
  static of(toy: Toy): HeroArtifactDataLoader {
    const { code = 0, num, uuid } = toy;
    return new HeroArtifactDataLoader({ type: Entity.EEntityTypeHeroArtifact, code, num, uuid, originData: toy });
  }

  get config(): HeroArtifactLO | null {
    return HeroArtifactLO.get(this.code);
  }

  get hasNum(): number {
    return HeroArtifactModule.Ins.getToyCanUseNum(this.code);
  }

  override get heroCode(): number | undefined {
    return HeroModule.Ins.getSomeHeroBySubType(this.config?.exType ?? 0)?.code;
  }

  get level(): number {
    return this.originData?.level ?? 0;
  }

  /** Every stage of its transformation turns a star blue. */
  get starInfo(): StarInfo {
    const stages = customStars(this.originData?.sectionLevel ?? 0, "common_img_xxlan", "ui_xxx");
    return { starLevel: this.config?.sectionLevel ?? 0, gap: GeneralConfig.getHeroStarGapForBaseItem(), ...stages };
  }

  override getItemRenderData(itemType: BaseItemType): BaseItemRenderData {
    const { level, starInfo } = this;
    return Object.assign(super.getItemRenderData(itemType), { starInfo, ...STARS_LEFT, levelPos: LEVEL_PLACE, level: level || -1 });
  }

  /** Opens the details of an existing toy, or the handbook's page. */
  override showDetails(): void {
    const { code: toyCode, originData: toyInfo } = this;
    openScreen("ToyDetailView", toyInfo ? { toyInfo, isNotShowBaptize: true } : { isHandBook: true, toyCode });
  }

  protected override findHeld({ uuid }: IEntityData): Toy | undefined {
    return HeroArtifactModule.Ins.getArtifact(uuid);
  }
}

/** Rewards are only shown, as the server sends all changes of toys separately. */
@RegisterEntityParser(Entity.EEntityTypeHeroArtifact)
export class HeroArtifactEntityParser extends BaseEntityParser<Toy> {}
