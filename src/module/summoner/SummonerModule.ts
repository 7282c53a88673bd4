import { BaseModule } from "@/core/manager/BaseModule";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { ins } from "@/extension/basecore/state";
import type { Summoner_GameDef_S2C } from "@/proxy/proto/GameDefProto";

/** The trainer who leads the heroes. */
@MVCRegister
export class SummonerModule extends BaseModule {
  static get Ins(): SummonerModule {
    return ins(SummonerModule);
  }

  /** None before the server has told. */
  info: Summoner_GameDef_S2C | undefined;
}
