import { HeroArtifactLO } from "@/config/heroArtifact";
import { JumpMgr } from "@/core/manager/JumpMgr";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { UserCacheMgr } from "@/core/userCache/UserCacheMgr";
import { ins } from "@/extension/basecore/state";
import { EEntityType_Common_Enum as Entity, MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import type { HeroArtifact_GameDef_S2C as Toy } from "@/proxy/proto/GameDefProto";
import { HeroArtifactProxy } from "@/proxy/proxy/HeroArtifactProxy";
import { ReformStep } from "@/rules/reform";
import { ownRows } from "@/rules/rows";
import { canBaptize, openSlots, toyStep } from "@/rules/toys";
import { entityPorts } from "../common/entites/entities";
import { EntityGetWayType } from "../common/entites/EntityActionType";
import { EntityDataLoader } from "../common/entites/EntityDataLoader";
import { GuildModule } from "../guild/GuildModule";
import { HeroModule } from "../hero/HeroModule";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";
import { findAgain, hasEntries, isSpare } from "./followedToys";
import { type FindToy, HeroArtifactEventType, ToyHistory } from "./ToyHistory";
import { ToyTransformUtil } from "./ToyTransformUtil";

export { HeroArtifactEventType };

const UNLOCK_RED = "ToyBaptizeUnlockRed";
const TRANSFORM_TOY_KEY = "transformToyUuid";

/** A price, with the number that the player holds. */
export interface StarCost {
  type: number;
  code: number;
  num: number;
  held: number;
}

/** The player's toys. Those of the same code that are neither worn nor changed form a stack. */
@MVCRegister
export class HeroArtifactModule extends ToyHistory {
  static get Ins(): HeroArtifactModule {
    return ins(HeroArtifactModule);
  }

  override readonly moduleId = Feature.HeroArtifact;
  /** The slots whose entries an exchange keeps, in the order in which they were ticked. */
  CurSlotExchange: number[] = [];
  private readonly toys = new Map<string, Toy>();
  private unlockRed = 1;
  private transformTarget = "";

  get artifactList(): Toy[] {
    return [...this.toys.values()];
  }

  override onEnterGame(): void {
    // Toys are on the page of the heroes' equipment.
    JumpMgr.Ins.addModuleJumpConfig(this.moduleId, () => JumpMgr.Ins.jumpTo(Feature.Equip));
    NoticeMgr.Ins.registerCB(NoticeType.bagToyRedpoint, this.checkBagRedPoint, this, this.moduleId);
    this.loadCacheData();
    this.transformTarget = UserCacheMgr.Ins.getBaseTypeData<string>(TRANSFORM_TOY_KEY) ?? "";
    NoticeMgr.Ins.registerCB(NoticeType.ToyTransform, this.canTransform, this);
  }

  override askData(): void {
    HeroArtifactProxy.Ins.GetHeroArtifactInfoRequest();
  }

  getArtifact(uuid = ""): Toy | undefined {
    return this.toys.get(uuid);
  }

  getHeroArtifact(heroUuid: string): Toy | undefined {
    return heroUuid ? this.artifactList.find((toy) => toy.heroUuid === heroUuid) : undefined;
  }

  getHeroArtifactList(heroUuid: string): Toy[] {
    return this.artifactList.filter((toy) => heroUuid && toy.heroUuid === heroUuid);
  }

  /** Updates toys. With `all`, those that aren't listed are removed. */
  updateArtifactByList(toys: Iterable<Toy> = [], all = false): void {
    const previousToys = this.artifactList;
    if (all) this.toys.clear();
    for (const toy of toys) {
      if ((toy.num ?? 0) > 0) this.toys.set(toy.uuid ?? "", toy);
      else this.toys.delete(toy.uuid ?? "");
    }
    const find: FindToy = (uuid) => findAgain(uuid, previousToys, this.artifactList);
    // A toy leaves its stack with its first level.
    const transformed = find(this.transformTarget);
    if (transformed?.level) this.curTransformToyUuid = transformed.uuid!;
    if (all) this.dispatchEvent(HeroArtifactEventType.ToysReloaded, find);
    this.dispatchEvent(HeroArtifactEventType.ArtifactListUpdate, find);
  }

  isArtifactBaptizeEmpty(toy: Toy): boolean {
    return !hasEntries(toy);
  }

  /** Returns the number of copies that can be used as material. */
  getToyCanUseNum(code: number): number {
    return this.countCopies(code, isSpare);
  }

  /** Returns the number of copies that are worn or have been changed. */
  getWearToyNumByCode(code: number): number {
    return this.countCopies(code, (toy) => !isSpare(toy));
  }

  /** Returns the price of a toy's next star. The toy itself doesn't count as material. */
  getUpStarCosts(toy: Toy): StarCost[] {
    const { costs = [] } = HeroArtifactLO.get(toy.code ?? 0) ?? {};
    return costs.map(([type, code, num]) => {
      const held = EntityDataLoader.Ins.getDataLoaderByTypeCode(type, code)?.heldNum ?? 0;
      const includesItself = type === Entity.EEntityTypeHeroArtifact && code === toy.code && isSpare(toy);
      return { type, code, num, held: includesItself ? held - 1 : held };
    });
  }

  isArtifactCanUpStar(toy: Toy, showTip = false): boolean {
    if (!HeroArtifactLO.get(toy.code ?? 0)?.nextCode) return false;
    const missing = this.getUpStarCosts(toy).find(({ held, num }) => held < num);
    const loader = missing && EntityDataLoader.Ins.getDataLoaderByTypeCode(missing.type, missing.code);
    if (loader && showTip) entityPorts.showLack(loader, EntityGetWayType.Text);
    return !missing;
  }

  // Entries

  isArtifactCanBaptize(uuid: string): boolean {
    return canBaptize(this.getArtifact(uuid)?.code ?? 0, ownRows);
  }

  GetToyUnlockCount(code: number): number {
    return openSlots(code, ownRows);
  }

  /** 1 until the player has opened the screen that rolls entries. */
  get needShowToyBaptizeUnlockRed(): number {
    return this.unlockRed;
  }

  set needShowToyBaptizeUnlockRed(value: number) {
    this.unlockRed = value;
    UserCacheMgr.Ins.saveBaseTypeData(UNLOCK_RED, value);
    this.dispatchEvent(HeroArtifactEventType.ShowToyBaptizeUnlockRedUpdate);
  }

  loadCacheData(): void {
    this.needShowToyBaptizeUnlockRed = UserCacheMgr.Ins.getBaseTypeData<number>(UNLOCK_RED) ?? 1;
  }

  isToyHaveBaptizeUnlockEquipRed(uuid: string): boolean {
    return this.unlockRed > 0 && UnlockMgr.Ins.checkPass(Feature.HeroArtifactBaptize).allow && this.isArtifactCanBaptize(uuid);
  }

  /** Whether a hero in the main team wears a toy that could have its entries rolled for the first time. */
  isHeroHaveToyBaptizeUnlockEquipRed(heroUuid: string): boolean {
    const { uuid } = this.getHeroArtifact(heroUuid) ?? {};
    return !!uuid && !!HeroModule.Ins.getHero(heroUuid)?.pos && this.isToyHaveBaptizeUnlockEquipRed(uuid);
  }

  /** Whether a toy can gain a star, or have its entries rolled for the first time. */
  canImproveToy(toy: Toy): boolean {
    return this.isArtifactCanUpStar(toy) || this.isToyHaveBaptizeUnlockEquipRed(toy.uuid ?? "");
  }

  checkBagRedPoint(): boolean {
    return this.artifactList.some((toy) => this.canImproveToy(toy));
  }

  // Transforming

  /** Uuid of the toy that is being transformed. */
  get curTransformToyUuid(): string {
    return this.transformTarget;
  }

  set curTransformToyUuid(uuid: string) {
    if (uuid === this.transformTarget) return;
    this.transformTarget = uuid;
    UserCacheMgr.Ins.saveBaseTypeData(TRANSFORM_TOY_KEY, uuid);
  }

  checkIsOpenTransform(): boolean {
    return UnlockMgr.Ins.checkPass(Feature.HeroArtifactUpSection).allow;
  }

  private canTransform(): boolean {
    if (!this.checkIsOpenTransform() || !GuildModule.Ins.isJoinGuild) return false;
    const toy = this.getArtifact(this.transformTarget);
    if (!toy) return ToyTransformUtil.checkHaveToyCanTransform();
    const isBreak = toyStep(toy, ownRows) === ReformStep.Section;
    return isBreak ? ToyTransformUtil.checkHaveBreakCostToy(toy) : ToyTransformUtil.checkHaveTransformCosts(toy);
  }

  private countCopies(code: number, isCounted: (toy: Toy) => boolean): number {
    const copies = this.artifactList.filter((toy) => toy.code === code && isCounted(toy));
    return copies.reduce((sum, { num = 0 }) => sum + num, 0);
  }
}
