import { CreepLO } from "@/config/battle";
import { HeroLO } from "@/config/hero";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { RegisterEntityLoader } from "../common/entites/EntityDataLoader";
import { HeroDataLoader } from "../hero/HeroEntity";

/** An enemy, which looks like the hero that its row names. */
@RegisterEntityLoader(Entity.EEntityTypeCreep)
export class CreepDataLoader extends HeroDataLoader {
  override get config(): HeroLO | null {
    return HeroLO.get(this.heroCode);
  }

  override get heroCode(): number {
    return CreepLO.get(this.code)?.heroId ?? 0;
  }

  protected override findHeld(): undefined {
    return undefined;
  }
}
