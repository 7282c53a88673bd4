import { VehiclesLO, VehiclesRefineLO } from "@/config/summoner";
import type { Triple } from "@/config/table";
import { ConfigMgr } from "@/core/config/ConfigMgr";
import { BaseModule } from "@/core/manager/BaseModule";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { ins } from "@/extension/basecore/state";
import type { Carries } from "@/extension/eventListener/Listener";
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
import { BagModule } from "../bag/BagModule";
import { EntityDataLoader } from "../common/entites/EntityDataLoader";
import { canAfford, SummonerSkinState } from "../common/SummonerSkinState";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";
import { SummonerModule } from "../summoner/SummonerModule";

/** Names of the shadow's bone in different models. */
const SHADOWS = ["yinying", "yy", "YY"];

export enum HorseEventType {
  horseUpdate = 0,
  /** The trainer got onto a vehicle, or off it. */
  summonerWear = 1,
  horseActivate = 2,
  /** The list of vehicles has to be sorted anew. */
  horseUpList = 3,
}

/** The vehicles of trainer and heroes. */
@MVCRegister
export class HorseModule extends BaseModule {
  static get Ins(): HorseModule {
    return ins(HorseModule);
  }

  declare readonly events: Carries<HorseEventType, { [HorseEventType.horseUpdate]: [change?: { isAct: boolean }] }>;

  override readonly moduleId = Feature.Vehicle;
  /** Upgrade steps and refinement, shared by all vehicles. */
  horseMainLevel = 1;
  horseMainRefineLevel = 0;
  private readonly horses = new Map<number, Vehicle>();

  override askData(): void {
    VehicleProxy.Ins.getVehicleInfoRequest();
  }

  override onEnterGame(): void {
    const { HeroMenu, Summoner_Right_Top, HorseActRed } = NoticeType;
    NoticeMgr.Ins.registerCB(HorseActRed, this.summonerHaveRed, this, Feature.Vehicle);
    NoticeMgr.Ins.setChildType(Summoner_Right_Top, HorseActRed);
    NoticeMgr.Ins.setChildType(HeroMenu, Summoner_Right_Top);
  }

  get getHorseList(): Vehicle[] {
    return [...this.horses.values()];
  }

  getHorseByCode(code: number): Vehicle | undefined {
    return this.horses.get(code);
  }

  /** The hero's vehicle. */
  getHeroPosHorse(heroUuid: string): Vehicle | undefined {
    return heroUuid ? this.getHorseList.find((horse) => horse.heroUuid === heroUuid) : undefined;
  }

  /** The displayed level. */
  get getReallyLevel(): number {
    return this.getReallyLevelByNum(this.horseMainLevel);
  }

  /** Displayed level for a number of steps. */
  getReallyLevelByNum(steps: number): number {
    return vehicleLevel(steps, ownRows).level;
  }

  // Costs of the next step of each kind; empty after the last one, and for vehicles that aren't owned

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

  /** Parts for the next star, or for a whole vehicle. */
  partsOf(code: number): readonly Triple[] {
    return this.horses.has(code) ? this.upStarCosts(code) : (VehiclesLO.get(code)?.reward ?? []);
  }

  /** By vehicle colour, the crate that can replace any part of such vehicles. */
  get horseColor2UpStarItemCodeMap(): ReadonlyMap<number, number> {
    return new Map(ConfigMgr.getConstJson<[color: number, item: number][]>("UniversalHorseChip"));
  }

  /** The crate for a vehicle's parts. */
  getHorseBox(code: number): number {
    return this.horseColor2UpStarItemCodeMap.get(VehiclesLO.get(code)?.color ?? 0) ?? 0;
  }

  getHorseBoxNum(code: number): number {
    return BagModule.Ins.getItemNumByID(this.getHorseBox(code));
  }

  /** Whether crates can replace all parts missing for the next star. */
  hasUniversalHorseChip(code: number): boolean {
    const [cost] = this.upStarCosts(code);
    if (!cost) return false;
    const [type, partCode, num] = cost;
    const missingNum = num - (EntityDataLoader.Ins.getDataLoaderByTypeCode(type, partCode)?.hasNum ?? 0);
    return missingNum > 0 && this.getHorseBoxNum(code) >= missingNum;
  }

