import { ConfigMgr } from "@/core/config/ConfigMgr";
import { BaseModule } from "@/core/manager/BaseModule";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import type { BaseEntityDataLoader } from "../common/entites/BaseEntityDataLoader";
import { EntityDataLoader } from "../common/entites/EntityDataLoader";

type Triples = [type: number, code: number, num: number][];

/** The fortress war's constants. Some differ in the monthly war. Times are in seconds. */
export abstract class FortressConstants extends BaseModule {
  abstract get isMonth(): boolean;

  get mapPath(): string {
    return `guildFortress/maps/${ConfigMgr.getConstValue<string>(this.isMonth ? "GuildFortressMonthMapName" : "GuildFortressMapName")}`;
  }

  // Sign-up

  get registerMemberNeed(): number {
    return this.constant("EntryLimitMemberCount");
  }
  get registerFightNeed(): number {
    return this.constant("EntryLimitCapability");
  }
  get registerSignNeed(): number {
    return this.constant("EntryLimitSign");
  }

  // Phases

  get warMatchTime(): number {
    return this.isMonth ? 0 : this.constant("MatchTime");
  }
  get watchFightTime(): number {
    return this.constant("PreviewWarfieldTime");
  }
  get homeProtectTime(): number {
    return this.constant(this.isMonth ? "MonthFightProtectInterval" : "FightProtectInterval");
  }

  // Fighters

  get fightMaxPower(): number {
    return this.constant("Power");
  }
  /** Item that stands for a fighter's energy. */
  get powerItem(): BaseEntityDataLoader | undefined {
    return EntityDataLoader.Ins.getDataLoaderByTypeCode(Entity.EEntityTypeItem, 34400005);
  }
  get fightMaxLife(): number {
    return this.constant("Lifes");
  }
  get rebornTime(): number {
    return this.constant("RecoverTime");
  }
  get rebornCost(): Triples {
    return this.costs("RecoverCost");
  }

  // Marches

  get oneGirdMoveCostTime(): number {
    return this.constant("MoveTime");
  }
  get speedUpCost(): Triples {
    return this.costs("MoveSpeedUpCost");
  }
  /** In percent. */
  get speedUpTimeReduce(): number {
    return this.constant("MoveSpeedUpPercent");
  }
  /** A march that ends sooner can't be sped up. */
  get speedUpProtectTime(): number {
    return this.constant("MoveSpeedUpNeedTime");
  }

  // Fights

  get attackPlayerCostPower(): number {
    return this.constant("FightCostPowerPVP");
  }
  get attackPlayerCostTime(): number {
    return this.constant("FightCD");
  }
  get attackBuildCostPower(): number {
    return this.constant("FightCostPowerPVE");
  }
  get attackBuildCostTime(): number {
    return this.constant("FightPVECD");
  }
  get continueKillStateMinKillNum(): number {
    return (ConfigMgr.getConstJson<number[]>("GuildFortressFightBroadcastContinueKill") ?? [])[0] ?? Infinity;
  }
  get warShowInfoTime(): number {
    return this.constant("TipsLastTime");
  }

  private constant(name: string): number {
    return ConfigMgr.getConstValue(`GuildFortress${name}`);
  }
  private costs(name: string): Triples {
    return ConfigMgr.getConstJson(`GuildFortress${name}`) ?? [];
  }
}
