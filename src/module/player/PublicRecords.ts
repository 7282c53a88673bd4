import { TimeMgr } from "@/extension/time/TimeMgr";

interface PublicRecord<T> {
  info?: T;
  /** The seconds of its arrival and of the last request for it. */
  dt: number;
  lastGetDataDt: number;
}

const seconds = (): number => Math.floor(Date.now() / 1000);

/** What the server has said of other players, by player and feature. */
export class PublicRecords<T> {
  private readonly records = new Map<string, PublicRecord<T>>();

  /** Both hand on the values of whoever wants to know. */
  constructor(
    private readonly ask: (playerId: number, moduleId: number, values: readonly unknown[]) => void,
    private readonly tell: (info: T, values: readonly unknown[]) => void,
  ) {}

  static keyOf(playerId: number, moduleId = 0): string {
    return `${playerId}_${moduleId}`;
  }

  get(key: string): Readonly<PublicRecord<T>> | undefined {
    return this.records.get(key);
  }

  /** The record, if it is no older than `ttl` seconds; else it is asked for, once a second at most. */
  find(playerId: number, moduleId: number, ttl: number, values: readonly unknown[]): T | undefined {
    const key = PublicRecords.keyOf(playerId, moduleId);
    const now = seconds();
    const known = this.records.get(key) ?? { dt: 0, lastGetDataDt: 0 };
    if (known.info && known.dt + ttl >= now) {
      this.tell(known.info, values);
      return known.info;
    }
    if (now - known.lastGetDataDt > 1) {
      this.records.set(key, { ...known, lastGetDataDt: now });
      this.ask(playerId, moduleId, values);
      return undefined;
    }
    TimeMgr.Ins.callLater(1, () => this.find(playerId, moduleId, ttl, values));
    return undefined;
  }

  store(playerId: number, moduleId: number, info: T, values: readonly unknown[]): void {
    const key = PublicRecords.keyOf(playerId, moduleId);
    this.records.set(key, { lastGetDataDt: 0, ...this.records.get(key), info, dt: seconds() });
    this.tell(info, values);
  }

  /** Whoever waits for a record still gets it. */
  clear(): void {
    this.records.clear();
  }
}
