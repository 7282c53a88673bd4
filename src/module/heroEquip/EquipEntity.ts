import { EquipLO } from "@/config/equip";
import type { BaseItemType } from "@/core/constant/ClientEnum";
import type { Rect } from "@/engine/geometry";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import type { Equip_GameDef_S2C as Equip } from "@/proxy/proto/GameDefProto";
import { BaseEntityDataLoader, type IEntityData } from "../common/entites/BaseEntityDataLoader";
import { BaseEntityParser } from "../common/entites/BaseEntityParser";
import type { BaseItemRenderData } from "../common/entites/BaseItemRenderData";
import type { EntityActionType } from "../common/entites/EntityActionType";
import { RegisterEntityLoader } from "../common/entites/EntityDataLoader";
import { RegisterEntityParser } from "../common/entites/EntityDataParser";
import { openScreen } from "../common/openScreen";
import { HeroEquipModule } from "./HeroEquipModule";
import { HeroEquipUtils } from "./HeroEquipUtils";

/** A piece of equipment. Its section determines name and colour. */
@RegisterEntityLoader(Entity.EEntityTypeEquip)
export class HeroEquipDataLoader extends BaseEntityDataLoader<Equip> {
  /** Equipment isn't counted. */
  readonly hasNum = 0;

  static of(piece: Equip): HeroEquipDataLoader {
    return new HeroEquipDataLoader({ type: Entity.EEntityTypeEquip, code: piece.code ?? 0, uuid: piece.uuid, originData: piece });
  }

  get config(): { name: string; color: number; icon: string; desc: string } | undefined {
    const row = EquipLO.get(this.code);
    const section = HeroEquipUtils.getEquipSectionCostCfg(this.code, this.originData?.sectionLevel);
    return row && section ? { name: section.name, color: section.color, icon: row.icon, desc: row.desc } : undefined;
  }

  override getItemRenderData(itemType: BaseItemType): BaseItemRenderData {
    return Object.assign(super.getItemRenderData(itemType), { level: this.originData?.level || -1 });
  }

  override showDetails(action?: EntityActionType, posInfo?: Rect): void {
    if (this.originData) openScreen("HeroEquipDetailView", { equip: this.originData, posInfo });
    else super.showDetails(action, posInfo);
  }

  protected override findHeld({ uuid }: IEntityData): Equip | undefined {
    return HeroEquipModule.Ins.getEquipByUuid(uuid);
  }
}

@RegisterEntityParser(Entity.EEntityTypeEquip)
export class HeroEquipEntityParser extends BaseEntityParser<Equip> {
  override handleClientReward(): void {
    HeroEquipModule.Ins.update([this.record]);
  }

  override handleClientCost(): void {
    HeroEquipModule.Ins.remove(this.record.uuid);
  }
}
