import { PropertyColorLO } from "@/config/item";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { BaseEntityDataLoader } from "../common/entites/BaseEntityDataLoader";
import { BaseEntityParser } from "../common/entites/BaseEntityParser";
import { RegisterEntityLoader } from "../common/entites/EntityDataLoader";
import { RegisterEntityParser } from "../common/entites/EntityDataParser";
import { WalletModule } from "./WalletModule";

/** What has no table of its own: currencies and experience. */
export abstract class PropertyDataLoader extends BaseEntityDataLoader {
  get config(): PropertyColorLO {
    const { row, code } = this;
    if (!row) throw new Error(`货币配置不存在 code: ${code}`);
    return row;
  }

  protected get row(): PropertyColorLO | undefined {
    return PropertyColorLO.find(this.type, this.code);
  }

  get name(): string {
    return this.config.name;
  }

  get desc(): string {
    return this.config.desc;
  }

  get icon(): string {
    return ResPathUtils.getShuzhiPath(this.config.icon);
  }

  get color(): number {
    return this.config.color;
  }
}

@RegisterEntityLoader(Entity.EEntityTypeMoney)
export class CurrencyDataLoader extends PropertyDataLoader {
  /** Some currencies pay for each other. */
  get hasNum(): number {
    const other = this.row?.re_code;
    return WalletModule.Ins.getCurrency(this.code) + (other ? WalletModule.Ins.getCurrency(other) : 0);
  }
}

@RegisterEntityParser(Entity.EEntityTypeMoney)
export class CurrencyEntityParser extends BaseEntityParser {
  handleClientReward(): void {
    this.change(this.entity.num);
  }

  handleClientCost(): void {
    this.change(-this.entity.num);
  }

  private change(amount: number): void {
    const wallet = WalletModule.Ins;
    const { code } = this.entity;
    if (this.turn > wallet.updateDataDt) wallet.setCurrency(code, wallet.getCurrency(code) + amount);
  }
}
