import { RuneLO } from "@/config/equip";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import type { BaseItemType } from "@/core/constant/ClientEnum";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import type { Rune_GameDef_S2C as Rune } from "@/proxy/proto/GameDefProto";
import { BaseEntityDataLoader, type IEntityData } from "../common/entites/BaseEntityDataLoader";
import { BaseEntityParser } from "../common/entites/BaseEntityParser";
import type { BaseItemRenderData } from "../common/entites/BaseItemRenderData";
import { EntityActionType } from "../common/entites/EntityActionType";
import { RegisterEntityLoader } from "../common/entites/EntityDataLoader";
import { RegisterEntityParser } from "../common/entites/EntityDataParser";
import { openScreen } from "../common/openScreen";
import { baseAttrs, chosenAttrs } from "./runeAttrs";
import { RuneModule } from "./RuneModule";

@RegisterEntityLoader(Entity.EEntityTypeRune)
export class HeroRuneDataLoader extends BaseEntityDataLoader<Rune> {
  static of(rune: Rune): HeroRuneDataLoader {
    return new HeroRuneDataLoader({ type: Entity.EEntityTypeRune, code: rune.code ?? 0, num: rune.num, uuid: rune.uuid, originData: rune });
  }

  get config(): RuneLO | null {
    return RuneLO.get(this.code);
  }

  get hasNum(): number {
    return this.originData?.num ?? 1;
  }

  /** How many runes of its kind nobody wears. */
  override get heldNum(): number {
    return RuneModule.Ins.getBagRuneNumByCode(this.code);
  }

  override get desc(): string {
    const rune = this.originData ?? { code: this.code };
    const attrs = [...baseAttrs(rune), ...chosenAttrs(rune)];
    return attrs.map(([type, value]) => `${GeneralConfig.getAttrName(type)} +${GeneralConfig.getAttrValueStr(type, value)}`).join("  ");
  }

  /** Only the best runes glow. */
  get effectAnim(): string {
    return this.config?.cartoon ?? "";
  }

  get effectSource(): string {
    return this.effectAnim && `rune/spine_fwhc/ui_fuwentubiao_faguang/${this.effectAnim}`;
  }

  override getItemRenderData(itemType: BaseItemType): BaseItemRenderData {
    const { effectSource: effect, effectAnim } = this;
    return Object.assign(super.getItemRenderData(itemType), { runeLevel: this.config?.level ?? -1, effect, effectAnim });
  }

  override hasDetails(action: EntityActionType): boolean {
    return action !== EntityActionType.Detial_Reward;
  }

  override showDetails(action = EntityActionType.Detial_User): void {
    if (this.hasDetails(action)) openScreen("RuneDetailView", { code: this.code, runeData: this.originData });
  }

  protected override findHeld({ uuid }: IEntityData): Rune | undefined {
    return RuneModule.Ins.getRuneByUuid(uuid);
  }
}

@RegisterEntityParser(Entity.EEntityTypeRune)
export class HeroRuneEntityParser extends BaseEntityParser<Rune> {
  /** A full list that came after the reward includes it. */
  override handleClientReward(): void {
    if (this.updateNumber > RuneModule.Ins.listUpdateNumber) RuneModule.Ins.updateRewrdAndCostItem(this.record);
  }

  override handleClientCost(): void {
    RuneModule.Ins.updateRewrdAndCostItem({ ...this.record, num: -(this.record.num ?? 0) });
  }
}
