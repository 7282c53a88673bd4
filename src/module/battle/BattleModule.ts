import { ConfigMgr } from "@/core/config/ConfigMgr";
import { BaseModule } from "@/core/manager/BaseModule";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { Dictionary } from "@/extension/basecore/Dictionary";
import { port } from "@/extension/basecore/port";
import { ins } from "@/extension/basecore/state";
import type { Carries } from "@/extension/eventListener/Listener";
import { SocketMgr } from "@/extension/socket/SocketMgr";
import { EBattleType_Battle_Enum as BattleType, type SBattleInfoP_Battle_S2C } from "@/proxy/proto/BattleProto";
import { EntityDataParser } from "../common/entites/EntityDataParser";
import type { BattleRuntimeData } from "./BattleRuntimeData";
import type { BattleCustomParamsVo } from "./vos/BattleCustomParamsVo";
import type { BattleModuleConfig } from "./vos/BattleModuleConfig";
import { BattleResVo } from "./vos/BattleResVo";
import { BattleVo } from "./vos/BattleVo";

export const isActivityOpen = port((_code: number) => false);

export enum BattleModuleEventType {
  ReceiveNewBattle = 0,
  ReciveRepoetRes = 1,
  BattleViewOpen = 2,
  /** The player has left a battle's result, or the battle without one; the argument is the battle. */
  BattleViewClose = 3,
  BattleDataRemoved = 4,
  /** The battle's feature has to show the result itself; the argument is the battle. */
  CustomResultView = 5,
  BossDescViewClose = 6,
  /** A battle has been shown to its end. */
  OneBattleOver = 7,
  ForceCloseBattleResultView = 8,
}

/** The battle settings that the device keeps. */
export class BattleCacheVo {
  speed = 1;
}

/** Battles that run by themselves, at the torch's speed. Their reward comes with the report of the result. */
export const IDLE_BATTLES: readonly BattleType[] = [BattleType.EBattleTypeHangUpSystem, BattleType.EBattleTypeHangUpCompetition];
/** Battles whose reward arrives separately, or has arrived before. */
const UNPAID = [...IDLE_BATTLES, BattleType.EBattleTypeBattleBack];

/** Stores received battles until they have been shown, and the settings of each battle type. */
@MVCRegister
export class BattleModule extends BaseModule {
  static get Ins(): BattleModule {
    return ins(BattleModule);
  }

  declare readonly events: Carries<BattleModuleEventType, {
    [BattleModuleEventType.ReceiveNewBattle]: [uuid: string];
    [BattleModuleEventType.BattleDataRemoved]: [battle: BattleVo];
    [BattleModuleEventType.CustomResultView]: [battle: BattleVo];
    [BattleModuleEventType.BattleViewClose]: [battle: BattleVo];
    [BattleModuleEventType.OneBattleOver]: [uuid: string];
  }>;

  /** Battles are resolved at once, without a scene. */
  isSceneless = false;
  private readonly battles = new Map<string, BattleVo>();
  private readonly configs = new Dictionary<BattleType, BattleModuleConfig>();
  private readonly runtimes = new Dictionary<BattleType, BattleRuntimeData>();
  private readonly customResults = new Dictionary<BattleType, boolean>();
  private readonly params = new Map<string, BattleCustomParamsVo>();
  private lastKey = 0;

  get cacheVo(): BattleCacheVo {
    return this.cacheData(BattleCacheVo);
  }

  /** After a reconnect, the login data already include the rewards of the battles stored here. */
  override onLoginData(): void {
    for (const battle of this.battles.values()) battle.markHandleRewarded();
  }

  getBattleByUUID(uuid: string): BattleVo | undefined {
    return this.battles.get(uuid);
  }

  receiveBattle(message: SBattleInfoP_Battle_S2C): void {
    const battle = new BattleVo(message);
    if (SocketMgr.Ins.isAlreadyApplied) battle.markHandleRewarded();
    this.battles.set(battle.uuid, battle);
    this.dispatchEvent(BattleModuleEventType.ReceiveNewBattle, battle.uuid);
  }

  /** Logs a battle's fighters and results, for developers. */
  logBattle(uuid: string): void {
    const { battleType, result, teams = [], rounds = [] } = this.battles.get(uuid) ?? {};
    this.log("battle", uuid, battleType, result);
    for (const { entities } of teams) {
      for (const { entityId, code, level } of entities ?? []) this.log(entityId, code, level);
    }
    for (const { round, results } of rounds) {
      for (const result of results ?? []) {
        const { skill, target } = new BattleResVo(result);
        this.log(round, skill.sourceId, skill.skillId, target.entityId, String(target));
      }
    }
  }

  /** Removes a battle, and pays its reward if that hasn't been done. */
  removeBattle(uuid: string): void {
    const battle = this.battles.get(uuid);
    if (!battle) return;
    this.battles.delete(uuid);
    const isKeyInUse = [...this.battles.values()].some(({ clientKey }) => clientKey === battle.clientKey);
    if (!isKeyInUse) this.params.delete(battle.clientKey);
    this.payBattle(battle);
    this.dispatchEvent(BattleModuleEventType.BattleDataRemoved, battle);
  }

  /** Pays a battle's reward once. With `isShown`, the player sees it. */
  payBattle(battle: BattleVo, { isShown = false } = {}): void {
    if (battle.isRewadHanled || UNPAID.includes(battle.battleType)) return;
    battle.markHandleRewarded();
    EntityDataParser.Ins.pay(battle.reward, isShown);
  }

  getConfig(type: BattleType): BattleModuleConfig | undefined {
    return this.configs.getValue(type);
  }

  setConfig(type: BattleType, config: BattleModuleConfig): void {
    this.configs.add(type, config);
  }

  removeConfig(type: BattleType): void {
    this.configs.remove(type);
  }

  clearConfigs(): void {
    this.configs.clear();
  }

  getRuntime(type: BattleType): BattleRuntimeData | undefined {
    return this.runtimes.getValue(type);
  }

  setRuntime(type: BattleType, runtime: BattleRuntimeData): void {
    this.runtimes.add(type, runtime);
  }

  removeRuntime(type: BattleType): void {
    this.runtimes.remove(type);
  }

  /** Stores parameters under a key that becomes the battle's `clientKey`. For a replay, the server sends it back. */
  cacheCustomParams(params: BattleCustomParamsVo): string {
    this.lastKey++;
    const key = String(this.lastKey);
    this.params.set(key, params);
    return key;
  }

  getCustomParamsByBattleUUID(uuid: string): BattleCustomParamsVo | undefined {
    return this.params.get(this.battles.get(uuid)?.clientKey ?? "");
  }

  /** With `isCustom`, the type's feature shows results itself, on `CustomResultView`. */
  setDefaultResultView(type: BattleType, isCustom: boolean): void {
    this.customResults.add(type, isCustom);
  }

  checkIsUseCustomResultViewByBattleType(type: BattleType): boolean {
    return !!this.customResults.getValue(type);
  }

  /** Returns the background that a running activity gives idle battles, or "". */
  setHangUpBattleBGByAtivity(): string {
    const [code, background] = ConfigMgr.getConstJson<[number?, string?]>("ActivityBattleBackground") ?? [];
    return code && background && isActivityOpen(code) ? background : "";
  }
}
