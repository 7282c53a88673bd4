import { VehiclesLO, VehiclesRefineLO } from "@/config/summoner";
import type { Triple } from "@/config/table";
import { ConfigMgr } from "@/core/config/ConfigMgr";
import { BaseModule } from "@/core/manager/BaseModule";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { ins } from "@/extension/basecore/state";
import { type GameSpine, MODEL_QUALITY } from "@/extension/game/GameSpine";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import type {
  Summoner_GameDef_S2C as Summoner,
  Vehicle_GameDef_S2C as Vehicle,
  VehicleInfo_GameDef_S2C as VehicleInfo,
} from "@/proxy/proto/GameDefProto";
import { VehicleProxy } from "@/proxy/proxy/VehicleProxy";
import { ownRows } from "@/rules/rows";
import { vehicleLevel, vehicleStar, vehicleStep } from "@/rules/vehicles";
import { BagModule, BagModuleEventType } from "../bag/BagModule";
import { EntityDataLoader } from "../common/entites/EntityDataLoader";
import { canAfford, SummonerSkinState } from "../common/SummonerSkinState";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";
import { SummonerModule } from "../summoner/SummonerModule";

export enum HorseEventType {
  horseUpdate = 0,
  /** The trainer got onto a vehicle, or off it. */
  summonerWear = 1,
  horseActivate = 2,
  horseUpList = 3,
}

/** The vehicles of trainer and heroes. */
@MVCRegister
export class HorseModule extends BaseModule {
  static get Ins(): HorseModule {
    return ins(HorseModule);
  }

  override readonly moduleId = Feature.Vehicle;
  /** Steps taken, which count for all vehicles, and their tuning. */
  horseMainLevel = 1;
  horseMainRefineLevel = 0;
  private readonly horses = new Map<number, Vehicle>();

  override askData(): void {
    VehicleProxy.Ins.getVehicleInfoRequest();
  }

  override onEnterGame(): void {
    const key = NoticeType.HorseActRed;
    NoticeMgr.Ins.registerCB(key, this.summonerHaveRed, this, Feature.Vehicle);
    NoticeMgr.Ins.setChildType(NoticeType.HeroMenu, key);
    NoticeMgr.Ins.updateOn(key, this, HorseEventType.horseUpdate);
    NoticeMgr.Ins.updateOn(key, BagModule.Ins, BagModuleEventType.Update);
  }

  get horseList(): Vehicle[] {
    return [...this.horses.values()];
  }

  getHorseByCode(code: number): Vehicle | undefined {
    return this.horses.get(code);
  }

  /** What a hero rides. */
  getHeroPosHorse(heroUuid: string): Vehicle | undefined {
    return heroUuid ? this.horseList.find((horse) => horse.heroUuid === heroUuid) : undefined;
  }

  /** The level that players see. */
  get getReallyLevel(): number {
    return vehicleLevel(this.horseMainLevel, ownRows).level;
  }

  // What the next step of each kind takes; nothing at the end, and for a vehicle that isn't owned

  upLevelCosts(code: number): readonly Triple[] {
    return (this.horses.has(code) && vehicleStep(this.horseMainLevel, ownRows)?.costs) || [];
  }

  refineCosts(code: number): readonly Triple[] {
    return (this.horses.has(code) && VehiclesRefineLO.get(this.horseMainRefineLevel)?.costs) || [];
  }

  upStarCosts(code: number): readonly Triple[] {
    const horse = this.horses.get(code);
    return (horse && vehicleStar(code, horse.starLv ?? 0, ownRows)?.costs) || [];
  }

  /** The parts that the next star takes, or those that make a vehicle. */
  partsOf(code: number): readonly Triple[] {
    return this.horses.has(code) ? this.upStarCosts(code) : (VehiclesLO.get(code)?.reward ?? []);
  }

  /** The crate whose content can be any part of the vehicle's quality; 0 for none. */
  getHorseBox(code: number): number {
    const boxes = ConfigMgr.getConstJson<[color: number, item: number][]>("UniversalHorseChip") ?? [];
    return boxes.find(([color]) => color === VehiclesLO.get(code)?.color)?.[1] ?? 0;
  }

