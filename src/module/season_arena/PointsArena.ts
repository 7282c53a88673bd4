import { BaseModule } from "@/core/manager/BaseModule";
import { TimerManager } from "@/core/manager/TimerManager";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import type { SentRequest } from "@/extension/socket/SentRequest";
import type { EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import { MODULE_Common_Enum as Feature, type ServerArenaType_Common_Enum as Zone } from "@/proxy/proto/CommonProto";
import type {
  SBattleRecord_SeasonArena_S2C as BattleRecord, SChalInfo_SeasonArena_S2C as Rival, SSeasonArenaInfo_SeasonArena_S2C as ArenaInfo,
} from "@/proxy/proto/SeasonArenaProto";
import { arenaSeason, zoneOf } from "@/rules/arena";
import { awaitBattle } from "../battle/afterBattle";
import { periodsOf } from "../entrance/PveEntranceConfig";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";

/** Pays for a challenge; across servers it's exchanged for one. */
export const TICKET = 30000159;

/** Points that the player and the opponent got from the last battle. */
export interface SeasonBattleExtInfo {
  grade: number;
  tGrade: number;
}

export enum ArenaEventType {
  serverInfoUpdate = 0,
  chalListUpdate = 1,
  RefreshRResponse = 2,
  skipBattleUpdate = 3,
  /** The player has moved to another zone. */
  warTypeUpdate = 4,
  recordUpdate = 5,
}

/** An arena in which players take points from each other. */
export abstract class PointsArena extends BaseModule {
  declare readonly events: { [E in ArenaEventType]: [] };

  abstract readonly battleType: BattleType;
  abstract override readonly moduleId: Feature;
  override readonly isDaily = true;
  info: ArenaInfo | undefined;
  /** Points of the last battle, once the server has sent them. */
  extInfo: SeasonBattleExtInfo | undefined;
  chalList: readonly Rival[] = [];
  /** Time on the device's clock when `info` came, in seconds. */
  private infoChangedAt = 0;
  /** In the server's order. */
  records: readonly BattleRecord[] = [];

  /** Adds a red dot for the arena. It's off between two seasons. */
  protected addDot(key: number, isLit: () => boolean): void {
    const isBetweenSeasons = (): boolean => arenaSeason(TimerManager.Ins.getServerTime(), periodsOf(Feature.SeasonArena))?.isOpen === false;
    NoticeMgr.Ins.setChildType(NoticeType.ArenaMain, key);
    NoticeMgr.Ins.registerCB(key, () => isLit.call(this) && !isBetweenSeasons(), this, this.moduleId);
  }

  override askData(): void {
    this.requestInfo();
    this.refresh();
  }

  /** Requests the player's record, which the attacks of others also change. */
  abstract requestInfo(): void;
  /** Requests other rivals. */
  abstract refresh(): void;
  abstract requestRecords(): void;
  protected abstract send(playerId: number): SentRequest;
  /** Offers a way to get another challenge. */
  abstract buyMore(): void;
  abstract get canChallenge(): boolean;

  /** The item that pays for challenges. */
  get ticketCode(): number {
    return TICKET;
  }

  get isOpen(): boolean {
    return UnlockMgr.Ins.checkPass(this.moduleId).allow;
  }

  /** Cache time in seconds; boards from before the last battle are outdated. */
  get boardTtl(): number {
    return Math.min(60, Date.now() / 1000 - this.infoChangedAt);
  }

  get points(): number {
    return this.info?.grade ?? 0;
  }

  get zone(): Zone {
    return zoneOf(this.points);
  }

  challenge(playerId: number): void {
    if (!this.canChallenge) return this.buyMore();
    this.extInfo = undefined;
    awaitBattle(this.send(playerId));
  }

  updateInfo(info: ArenaInfo | undefined): void {
    const previousZone = this.zone;
    this.info = info;
    this.infoChangedAt = Date.now() / 1000;
    this.dispatchEvent(ArenaEventType.serverInfoUpdate);
    if (this.zone !== previousZone) this.dispatchEvent(ArenaEventType.warTypeUpdate);
  }

  updateRivals(rivals: Iterable<Rival> = []): void {
    // Deleted players come without data, and can't be challenged.
    this.chalList = [...rivals].filter(({ baseInfo }) => baseInfo?.playerId);
    this.dispatchEvent(ArenaEventType.chalListUpdate);
  }

  updateRecords(records: Iterable<BattleRecord> = []): void {
    this.records = [...records];
    this.dispatchEvent(ArenaEventType.recordUpdate);
  }
}
