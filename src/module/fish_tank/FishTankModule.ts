import { FishingBoxUpgradeLO, FishLO, FishTypeLO } from "@/config/fishing";
import { BaseModule } from "@/core/manager/BaseModule";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { SDKMgr } from "@/core/utils/SDKMgr";
import type { Node } from "@/engine/Node";
import { type Tween, tween } from "@/engine/Tween";
import { Dictionary } from "@/extension/basecore/Dictionary";
import type { List } from "@/extension/basecore/List";
import { ins } from "@/extension/basecore/state";
import type { Carries } from "@/extension/eventListener/Listener";
import { RandomUtils } from "@/extension/utils/RandomUtils";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import type { FishTankClientInfo_FishTank_S2C as Tank } from "@/proxy/proto/FishTankProto";
import type { Fish_GameDef_S2C as Fish, Hero_GameDef_S2C as Hero } from "@/proxy/proto/GameDefProto";
import { FishTankProxy } from "@/proxy/proxy/FishTankProxy";
import { slotsOf, tankBonus, uuidsIn } from "@/rules/fishTank";
import { ownRows } from "@/rules/rows";
import { FishingModule, fishingPorts } from "../fishing/FishingModule";
import { HeroModule } from "../hero/HeroModule";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";

export enum FishTankEventType {
  FishTankClientInfoUpdate = 0,
}

/** Red dots of the tabs, in the order of the fish types' table. */
export const TANK_DOTS = [NoticeType.FishTankType1, NoticeType.FishTankType2, NoticeType.FishTankType3, NoticeType.FishTankType4];

/** The heroes' fish tanks. The fish in them make the heroes stronger. */
@MVCRegister
export class FishTankModule extends BaseModule {
  static get Ins(): FishTankModule {
    return ins(FishTankModule);
  }

  override readonly moduleId = Feature.FishTank;
  declare readonly events: Carries<FishTankEventType>;
  private readonly tanks = new Dictionary<string, Tank>();
  /** Uuids of heroes by the uuids of their fish. */
  private readonly heroByFish = new Map<string, string>();
  /** The result of `tankLevelFishTypeNumMap`, computed once. */
  private slotCounts: Dictionary<number, Dictionary<number, number>> | undefined;

  override onEnterGame(): void {
    const { FishTankEntrance } = NoticeType;
    const canImproveAny = (): boolean => HeroModule.Ins.uuidListOnPos.some((uuid) => !!uuid && this.checkFishTankRpByUuid(uuid));
    NoticeMgr.Ins.registerCB(FishTankEntrance, canImproveAny, this, this.moduleId);
  }

  override askData(): void {
    FishTankProxy.Ins.GetFishTankClientInfoRequest();
  }

  // Server data

  set fishTankClientInfo(tanks: Iterable<Tank> | undefined) {
    this.tanks.clear();
    this.heroByFish.clear();
    for (const tank of tanks ?? []) this.storeTank(tank);
    this.dispatchEvent(FishTankEventType.FishTankClientInfoUpdate);
  }

  updateFishTankClientInfo(tank: Tank | undefined): void {
    if (!tank) return;
    for (const [fish, hero] of this.heroByFish) if (hero === tank.heroUuid) this.heroByFish.delete(fish);
    this.storeTank(tank);
    this.dispatchEvent(FishTankEventType.FishTankClientInfoUpdate);
  }

  private storeTank(tank: Tank): void {
    this.tanks.setValue(tank.heroUuid ?? "", tank);
    // Some servers list the fish without their slots.
    for (const [, { fishInfo }] of tank.fishInfos ?? []) [...(fishInfo ?? [])].forEach((fish, i) => (fish.pos ||= i + 1));
    for (const uuid of uuidsIn(tank)) this.heroByFish.set(uuid, tank.heroUuid ?? "");
  }

  getAllFishTankClientInfo(): Dictionary<string, Tank> {
    return this.tanks;
  }

  /** Returns an empty tank for a hero who has joined since the last update. */
  getFishTankClientInfoByUuid(heroUuid: string): Tank | undefined {
    return this.tanks.getValue(heroUuid) ?? (HeroModule.Ins.getHero(heroUuid) && { heroUuid, level: 1 });
  }

  getFishByHeroUuid(heroUuid: string): Fish[] {
    const tank = this.tanks.getValue(heroUuid);
    return tank ? uuidsIn(tank).flatMap((uuid) => FishingModule.Ins.getFish(uuid) ?? []) : [];
  }

