import { BaseModule } from "@/core/manager/BaseModule";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { ins } from "@/extension/basecore/state";
import type { SBattleInfoP_Battle_S2C, SBattleResultP_Battle_S2C } from "@/proxy/proto/BattleProto";

export enum BattleModuleEventType {
  /** Its uuid. */
  ReceiveNewBattle = 0,
  BossDescViewClose = 6,
}

/** How a feature wants a battle shown. */
export interface BattleCustomParamsVo {
  battleType?: number;
  enterType?: number;
  args?: Readonly<Record<string, unknown>>;
}

/** The battles that the server has resolved, until they have been shown. */
@MVCRegister
export class BattleModule extends BaseModule {
  static get Ins(): BattleModule {
    return ins(BattleModule);
  }

  private readonly battles = new Map<string, SBattleInfoP_Battle_S2C>();
  private readonly params = new Map<string, BattleCustomParamsVo>();

  getBattleByUUID(uuid: string): SBattleInfoP_Battle_S2C | undefined {
    return this.battles.get(uuid);
  }

  receiveBattle(battle: SBattleInfoP_Battle_S2C): void {
    const uuid = battle.info?.uuid ?? "";
    this.battles.set(uuid, battle);
    this.dispatchEvent(BattleModuleEventType.ReceiveNewBattle, uuid);
  }

  receiveResult({ uuid = "", result }: SBattleResultP_Battle_S2C): void {
    const battle = this.battles.get(uuid);
    if (battle) battle.result = result;
  }

  /** The key goes along with the request that leads to the battle, and comes back with it. */
  cacheCustomParams(params: BattleCustomParamsVo): string {
    const key = String(this.params.size + 1);
    this.params.set(key, params);
    return key;
  }

  getCustomParamsByBattleUUID(uuid: string): BattleCustomParamsVo | undefined {
    return this.params.get(this.battles.get(uuid)?.clientKey ?? "");
  }
}
