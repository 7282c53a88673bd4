import { BaseModule } from "@/core/manager/BaseModule";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { ins } from "@/extension/basecore/state";
import type { PlayerMoney_GameDef_S2C } from "@/proxy/proto/GameDefProto";

/** The player's currencies. */
@RefClass
@MVCRegister
export class WalletModule extends BaseModule {
  static get Ins(): WalletModule {
    return ins(WalletModule);
  }

  private money: PlayerMoney_GameDef_S2C | undefined;

  updateForm(money: PlayerMoney_GameDef_S2C, _showChange: boolean): void {
    this.money = money;
  }
}
