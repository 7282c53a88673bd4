import { AvatarLO, HeroFosterLO, HeroHandbookLO, HeroLO } from "@/config/hero";
import { BaseModule } from "@/core/manager/BaseModule";
import { LastSent } from "@/core/manager/LastSent";
import { Dictionary } from "@/extension/basecore/Dictionary";
import type { List } from "@/extension/basecore/List";
import type { Carries, EventArgs } from "@/extension/eventListener/Listener";
import type { Hero_GameDef_S2C as Hero, SClientReward_GameDef_S2C, TransformHero_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import type {
  GetHeroCommonInfoR_Hero_S2C,
  GetHeroInfoR_Hero_S2C,
  HeroCommonInfo_Hero_S2C,
  HeroCommonInfoP_Hero_S2C,
  HeroHistoryInfo_Hero_S2C,
  HeroTransformHistoryInfo_Hero_S2C,
} from "@/proxy/proto/HeroProto";
import { raiseOnce } from "../common/entites/batchEvents";
import { EHeroEventType } from "./EHeroEventType";

/** The hero who leaves or joins, the successor or the hero who lends a level, and the selecter that asked. */
type TeamChange = [uuid: string, otherUuid: string | undefined, selecter: object | undefined];
type Bond = [hero: Hero, before: Hero | undefined, transform: TransformHero_GameDef_S2C | undefined];

/** The player's heroes as the server sends them, and values that follow from their records. */
export class HeroRoster extends BaseModule {
  declare readonly events: Carries<EHeroEventType, {
    [EHeroEventType.NormalPutDown]: TeamChange;
    [EHeroEventType.RebornPutDown]: TeamChange;
    [EHeroEventType.ChangePutDown]: TeamChange;
    [EHeroEventType.TeamMapChangePutDown]: TeamChange;
    [EHeroEventType.NormalPutOn]: TeamChange;
    [EHeroEventType.TeamMapPutOn]: TeamChange;
    [EHeroEventType.BindVoidHeroRResponse]: Bond;
    [EHeroEventType.UnbindVoidHeroRResponse]: Bond;
    [EHeroEventType.BindVoidHeroPreviewRResponse]: [preview: Hero | undefined, uuid: string];
    [EHeroEventType.PlayHandBookRewardAnim]: [reward: SClientReward_GameDef_S2C | undefined];
    [EHeroEventType.HeroPreview]: [heroes?: Iterable<Hero>];
    [EHeroEventType.HeroTransform]: [push: HeroCommonInfoP_Hero_S2C];
  }>;

  readonly MaxFormationHeroNum = 5;

  private readonly heroes = new Dictionary<string, Hero>();
  private readonly uuidOnPos: Record<number, string> = {};
  private readonly posOfUuid: Record<string, number> = {};
  /** The owned hero of each species. */
  readonly subtype2UuidMap: Record<number, string> = {};
  /** Bonds in both directions. */
  readonly voidBindMap: Record<string, string> = {};

  // Heroes

  getHero(uuid: string | undefined): Hero | undefined {
    return this.heroes.getValue(uuid ?? "");
  }

  get heroList(): List<Hero> {
    return this.heroes.getValues();
  }

  getHeroBySubType(subType: number): Hero | null {
    return this.getHero(this.subtype2UuidMap[subType]) ?? null;
  }

  hasHeroBySubType(subType: number): boolean {
    return subType in this.subtype2UuidMap;
  }

  isVoidHero(hero: Hero | undefined): boolean {
    return !!HeroLO.get(hero?.code ?? 0)?.isVoidHero;
  }

  /** Adds a hero, or replaces its record. */
  addHero(hero: Hero | undefined, notify = true): void {
    const { uuid, pos = 0, boundHeroUuid } = hero ?? {};
    if (!hero || !uuid) return;
    const before = this.heroes.getValue(uuid);
    this.heroes.setValue(uuid, hero);
    if (before?.boundHeroUuid !== boundHeroUuid) this.updateBond(uuid, before?.boundHeroUuid, boundHeroUuid);
    this.forgetSpecies(uuid);
    const { subType } = HeroLO.get(hero.code ?? 0) ?? {};
    if (subType) this.subtype2UuidMap[subType] = uuid;
    this.place(uuid, pos);
    if (notify) this.onHeroListUpdate();
  }

  addHeroList(list: Iterable<Hero> | undefined): void {
    if (!list) return;
    for (const hero of list) this.addHero(hero, false);
    this.onHeroListUpdate();
  }

  removeHero(uuid: string): void {
    const hero = this.heroes.remove(uuid);
    if (!hero) return;
    this.updateBond(uuid, this.voidBindMap[uuid]);
    this.place(uuid, 0);
    this.forgetSpecies(uuid);
    this.onHeroListUpdate();
  }

  private forgetSpecies(uuid: string): void {
    for (const subType in this.subtype2UuidMap) if (this.subtype2UuidMap[subType] === uuid) delete this.subtype2UuidMap[subType];
  }

  protected onHeroListUpdate(): void {
    raiseOnce(this, EHeroEventType.HeroListUpdate);
  }

  private updateBond(uuid: string, oldPartner: string | undefined, newPartner?: string): void {
    if (oldPartner) {
      delete this.voidBindMap[uuid];
      delete this.voidBindMap[oldPartner];
    }
    if (newPartner) {
      this.voidBindMap[uuid] = newPartner;
      this.voidBindMap[newPartner] = uuid;
    }
  }

  /** Sets a hero's position. A hero that is displaced keeps its own until its record arrives. */
  private place(uuid: string, pos: number): void {
    const before = this.posOfUuid[uuid] ?? 0;
    if (before !== pos && this.uuidOnPos[before] === uuid) delete this.uuidOnPos[before];
    if (pos) {
      this.uuidOnPos[pos] = uuid;
      this.posOfUuid[uuid] = pos;
    } else delete this.posOfUuid[uuid];
    if (before || pos) this.dispatchEvent(EHeroEventType.OnFormationHeroInfoUpdate);
  }

  // The main team

  /** The main team with changes that the server hasn't confirmed. */
  readonly sentTeam = new LastSent<Record<string, number>>(() => this.onHeroListUpdate());

  isHeroOnFormation(uuid: string): boolean {
    return uuid in this.posOfUuid;
  }

  getUuid2BattlePosMap(): Record<string, number> {
    return { ...this.posOfUuid };
  }

  /** Uuids by position, beginning at index 0. Free positions are undefined. */
  get uuidListOnPos(): (string | undefined)[] {
    return Array.from({ length: this.MaxFormationHeroNum }, (_, i) => this.uuidOnPos[i + 1]);
  }

  get onPosCount(): number {
    return Object.keys(this.uuidOnPos).length;
  }

  /** The first free position, or 0. */
  get firstEmptyPos(): number {
    return this.uuidListOnPos.findIndex((uuid) => !uuid) + 1;
  }

  getOnPosHerosInfo(): Hero[] {
    return this.uuidListOnPos.flatMap((uuid) => this.getHero(uuid) ?? []);
  }

  // Server data at the start

  private hasHeroInfo = false;
  private hasCommonInfo = false;

  get getHeroInfoRequestDone(): boolean {
    return this.hasHeroInfo;
  }

  onGetHeroInfoRequestR({ heroList }: GetHeroInfoR_Hero_S2C): void {
    const ownedUuids = new Set(Array.from(heroList ?? [], ({ uuid }) => uuid));
    for (const { uuid = "" } of this.heroList) if (!ownedUuids.has(uuid)) this.removeHero(uuid);
    for (const uuid of ownedUuids) this.addGetHeroViewShowedHero(uuid!);
    this.hasHeroInfo = true;
    this.addHeroList(heroList ?? []);
    this.notifyWhenComplete();
  }

  onGetHeroCommonInfoR({ historyList, historyTransformList, commonInfo }: GetHeroCommonInfoR_Hero_S2C, args?: EventArgs): void {
    this.hasCommonInfo = true;
    this.updateHistoryHeroInfo(historyList, historyTransformList);
    // Missing as long as nothing has been received.
    this.updateCommonInfo(commonInfo ?? {}, args);
    this.notifyWhenComplete();
  }

  private notifyWhenComplete(): void {
    if (this.hasHeroInfo && this.hasCommonInfo) this.dispatchEvent(EHeroEventType.HeroModuleInfoAllGet);
  }

  // All heroes that the player has ever owned

  /** Whether the next history replaces the known one, as during a conversion of heroes. */
  isClearHeroHistory = false;
  readonly historyHeroInfo = new Dictionary<number, HeroHistoryInfo_Hero_S2C>();
  readonly activeSubType = new Dictionary<number, true>();
  /** The highest transform level of each species. */
  protected readonly transformHistory = new Dictionary<number, number>();

  containsHeroInHistroy(code: number): boolean {
    return this.historyHeroInfo.contains(code);
  }

  getHeroMaxTransformLevelBySubtype(subType: number): number {
    return this.transformHistory.getValue(subType) ?? 0;
  }

  /** Returns the codes of a species that the player has owned. */
  protected historyOf(subType: number): number[] {
    return this.historyHeroInfo.getKeys(false).getArray().filter((code) => HeroLO.get(code)?.subType === subType);
  }

  updateHistoryHeroInfo(heroes?: Iterable<HeroHistoryInfo_Hero_S2C>, transforms?: Iterable<HeroTransformHistoryInfo_Hero_S2C>): void {
    if (heroes && this.isClearHeroHistory) this.historyHeroInfo.clear();
    for (const record of heroes ?? []) {
      this.historyHeroInfo.setValue(record.code ?? 0, record);
      const row = HeroLO.get(record.code ?? 0);
      if (row) this.activeSubType.setValue(row.subType, true);
    }
    if (transforms && this.isClearHeroHistory) this.transformHistory.clear();
    for (const { subType = 0, transformLevel = 0 } of transforms ?? []) this.transformHistory.setValue(subType, transformLevel);
    this.dispatchEvent(EHeroEventType.UpdateHeroHistory);
    this.onHistoryUpdate();
    this.isClearHeroHistory = false;
  }

  protected onHistoryUpdate(): void {}

  // Rewards of the handbook

  private commonInfo: HeroCommonInfo_Hero_S2C | undefined;
  private received = new Set<number>();

  getCommonInfo(): HeroCommonInfo_Hero_S2C | undefined {
    return this.commonInfo;
  }

  /** The second argument has no effect. */
  updateCommonInfo(commonInfo: HeroCommonInfo_Hero_S2C | undefined, _args?: EventArgs): void {
    if (!commonInfo) return;
    this.commonInfo = commonInfo;
    this.updateHasReceiveDic();
    this.dispatchEvent(EHeroEventType.CommonInfoUpdate);
    this.dispatchEvent(EHeroEventType.HeroStarHandBookPoint);
  }

  updateHasReceiveDic(): void {
    this.received = new Set(this.commonInfo?.starReceivedList);
  }

  /** Announces a score reward of the handbook. */
  heroStarHandBookReward(reward: SClientReward_GameDef_S2C | undefined): void {
    this.dispatchEvent(EHeroEventType.HeroStarHandBookReward);
    this.dispatchEvent(EHeroEventType.PlayHandBookRewardAnim, reward);
  }

  protected hasReceived(code: number): boolean {
    return this.received.has(code);
  }

  /** Returns the milestones of a species whose rewards have been received. */
  protected receivedTransforms(subType: number): number[] {
    return [...(this.commonInfo?.transformReceivedMap?.getValue(subType)?.transformList ?? [])];
  }

  getHeroTransformMaxGotLevel(subType: number): number {
    return Math.max(0, ...this.receivedTransforms(subType));
  }

  // Rows

  getAvatorFromCode(code = 0): AvatarLO | undefined {
    return AvatarLO.get(HeroLO.get(code)?.avatarCode ?? 0) ?? undefined;
  }

  getHeroNameFromCode(code: number): string | undefined {
    return this.getAvatorFromCode(code)?.name;
  }

  getHeroNameFromLo({ avatarCode }: HeroLO): string {
    return AvatarLO.get(avatarCode)?.name ?? "";
  }

  getSomeHeroBySubType(subType: number): HeroLO | null {
    return HeroLO.rows.find((row) => row.subType === subType) ?? null;
  }

  /** Returns the hero that stands for each species in the handbook. */
  getHandBookAllConfig(): HeroLO[] {
    return HeroHandbookLO.rows.flatMap(({ code }) => HeroLO.get(code) ?? []);
  }

  getHeroFosterCfg(code: number, level: number): HeroFosterLO | undefined {
    return HeroFosterLO.rows.findLast((row) => row.code === code && row.level === level);
  }

  // Gains of the last cultivation, by place

  addFosterAttr: Record<number, number> = {};
  /** Uuid of the hero with these gains. */
  fosteredUuid = "";

  /** Calculates the gains. It has to be called before the new record replaces the old one. */
  heroFosterData({ uuid = "", fosterAttr }: Hero): void {
    const before = this.getHero(uuid)?.fosterAttr;
    const gains = [...(fosterAttr ?? [])].map(([place, value]) => [place, value - (before?.getValue(place) ?? 0)] as const);
    this.addFosterAttr = Object.fromEntries(gains.filter(([, gain]) => gain > 0));
    this.fosteredUuid = uuid;
    this.dispatchEvent(EHeroEventType.HeroPotentialityUpdate);
  }

  // Heroes whom the player has been shown since the start

  private readonly shownInSection = new Set<string>();
  private readonly shownInReveal = new Set<string>();

  addUpSectionViewShowedHero(uuid: string): void {
    this.shownInSection.add(uuid);
  }

  isHeroShowInUpSectionView(uuid: string): boolean {
    return this.shownInSection.has(uuid);
  }

  addGetHeroViewShowedHero(uuid: string): void {
    this.shownInReveal.add(uuid);
  }

  isHeroShowInGetHeroView(uuid: string): boolean {
    return this.shownInReveal.has(uuid);
  }
}
