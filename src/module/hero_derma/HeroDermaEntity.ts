import { AvatarLO, HeroDermaLO } from "@/config/hero";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import type { HeroDerma_GameDef_S2C as Skin } from "@/proxy/proto/GameDefProto";
import { BaseEntityDataLoader } from "../common/entites/BaseEntityDataLoader";
import { BaseEntityParser } from "../common/entites/BaseEntityParser";
import { RegisterEntityLoader } from "../common/entites/EntityDataLoader";
import { RegisterEntityParser } from "../common/entites/EntityDataParser";
import { HeroDermaModule } from "./HeroDermaModule";

/** A skin. Its code is also the code of its avatar. */
export abstract class SkinLoader<Held extends object> extends BaseEntityDataLoader<Held> {
  private get avatar(): AvatarLO | null {
    return AvatarLO.get(this.code);
  }

  override get name(): string {
    return this.avatar?.name ?? "";
  }

  override get color(): number {
    return this.avatar?.dermaColor ?? 0;
  }

  override get icon(): string {
    const { avatar3 } = this.avatar ?? {};
    return avatar3 ? ResPathUtils.getShuzhiPath(avatar3) : "";
  }

  override hasDetails(): boolean {
    return false;
  }

  override showDetails(): void {}
  override showGetWay(): void {}
}

@RegisterEntityLoader(Entity.EEntityTypeDerma)
export class HeroDermaLoader extends SkinLoader<Skin> {
  /** Skins aren't counted. */
  readonly hasNum = 0;

  override get heldNum(): number {
    return Number(!!this.originData);
  }

  get config(): HeroDermaLO | null {
    return HeroDermaLO.get(this.code);
  }

  protected override findHeld(): Skin | undefined {
    return HeroDermaModule.Ins.getDermaInfoByCode(this.code);
  }
}

@RegisterEntityParser(Entity.EEntityTypeDerma)
export class HeroDermaEntityParser extends BaseEntityParser<Skin> {
  override handleClientReward(): void {
    HeroDermaModule.Ins.addSkins([this.record]);
  }
}
