import { HeroArtifactLO } from "@/config/heroArtifact";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import type { HeroArtifact_GameDef_S2C as Toy } from "@/proxy/proto/GameDefProto";
import { BaseEntityDataLoader, type IEntityData } from "../common/entites/BaseEntityDataLoader";
import { BaseEntityParser } from "../common/entites/BaseEntityParser";
import { RegisterEntityLoader } from "../common/entites/EntityDataLoader";
import { RegisterEntityParser } from "../common/entites/EntityDataParser";
import { HeroArtifactModule } from "./HeroArtifactModule";

@RegisterEntityLoader(Entity.EEntityTypeHeroArtifact)
export class HeroArtifactLoader extends BaseEntityDataLoader<Toy> {
  get config(): HeroArtifactLO | null {
    return HeroArtifactLO.get(this.code);
  }

  get hasNum(): number {
    return HeroArtifactModule.Ins.getToyCanUseNum(this.code);
  }

  protected override findHeld({ uuid }: IEntityData): Toy | undefined {
    return HeroArtifactModule.Ins.getArtifact(uuid);
  }
}

/** The server tells of every change of the toys itself: a reward is only shown. */
@RegisterEntityParser(Entity.EEntityTypeHeroArtifact)
export class HeroArtifactEntityParser extends BaseEntityParser<Toy> {}