  isInFishTank(fishUuid: string): boolean {
    return !!this.heroOf(fishUuid);
  }

  /** Returns the hero whose tank holds the fish; none if that hero has left. */
  heroOf(fishUuid: string): Hero | undefined {
    return HeroModule.Ins.getHero(this.heroByFish.get(fishUuid));
  }

  /** Bonus of the fishing gear for all tanks. */
  get tankBonus(): number {
    return tankBonus(FishingModule.Ins.fishEquipInfoList);
  }

  /** Number of slots by fish type and tank level. */
  get tankLevelFishTypeNumMap(): Dictionary<number, Dictionary<number, number>> {
    this.slotCounts ??= this.countSlots();
    return this.slotCounts;
  }

  private countSlots(): Dictionary<number, Dictionary<number, number>> {
    const levels = FishingBoxUpgradeLO.rows.map(({ level }) => level).sort((a, b) => a - b);
    const countsOf = (type: number) => Dictionary.of(levels.map((level) => [level, slotsOf(level, type, ownRows)]));
    return Dictionary.of([...FishTypeLO.store.getKeys()].map((type) => [type, countsOf(type)]));
  }

  /** Returns the tank level that unlocks a slot: the first with exactly `pos` of them. Of two that come at once, the first stays locked. */
  unlockLevelOf(type: number, pos: number): number | undefined {
    const [level] = [...(this.tankLevelFishTypeNumMap.getValue(type) ?? [])].find(([, count]) => count === pos) ?? [];
    return level;
  }

  // Possible actions

  canUpgrade(heroUuid: string): boolean {
    const row = FishingBoxUpgradeLO.get(this.getFishTankClientInfoByUuid(heroUuid)?.level ?? 0);
    return !!row && !!FishingBoxUpgradeLO.get(row.nextLevel) && row.costs.checkEnough();
  }

  /** Returns the first free slot for a fish type, or 0. */
  freeSlot(heroUuid: string, type: number): number {
    const { level = 1, fishInfos } = this.getFishTankClientInfoByUuid(heroUuid) ?? {};
    const usedPositions = new Set(Array.from(fishInfos?.getValue(type)?.fishInfo ?? [], ({ pos }) => pos));
    const slotCount = slotsOf(level, type, ownRows);
    for (let pos = 1; pos <= slotCount; pos++) if (!usedPositions.has(pos) && this.unlockLevelOf(type, pos)) return pos;
    return 0;
  }

  /** Whether a slot for the fish type is free and the box holds a fish for it. */
  canPutIn(heroUuid: string, type: number): boolean {
    return !!this.freeSlot(heroUuid, type) && FishingModule.Ins.boxFish.some(({ code = 0 }) => FishLO.get(code)?.type === type);
  }

  checkFishTankRpByUuid(heroUuid: string): boolean {
    if (SDKMgr.Ins.isModuleBlock(this.moduleId) || !UnlockMgr.Ins.checkPass(this.moduleId).allow) return false;
    return this.canUpgrade(heroUuid) || [...FishTypeLO.store.getKeys()].some((type) => this.canPutIn(heroUuid, type));
  }

  /** Does nothing: a tank belongs to a hero, and opens from there. */
  jumpToFishTankView(): void {}

  /** Lets a fish swim to and fro in an area, each time higher or lower by a random number of pixels from the range. */
  getRandomFish(fish: Node, area: Node, tweens: List<Tween<Node>>, [down, up]: readonly [number, number]): void {
    const maxX = Math.max(area.width / 2 - fish.width / 2, 0);
    const maxY = Math.max(area.height / 2 - fish.height / 2, 0);
    const scale = Math.abs(fish.scaleX);
    const swim = (): void => {
      const toRight = fish.x <= 0;
      const x = (toRight ? 1 : -1) * maxX * (0.6 + 0.4 * Math.random());
      const y = Math.min(Math.max(fish.y + RandomUtils.getRandomInt(down, up), -maxY), maxY);
      fish.scaleX = toRight ? scale : -scale;
      const pixelsPerSecond = 24 + 26 * Math.random();
      const seconds = Math.abs(x - fish.x) / pixelsPerSecond + 1;
      const swimming = tween(fish).to(seconds, { x, y }).call(() => {
        tweens.remove(swimming);
        swim();
      });
      tweens.add(swimming.start());
    };
    swim();
  }
}

fishingPorts.isInTank.fill((uuid) => FishTankModule.Ins.isInFishTank(uuid));
