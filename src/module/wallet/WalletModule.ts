import { BaseModule, type LoginData } from "@/core/manager/BaseModule";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { ins } from "@/extension/basecore/state";
import { SocketMgr } from "@/extension/socket/SocketMgr";
import { EnumUtils } from "@/extension/utils/EnumUtils";
import { EPropertyType_Property_Enum as Currency } from "@/proxy/proto/PropertyProto";
import type { PlayerMoney_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import { nextUpdateNumber } from "../common/entites/updateNumber";

/** The player's currencies. A change dispatches the currency's code as event. */
@MVCRegister
export class WalletModule extends BaseModule {
  static get Ins(): WalletModule {
    return ins(WalletModule);
  }

  declare readonly events: { [currency: number]: [] };

  private readonly amounts = new Map<number, number>();
  /** Number of the last full update, which includes all rewards with lower numbers. */
  updateDataDt = 0;

  getCurrency(code: number): number {
    return this.amounts.get(code) ?? 0;
  }

  setCurrency(code: number, amount: number): void {
    this.amounts.set(code, amount);
    this.dispatchEvent(code);
  }

  override onPlayerData({ playerInfo }: LoginData): void {
    this.updateForm(playerInfo?.playerMoney, false);
  }

  /** Sets all amounts; with `notify`, dispatches an event for every currency, changed or not. */
  updateForm(record: PlayerMoney_GameDef_S2C | undefined, notify = true): void {
    if (!record?.money?.length || SocketMgr.Ins.isAlreadyApplied) return;
    record.money.forEach((amount, index) => this.setCurrency(index + 1, amount));
    if (notify) EnumUtils.getValues(Currency).forEach((code) => this.dispatchEvent(code));
    this.updateDataDt = nextUpdateNumber();
  }
}
