import { Answers } from "@/core/manager/Answers";
import type { SentRequest } from "@/extension/socket/SentRequest";
import { TimeMgr } from "@/extension/time/TimeMgr";

const seconds = (): number => Math.floor(Date.now() / 1000);

/** Cached records of other players, by player and feature. */
export class PublicRecords<T> {
  private readonly records = new Answers<T>();
  /** Time of the last request in seconds, by key. */
  private readonly requestTimes = new Map<string, number>();

  /** Both functions get the caller's values. */
  constructor(
    private readonly request: (playerId: number, moduleId: number, values: readonly unknown[]) => SentRequest,
    private readonly notify: (info: T, values: readonly unknown[]) => void,
  ) {}

  static keyOf(playerId: number, moduleId = 0): string {
    return `${playerId}_${moduleId}`;
  }

  get(key: string): T | undefined {
    return this.records.get(key);
  }

  /** Returns the record if it's at most `ttl` seconds old; otherwise requests it, once a second at most. */
  find(playerId: number, moduleId: number, ttl: number, values: readonly unknown[]): T | undefined {
    const key = PublicRecords.keyOf(playerId, moduleId);
    const now = seconds();
    const record = this.records.get(key, (time) => time + ttl >= now);
    if (record) {
      this.notify(record, values);
      return record;
    }
    if (now - (this.requestTimes.get(key) ?? 0) > 1) {
      this.requestTimes.set(key, now);
      this.request(playerId, moduleId, values);
      return undefined;
    }
    TimeMgr.Ins.callLater(1, () => this.find(playerId, moduleId, ttl, values));
    return undefined;
  }

  store(playerId: number, moduleId: number, info: T, values: readonly unknown[]): void {
    this.records.set(PublicRecords.keyOf(playerId, moduleId), info, seconds());
    this.notify(info, values);
  }

  /** Pending requests are still answered. */
  clear(): void {
    this.records.clear();
    this.requestTimes.clear();
  }
}
