import { MagicalLO } from "@/config/equip";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { BaseItemType } from "@/core/constant/ClientEnum";
import { NodeRecordEventType } from "@/core/nodeRecord/NodeRecordEventType";
import { NodeRecordMgr } from "@/core/nodeRecord/NodeRecordMgr";
import type { Rect } from "@/engine/geometry";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import type { Magical_GameDef_S2C as Magical } from "@/proxy/proto/GameDefProto";
import { MagicalType_Magical_Enum as Kind } from "@/proxy/proto/MagicalProto";
import { customStars } from "../common/customStars";
import { BaseEntityDataLoader, type IEntityData } from "../common/entites/BaseEntityDataLoader";
import { BaseEntityParser } from "../common/entites/BaseEntityParser";
import { type BaseItemRenderData, LEVEL_PLACE, type StarInfo } from "../common/entites/BaseItemRenderData";
import { EntityActionType } from "../common/entites/EntityActionType";
import { RegisterEntityLoader } from "../common/entites/EntityDataLoader";
import { RegisterEntityParser } from "../common/entites/EntityDataParser";
import { openScreen } from "../common/openScreen";
import { countOf } from "../common/stacks";
import { MagicalModule } from "./MagicalModule";

@RegisterEntityLoader(Entity.EEntityTypeMagical)
export class MagicalDataLoader extends BaseEntityDataLoader<Magical> {
  static of(treasure: Magical): MagicalDataLoader {
    const { code = 0, num = 1, uuid } = treasure;
    return new MagicalDataLoader({ type: Entity.EEntityTypeMagical, code, num, uuid, originData: treasure });
  }

  get config(): MagicalLO | null {
    return MagicalLO.get(this.code);
  }

  get level(): number {
    return this.originData?.level ?? 0;
  }

  get starLevel(): number {
    return this.originData?.starLevel ?? 0;
  }

  /** How many treasures of its kind nobody wears. */
  get hasNum(): number {
    return countOf(MagicalModule.Ins.treasures.filter(({ code, heroUuid }) => code === this.code && !heroUuid));
  }

  /** Reforming adds stars of another colour. */
  get starInfo(): StarInfo {
    const reformed = customStars(this.originData?.reformStar ?? 0, "common_img_xxlan", "ui_xxx");
    return { starLevel: this.starLevel, gap: GeneralConfig.getHeroStarGapForBaseItem(), ...reformed };
  }

  override getItemRenderData(itemType: BaseItemType): BaseItemRenderData {
    const data = super.getItemRenderData(itemType);
    if (itemType === BaseItemType.Normal) data.nameColor = 0xffffff;
    data.starInfo = this.starInfo;
    data.levelPos = LEVEL_PLACE;
    if (this.level) data.level = this.level;
    return data;
  }

  /** Opens the details of a treasure that the player owns, and the handbook for others. */
  override showDetails(action = EntityActionType.Detial_User, area?: Rect): void {
    const { uuid: myMagicalUuid } = this.originData ?? {};
    if (this.config?.type !== Number(Kind.Normal)) super.showDetails(action, area);
    else if (MagicalModule.Ins.getMagical(myMagicalUuid)) openScreen("MagicalDetailPanel", { myMagicalUuid, showGoWearBtn: true });
    else openScreen("HandBookMagicalDetailView", { magicalCode: this.code });
  }

  protected override findHeld({ uuid }: IEntityData): Magical | undefined {
    return MagicalModule.Ins.getMagical(uuid);
  }
}

@RegisterEntityParser(Entity.EEntityTypeMagical)
export class MagicalEntityParser extends BaseEntityParser<Magical> {
  /** A full list that came after the reward includes it. */
  override handleClientReward(): void {
    NodeRecordMgr.Ins.dispatchEvent(NodeRecordEventType.AddItem, this.entity);
    if (this.updateNumber > MagicalModule.Ins.listUpdateNumber) MagicalModule.Ins.changeNum(this.record, this.record.num ?? 1);
  }

  override handleClientCost(): void {
    MagicalModule.Ins.changeNum(this.record, -(this.record.num ?? 1));
  }
}