  /** Parts are missing, and there are crates in their place. */
  canExchange(code: number): boolean {
    const parts = this.partsOf(code);
    return parts.length > 0 && !canAfford(parts) && BagModule.Ins.getItemNumByID(this.getHorseBox(code)) > 0;
  }

  /** Crates make up for all that is missing to the next star. */
  hasUniversalHorseChip(code: number): boolean {
    const [[type, item, num] = [0, 0, 0]] = this.upStarCosts(code);
    const missing = num - (type ? (EntityDataLoader.Ins.getDataLoaderByTypeCode(type, item)?.hasNum ?? 0) : 0);
    return missing > 0 && BagModule.Ins.getItemNumByID(this.getHorseBox(code)) >= missing;
  }

  /** What can be done for a vehicle: its level or that it is put together, its tuning, its stars. */
  horseReds(code: number): boolean[] {
    return [
      this.checkHorseCanAct(code) || canAfford(this.upLevelCosts(code)),
      canAfford(this.refineCosts(code)),
      canAfford(this.upStarCosts(code)) || this.hasUniversalHorseChip(code),
    ];
  }

  checkHorseCanAct(code: number): boolean {
    return !this.horses.has(code) && canAfford(VehiclesLO.get(code)?.reward ?? []);
  }

  statusOf({ code }: VehiclesLO): SummonerSkinState {
    const horse = this.horses.get(code);
    if (horse) return horse.heroUuid ? SummonerSkinState.weared : SummonerSkinState.actived;
    return this.checkHorseCanAct(code) ? SummonerSkinState.canActive : SummonerSkinState.unActive;
  }

  /** Something can be done for the vehicle. */
  isHorseHaveRed(code: number): boolean {
    return this.horseReds(code).some(Boolean);
  }

  isHaveUnWearHorse(): boolean {
    return this.horseList.some(({ heroUuid }) => !heroUuid);
  }

  /** The hero walks while a vehicle stands idle. */
  canEquipHorse(heroUuid: string): boolean {
    return !this.getHeroPosHorse(heroUuid) && this.isHaveUnWearHorse();
  }

  summonerHaveRed(): boolean {
    return [...VehiclesLO.store.getValues(false)].some(({ code }) => this.isHorseHaveRed(code));
  }

  /** What the server has told: vehicles that it doesn't name stay as they are, unless the list is whole. */
  updateInfo(info: VehicleInfo | undefined, isWhole = false): void {
    if (!info) return;
    const { level = 1, refineLv = 0, vehicleList = [] } = info;
    this.horseMainLevel = level;
    this.horseMainRefineLevel = refineLv;
    if (isWhole) this.horses.clear();
    for (const horse of vehicleList) this.horses.set(horse.code ?? 0, horse);
    this.dispatchEvent(HorseEventType.horseUpdate);
  }

  /** A new one. */
  updateOneHorse(horse: Vehicle): void {
    this.horses.set(horse.code ?? 0, horse);
    this.dispatchEvent(HorseEventType.horseUpdate, { isAct: true });
    this.dispatchEvent(HorseEventType.horseActivate);
  }

  summonerPutOnAndDown(info: Summoner | undefined): void {
    if (!info) return;
    SummonerModule.Ins.updateOneInfo(info);
    this.dispatchEvent(HorseEventType.summonerWear);
  }

  /** The vehicle that the trainer rides, 0 for none. */
  getSummonerHorseCode(): number {
    return SummonerModule.Ins.info?.vehicleCode ?? 0;
  }

  /** Shows a vehicle's layers behind its rider and before him; a code of 0 hides them. */
  updateHorseModuleByCode(code: number, back: GameSpine, front: GameSpine): void {
    const { model1 = "", model2 = "" } = VehiclesLO.get(code) ?? {};
    for (const [spine, model] of [[front, model1], [back, model2]] as const) {
      spine.node.active = model !== "";
      spine.qualityLevel = MODEL_QUALITY.HIGH;
      spine.source = model && ResPathUtils.getModelPath(`${model}/${model}`);
      spine.play(model, true);
    }
  }
}
