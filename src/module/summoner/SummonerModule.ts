import { BaseModule, type LoginData } from "@/core/manager/BaseModule";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { ins } from "@/extension/basecore/state";
import type { Summoner_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import { clickDamage } from "@/rules/summoner";
import { HangUpModule } from "../hangup/HangUpModule";

export enum SummonerModuleEventType {
  SummonerInfoUpdate = 0,
  SummonerBattleSkillUpdate = 1,
  SummonerSkinActive = 2,
  SummonerSkinPutOn = 3,
  ChangeDestinyFormationRResponse = 4,
  ActivateDestinyRResponse = 5,
  SkinStarHandBookPoint = 6,
  SummonerTittlePutOn = 7,
  /** Its code. */
  SummonerTittleAct = 8,
  SummonerTittlePass = 9,
}

/** The trainer who leads the heroes. */
@MVCRegister
export class SummonerModule extends BaseModule {
  static get Ins(): SummonerModule {
    return ins(SummonerModule);
  }

  /** None before the server has told. */
  info: Summoner_GameDef_S2C | undefined;

  get level(): number {
    return this.info?.level ?? 0;
  }

  /** What a tap on the idle battle deals. */
  get clickAttack(): number {
    return clickDamage(this.level) + HangUpModule.Ins.clickAttackAdd;
  }

  override onPlayerData({ summonerInfo }: LoginData): void {
    if (summonerInfo) this.updateSummonerInfo(summonerInfo);
  }

  /** Whoever calls it tells of the change. */
  updateOneInfo(info: Summoner_GameDef_S2C): void {
    this.info = info;
  }

  updateSummonerInfo(info: Summoner_GameDef_S2C): void {
    this.updateOneInfo(info);
    this.dispatchEvent(SummonerModuleEventType.SummonerInfoUpdate);
  }
}
