import { SummonerTitleLO } from "@/config/summoner";
import type { BaseItemType } from "@/core/constant/ClientEnum";
import { i18n } from "@/extension/language/i18n";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import type { SummonerTitle_GameDef_S2C as Title } from "@/proxy/proto/GameDefProto";
import { BaseEntityDataLoader } from "../common/entites/BaseEntityDataLoader";
import { BaseEntityParser } from "../common/entites/BaseEntityParser";
import type { BaseItemRenderData } from "../common/entites/BaseItemRenderData";
import type { IEntityDataLoader } from "../common/entites/entities";
import { RegisterEntityLoader } from "../common/entites/EntityDataLoader";
import { RegisterEntityParser } from "../common/entites/EntityDataParser";
import { EntityLO } from "../common/entites/EntityLO";
import { SummonerTittleModule } from "./SummonerTittleModule";

/** A title as an item. Screens that offer titles draw their badges. */
@RegisterEntityLoader(Entity.EEntityTypeSummonerTitle)
class TittleLoader extends BaseEntityDataLoader {
  get config(): { name: string; color: number; icon: string } | undefined {
    const row = SummonerTitleLO.get(this.code);
    return row ? { name: i18n(row.Name), color: row.color, icon: row.titleIcon } : undefined;
  }

  get hasNum(): number {
    return SummonerTittleModule.Ins.getTittleByCode(this.code) ? 1 : 0;
  }

  /** A badge is twice as wide as other pictures. */
  override getItemRenderData(itemType: BaseItemType): BaseItemRenderData {
    return Object.assign(super.getItemRenderData(itemType), { num: undefined, iconScale: 0.55 });
  }
}

@RegisterEntityParser(Entity.EEntityTypeSummonerTitle)
export class SummonerTittleEntityParser extends BaseEntityParser<Title & { num?: number }> {
  override get entity(): EntityLO {
    const { uuid = "", code, num = 1 } = this.record;
    return new EntityLO(this.type, code ?? SummonerTittleModule.Ins.getTittle(uuid)?.code ?? 0, num);
  }

  override get loader(): IEntityDataLoader {
    return new TittleLoader(this.entity);
  }

  override handleClientReward(): void {
    if (this.record.uuid && this.record.code) SummonerTittleModule.Ins.updateTittleRewrd(this.record);
  }

  override handleClientCost(): void {
    SummonerTittleModule.Ins.updateTittleCost(this.record);
  }
}