  /** Whether the parts are enough for a vehicle. */
  checkHorseCanAct(code: number): boolean {
    return canAfford(VehiclesLO.get(code)?.reward ?? []);
  }

  checkHorseCanUpLevel(code: number): boolean {
    return canAfford(this.upLevelCosts(code));
  }

  chechHorseCanRefine(code: number): boolean {
    return canAfford(this.refineCosts(code));
  }

  checkHorseCanUpStar(code: number): boolean {
    return canAfford(this.upStarCosts(code));
  }

  isHorseCanUpLvAndStar({ code = 0 }: Vehicle): boolean {
    return this.checkHorseCanUpLevel(code) || this.checkHorseCanUpStar(code) || this.chechHorseCanRefine(code);
  }

  statusOf({ code }: VehiclesLO): SummonerSkinState {
    const horse = this.horses.get(code);
    if (horse) return horse.heroUuid ? SummonerSkinState.weared : SummonerSkinState.actived;
    return this.checkHorseCanAct(code) ? SummonerSkinState.canActive : SummonerSkinState.unActive;
  }

  isHaveUnWearHorse(): boolean {
    return this.getHorseList.some(({ heroUuid }) => !heroUuid);
  }

  /** Whether the hero has no vehicle and one is free. */
  canEquipHorse(heroUuid: string): boolean {
    return !SDKMgr.Ins.isModuleBlock(this.moduleId) && !this.getHeroPosHorse(heroUuid) && this.isHaveUnWearHorse();
  }

  /** Whether the hero can upgrade or mount a vehicle. */
  checkHeroEquipHorseHaveRed(heroUuid: string): boolean {
    const horse = this.getHeroPosHorse(heroUuid);
    return horse ? this.isHorseCanUpLvAndStar(horse) : this.isHaveUnWearHorse();
  }

  summonerHaveRed(): boolean {
    return VehiclesLO.rows.some(({ code }) => {
      const horse = this.horses.get(code);
      return horse ? this.isHorseCanUpLvAndStar(horse) : this.checkHorseCanAct(code);
    });
  }

  // Server messages; fields that a message leaves out keep their value

  firstUpdate({ vehicleInfo }: { vehicleInfo?: VehicleInfo }): void {
    if (!vehicleInfo) return;
    const { level = 1, refineLv = 0, vehicleList = [] } = vehicleInfo;
    this.horseMainLevel = level;
    this.horseMainRefineLevel = refineLv;
    if ([...vehicleList].length) this.updateHorseList(vehicleList);
  }

  levelUpdate(level = this.horseMainLevel): void {
    this.horseMainLevel = level;
    this.dispatchEvent(HorseEventType.horseUpdate);
  }

  refineUpdate(refineLv = this.horseMainRefineLevel): void {
    this.horseMainRefineLevel = refineLv;
    this.dispatchEvent(HorseEventType.horseUpdate);
  }

  /** Updates the listed vehicles; with `isWhole`, all others are removed. */
  updateHorseList(horses: Iterable<Vehicle> = [], isWhole = false): void {
    if (isWhole) this.horses.clear();
    for (const horse of horses) this.horses.set(horse.code ?? 0, horse);
    this.dispatchEvent(HorseEventType.horseUpdate);
  }

  /** Adds a vehicle. */
  updateOneHorse(horse: Vehicle): void {
    if (horse.code) this.horses.set(horse.code, horse);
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
      spine.source = ResPathUtils.getSkeletonPath(model);
      spine.repeat(model);
    }
  }

  /** Hides the rider's shadow, since the vehicle has one. With `isComing`, also once the rider's next model has loaded. */
  hideSummonerShadow(rider: GameSpine, code = this.getSummonerHorseCode(), isComing = false): void {
    const hide = (): void => {
      for (const bone of SHADOWS) if (rider.findBone(bone)) rider.hideBone(bone, code > 0);
    };
    hide();
    if (!isComing) return;
    rider.setLoadCompletedHandle(() => {
      rider.removeLoadCompletedHandle();
      hide();
    });
  }
}
