import { HeroArtifactLO } from "@/config/heroArtifact";
import { BaseModule } from "@/core/manager/BaseModule";
import type { EventArgs, Carries } from "@/extension/eventListener/Listener";
import type { HeroArtifact_GameDef_S2C as Toy } from "@/proxy/proto/GameDefProto";
import type {
  ArtifactHistoryInfo_HeroArtifact_S2C, HeroArtifactRollbackPreviewR_HeroArtifact_S2C,
} from "@/proxy/proto/HeroArtifactProto";

/** Finds a toy by the uuid that it had before a change. */
export type FindToy = (formerUuid?: string) => Toy | undefined;

export enum HeroArtifactEventType {
  ArtifactListUpdate = 0,
  ArtifactHistoryListUpdate = 1,
  /** A star point of the handbook has been claimed. */
  ArtifactStarPoint = 2,
  ToyPutOnAndDown = 4,
  ToyUpStar = 5,
  /** The player wants to buy a toy in an activity's exchange. Carries the id of the goods. */
  BuyToyInActView122 = 6,
  /** A transformed toy has a new level, or a new stage. */
  ToyUpGrade = 7,
  ToyUpSection = 8,
  ToyResetPre = 9,
  ToyResetSuccsee = 10,
  HeroArtifactBaptizeRResponse = 11,
  HeroArtifactBaptizeExchangeRResponse = 12,
  HeroArtifactBaptizeResetRResponse = 13,
  ShowToyBaptizeUnlockRedUpdate = 14,
  /** The selection of the entries to keep in an exchange has changed. */
  HeroArtifactChangeUp = 15,
  /** All toys have come again, as with a new link: answers about them may have been lost. */
  ToysReloaded = 16,
}

interface Toys {
  heroArtifactList?: Iterable<Toy>;
}
type Changed = [reply: Toys, requestArgs: EventArgs];

const subTypeOf = (code: number): number => HeroArtifactLO.get(code)?.subType ?? 0;

/** The toys that the player has ever owned, and which of them have been claimed in the handbook. */
export class ToyHistory extends BaseModule {
  declare readonly events: Carries<HeroArtifactEventType, {
    [HeroArtifactEventType.ArtifactListUpdate]: [find: FindToy];
    [HeroArtifactEventType.ToysReloaded]: [find: FindToy];
    [HeroArtifactEventType.ToyUpStar]: [reply: { uuid?: string }, requestArgs: EventArgs];
    [HeroArtifactEventType.BuyToyInActView122]: [goods: number];
    [HeroArtifactEventType.ToyUpGrade]: Changed;
    [HeroArtifactEventType.ToyUpSection]: Changed;
    [HeroArtifactEventType.HeroArtifactBaptizeRResponse]: Changed;
    [HeroArtifactEventType.HeroArtifactBaptizeResetRResponse]: Changed;
    [HeroArtifactEventType.HeroArtifactBaptizeExchangeRResponse]: [reply: Toys, uuid: string];
    [HeroArtifactEventType.ToyResetPre]: [reply: HeroArtifactRollbackPreviewR_HeroArtifact_S2C];
  }>;

  /** Whether each code has been claimed. */
  private readonly history = new Map<number, boolean>();

  /** The row of each species with the first star. */
  get heroArtifactBookConfig(): HeroArtifactLO[] {
    return HeroArtifactLO.rows.filter(({ sectionLevel }) => sectionLevel === 1);
  }

  /** The claimed codes. */
  get claimedToys(): number[] {
    return [...this.history].flatMap(([code, isClaimed]) => (isClaimed ? [code] : []));
  }

  updateHistory(records: Iterable<ArtifactHistoryInfo_HeroArtifact_S2C> = []): void {
    for (const { code = 0, received = false } of records) this.history.set(code, received);
    this.dispatchEvent(HeroArtifactEventType.ArtifactHistoryListUpdate);
  }

  checkOneToyHasGetBySubType(subType: number): boolean {
    return this.codesOf(subType).length > 0;
  }

  /** Whether the player has owned a toy, but not claimed it yet. */
  checkArtifactHasPoint(code: number): boolean {
    return this.history.get(code) === false;
  }

  /** Whether nothing of the species has been claimed yet. */
  checkOneArtifactIsFirstGetPoint(subType: number): boolean {
    return !this.codesOf(subType).some((code) => this.history.get(code));
  }

  /** Returns the code with the lowest star that can be claimed, for the species of `code`. */
  checkOneArtifactCanReceivePointCode(code: number): number | undefined {
    return this.codesOf(subTypeOf(code)).find((ownedCode) => this.checkArtifactHasPoint(ownedCode));
  }

  /** Returns the claimed code with the highest star. */
  findOneToyHasRewardMaxStarBysubType(subType: number): number | undefined {
    return this.codesOf(subType).findLast((code) => this.history.get(code));
  }

  /** Returns the codes of a species that the player has owned, sorted by star. */
  private codesOf(subType: number): number[] {
    const rows = [...this.history.keys()].flatMap((code) => HeroArtifactLO.get(code) ?? []);
    return rows.filter((row) => row.subType === subType).sort((a, b) => a.sectionLevel - b.sectionLevel).map(({ code }) => code);
  }
}
