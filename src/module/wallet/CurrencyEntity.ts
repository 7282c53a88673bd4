import { PropertyColorLO } from "@/config/item";
import { Undo } from "@/extension/basecore/Undo";
import { LogMgr } from "@/extension/log/LogMgr";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { BaseEntityDataLoader } from "../common/entites/BaseEntityDataLoader";
import { BaseEntityParser } from "../common/entites/BaseEntityParser";
import { RegisterEntityLoader } from "../common/entites/EntityDataLoader";
import { RegisterEntityParser } from "../common/entites/EntityDataParser";
import { WalletModule } from "./WalletModule";

/** Currencies and experience, which have no own table. */
export abstract class PropertyDataLoader extends BaseEntityDataLoader {
  get config(): PropertyColorLO {
    const { row, code } = this;
    if (!row) throw new Error(`货币配置不存在 code: ${code}`);
    return row;
  }

  /** Screens do without an unknown one, as without an unknown item. */
  protected override get shownRow(): PropertyColorLO | undefined {
    try {
      return this.config;
    } catch (error) {
      LogMgr.logError(error);
      return undefined;
    }
  }

  protected get row(): PropertyColorLO | undefined {
    return PropertyColorLO.find(this.type, this.code);
  }
}

@RegisterEntityLoader(Entity.EEntityTypeMoney)
export class CurrencyDataLoader extends PropertyDataLoader {
  get hasNum(): number {
    const { standIn } = this;
    return WalletModule.Ins.getCurrency(this.code) + (standIn ? WalletModule.Ins.getCurrency(standIn) : 0);
  }

  get standIn(): number | undefined {
    return this.row?.re_code || undefined;
  }

  override watchHeldNum(act: () => void): () => void {
    const { code, standIn } = this;
    const undo = new Undo();
    undo.listen(this, WalletModule.Ins, standIn ? [code, standIn] : [code], act);
    return () => undo.run();
  }
}

@RegisterEntityParser(Entity.EEntityTypeMoney)
export class CurrencyEntityParser extends BaseEntityParser {
  override handleClientReward(): void {
    this.change(this.entity.num);
  }

  override handleClientCost(): void {
    this.change(-this.entity.num);
  }

  private change(amount: number): void {
    const wallet = WalletModule.Ins;
    const { code } = this.entity;
    if (this.updateNumber > wallet.updateDataDt) wallet.setCurrency(code, wallet.getCurrency(code) + amount);
  }
}
