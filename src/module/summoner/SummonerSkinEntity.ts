import { AvatarLO } from "@/config/hero";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import type { SummonerDerma_GameDef_S2C as Skin } from "@/proxy/proto/GameDefProto";
import { BaseEntityParser } from "../common/entites/BaseEntityParser";
import { RegisterEntityLoader } from "../common/entites/EntityDataLoader";
import { RegisterEntityParser } from "../common/entites/EntityDataParser";
import { SkinLoader } from "../hero_derma/HeroDermaEntity";
import { SummonerSkinModule } from "./SummonerSkinModule";

@RegisterEntityLoader(Entity.EEntityTypeSummonerDerma)
export class SummonerSkinDataLoader extends SkinLoader<Skin> {
  override get desc(): string {
    return "";
  }

  get config(): AvatarLO | null {
    return AvatarLO.get(this.code);
  }

  get hasNum(): number {
    return this.originData ? 1 : this.num;
  }

  override get heldNum(): number {
    return this.originData ? 1 : 0;
  }

  protected override findHeld(): Skin | undefined {
    return SummonerSkinModule.Ins.getSkinByCode(this.code);
  }
}

@RegisterEntityParser(Entity.EEntityTypeSummonerDerma)
export class SummonerDermaEntityParser extends BaseEntityParser<Skin> {
  override handleClientReward(): void {
    SummonerSkinModule.Ins.updateRewrd(this.record);
  }
}
