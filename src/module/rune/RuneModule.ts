import { RuneCombineLO, type RuneCost, RuneLO } from "@/config/equip";
import { BaseModule } from "@/core/manager/BaseModule";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { UIMgr } from "@/core/manager/UIMgr";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { UserCacheMgr } from "@/core/userCache/UserCacheMgr";
import { List } from "@/extension/basecore/List";
import { ins } from "@/extension/basecore/state";
import type { Carries } from "@/extension/eventListener/Listener";
import { UIEventType } from "@/extension/view/ViewEnums";
import { EEntityType_Common_Enum as Entity, MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import type { Rune_GameDef_S2C as Rune } from "@/proxy/proto/GameDefProto";
import { type CombineRuneR_Rune_S2C, RuneCombineCostType_Rune_Enum as CostType } from "@/proxy/proto/RuneProto";
import { RuneProxy } from "@/proxy/proxy/RuneProxy";
import { isSlotOpen, RUNE_SLOTS, runesBySlot, typeOfSlot } from "@/rules/runes";
import { ownRows } from "@/rules/rows";
import { EntityDataLoader } from "../common/entites/EntityDataLoader";
import { raiseOnce } from "../common/entites/batchEvents";
import { nextUpdateNumber } from "../common/entites/updateNumber";
import { countOf } from "../common/stacks";
import { HangUpModule } from "../hangup/HangUpModule";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";
import { PlayerModule } from "../player/PlayerModule";
import { PlayerModuleEventType } from "../player/PlayerModuleEventType";

export enum RuneModuleEventType {
  RuneListUpdate = 0,
  RunePutAndDown = 1,
  chooseRuneEvent = 2,
  RunePutDownEvent = 3,
  CloseView = 4,
  CombineRuneRResponse = 5,
  RuneCombineSkipUpdate = 6,
}

type ListChange = RuneModuleEventType.RuneListUpdate | RuneModuleEventType.RunePutAndDown | RuneModuleEventType.RunePutDownEvent;

const SKIP_KEY = "RuneCombineSkipRed";

const distinct = (numbers: number[]): number[] => [...new Set(numbers)];

/** The player's runes. Equal runes that nobody wears are in one stack. */
@MVCRegister
export class RuneModule extends BaseModule {
  static get Ins(): RuneModule {
    return ins(RuneModule);
  }

  declare readonly events: Carries<RuneModuleEventType, {
    [RuneModuleEventType.RuneListUpdate]: [changed?: Rune[]];
    [RuneModuleEventType.RunePutAndDown]: [changed?: Rune[]];
    [RuneModuleEventType.RunePutDownEvent]: [changed?: Rune[]];
    [RuneModuleEventType.chooseRuneEvent]: [uuid?: string];
    [RuneModuleEventType.CombineRuneRResponse]: [reply: CombineRuneR_Rune_S2C];
  }>;

  override readonly moduleId = Feature.Rune;
  readonly allPosNum = RUNE_SLOTS;
  /** Update number of the last full list, which includes all earlier rewards. */
  listUpdateNumber = 0;
  private readonly runes = new Map<string, Rune>();
  /** The player has already seen today that runes can be made. */
  private isSkipped = false;

  get runeList(): List<Rune> {
    return List.of(this.runes.values());
  }

  /** All rune levels, in ascending order. */
  get runeColorArray(): number[] {
    return distinct(RuneLO.rows.map(({ level }) => level)).sort((a, b) => a - b);
  }

  override askData(): void {
    RuneProxy.Ins.GetRuneInfoRequest();
  }

  override onEnterGame(): void {
    NoticeMgr.Ins.registerCB(NoticeType.RuneCombine, () => this.checkRuneCombineRed(), this, Feature.RuneCombine);
    PlayerModule.Ins.addListener(PlayerModuleEventType.OnNewDayPush, this.loadCacheData, this);
    UIMgr.Ins.addListener(UIEventType.OpenAnimationDone, (_event, [name]) => this.onOpened(name), this);
    this.loadCacheData();
  }

  loadCacheData(): void {
    this.skip(!!UserCacheMgr.Ins.getTodayData<{ isSkip: boolean }>(SKIP_KEY)?.isSkip);
  }

  private onOpened(name: unknown): void {
    if (name !== "RuneCombineView" || !this.checkRuneCombineRed()) return;
    UserCacheMgr.Ins.saveTodayData(SKIP_KEY, { isSkip: true });
    this.skip(true);
  }

  private skip(isSkipped: boolean): void {
    if (isSkipped === this.isSkipped) return;
    this.isSkipped = isSkipped;
    this.dispatchEvent(RuneModuleEventType.RuneCombineSkipUpdate);
    this.updateCombineDot();
  }

  private updateCombineDot(): void {
    NoticeMgr.Ins.updateNotice(NoticeType.RuneCombine);
  }

  // Inventory

  getRuneByUuid(uuid = ""): Rune | undefined {
    return this.runes.get(uuid);
  }

  /** A hero's runes, sorted by position. */
  getHeroRuneList(heroUuid: string): List<Rune> {
    const worn = [...this.runes.values()].filter((rune) => heroUuid && rune.heroUuid === heroUuid);
    const sorted = [...runesBySlot(worn, ownRows)].sort(([slotA], [slotB]) => slotA - slotB);
    return List.of(sorted.map(([, rune]) => rune));
  }

  getBagRuneNumByCode(code: number): number {
    return this.count((rune) => rune.code === code);
  }

  getBagRuneNumByTypeAndLevel(type: number, level: number): number {
    const codes = this.getCodesByTypeAndLevel(type, level);
    return this.count(({ code = 0 }) => codes.includes(code));
  }

  getCodesByTypeAndLevel(type: number, level: number): number[] {
    return RuneLO.rows.filter((row) => row.type === type && row.level === level).map(({ code }) => code);
  }

  getAllRuneType(): List<number> {
    return List.of(distinct(RuneLO.rows.map(({ type }) => type)));
  }

  private get unwornRunes(): Rune[] {
    return [...this.runes.values()].filter(({ heroUuid }) => !heroUuid);
  }

  private count(fits: (rune: Rune) => boolean): number {
    return countOf(this.unwornRunes.filter(fits));
  }

  /** Highest level of unworn runes; 0 without any. */
  bestFreeLevel(type: number): number {
    const rows = this.unwornRunes.flatMap(({ code = 0 }) => RuneLO.get(code) ?? []);
    return Math.max(0, ...rows.filter((row) => row.type === type).map(({ level }) => level));
  }

  // Changes

  replaceAll(runes: Iterable<Rune> = []): void {
    this.listUpdateNumber = nextUpdateNumber();
    this.runes.clear();
    for (const rune of runes) this.updateRune(rune);
    this.dispatchEvent(RuneModuleEventType.RuneListUpdate);
    this.updateCombineDot();
  }

  updateRewrdAndCostItem(change: Rune, notify = true): void {
    if (!change?.uuid) return;
    const stack = this.runes.get(change.uuid);
    if (stack) stack.num = (stack.num ?? 0) + (change.num ?? 0);
    this.updateRune(stack ?? change);
    if (notify) raiseOnce(this, RuneModuleEventType.RuneListUpdate);
    this.updateCombineDot();
  }

  updateRuneByList(runes: Iterable<Rune> = [], event?: ListChange): void {
    const list = [...runes];
    if (!list.length) return;
    for (const rune of list) this.updateRune(rune);
    if (event !== undefined) this.dispatchEvent(event, list);
    this.updateCombineDot();
  }

  private updateRune(rune: Rune): void {
    if ((rune.num ?? 0) > 0) this.runes.set(rune.uuid ?? "", rune);
    else this.runes.delete(rune.uuid ?? "");
  }

  // Hints

  /** Whether an open position could hold a better rune. */
  checkOneHeroHaveRuneCanUp(heroUuid: string): boolean {
    if (!UnlockMgr.Ins.checkPass(Feature.Rune).allow) return false;
    const levelOf = ({ code = 0 }: Rune): number => RuneLO.get(code)?.level ?? 0;
    const bestLevels = new Map<number, number>();
    for (const rune of this.unwornRunes) {
      const type = RuneLO.get(rune.code ?? 0)?.type ?? 0;
      bestLevels.set(type, Math.max(bestLevels.get(type) ?? 0, levelOf(rune)));
    }
    const worn = runesBySlot(this.getHeroRuneList(heroUuid), ownRows);
    const { sectionId } = HangUpModule.Ins;
    return Array.from({ length: RUNE_SLOTS }, (_, i) => i + 1).some((pos) => {
      const rune = worn.get(pos);
      const wornLevel = rune ? levelOf(rune) : 0;
      return isSlotOpen(pos, sectionId, ownRows) && (bestLevels.get(typeOfSlot(pos)) ?? 0) > wornLevel;
    });
  }

  /** How often a rune can be made. Slots that take the same runes each count all of them. */
  calculateCompoundNum(code: number): number {
    const { costsRune, costs } = RuneCombineLO.get(code) ?? {};
    if (!costsRune?.length) return 0;
    const timesByRunes = costsRune.map((cost) => {
      const [_kind, [_type, _code, neededNum]] = cost;
      return this.countForCost(cost) / neededNum;
    });
    const timesByItems = (costs ?? []).map(([type, itemCode, neededNum]) => {
      const heldNum = EntityDataLoader.Ins.getDataLoader({ type, code: itemCode })?.heldNum ?? 0;
      return heldNum / neededNum;
    });
    return Math.floor(Math.min(Number.MAX_SAFE_INTEGER, ...timesByRunes, ...timesByItems));
  }

  /** Number of unworn runes that a cost accepts: any of a type and level, or those with a code. */
  private countForCost([kind, needed]: RuneCost): number {
    if ((kind as CostType) === CostType.TypeLevel) {
      const [type, level] = needed;
      return this.getBagRuneNumByTypeAndLevel(type, level);
    }
    const [entityType, code] = needed;
    return (entityType as Entity) === Entity.EEntityTypeRune ? this.getBagRuneNumByCode(code) : 0;
  }

  checkRuneCombineRed(): boolean {
    if (this.isSkipped || !UnlockMgr.Ins.checkPass(Feature.RuneCombine).allow) return false;
    return RuneCombineLO.rows.some(({ code }) => this.calculateCompoundNum(code) > 0);
  }
}
