import { ins } from "@/extension/basecore/state";
import { BaseLog } from "@/extension/log/BaseLog";
import { StreamMgr } from "@/extension/stream/StreamMgr";
import { storage } from "@/platform/storage";

const VERSION = 2;

/** Small records kept on the device: of a player, of a player's day, or of the device whoever plays. */
export class UserCacheMgr extends BaseLog {
  static get Ins(): UserCacheMgr {
    return ins(UserCacheMgr);
  }

  private user: string | undefined;
  private day = "";

  login(userId: string | number): void {
    this.user = String(userId);
  }

  logout(): void {
    this.user = undefined;
  }

  /** The day that the records of a day belong to. */
  setDateStr(day: string): void {
    this.day = day;
  }

  saveData(key: string, value: unknown): void {
    this.write(this.own("data", key), value);
  }

  getData<T = unknown>(key: string): T | null {
    return this.read<T>(this.own("data", key));
  }

  removaData(key: string): void {
    const place = this.own("data", key);
    if (place) storage.remove(place);
  }

  saveBaseTypeData(key: string, value: number | string): void {
    this.saveData(key, value);
  }

  getBaseTypeData<T extends number | string>(key: string): T | null {
    return this.getData<T>(key);
  }

  /** One place a key, whatever the day: yesterday's record is overwritten, not piled up. */
  saveTodayData(key: string, value: unknown): void {
    this.write(this.own("today", key), { day: this.day, value });
  }

  getTodayData<T = unknown>(key: string): T | null {
    const record = this.read<{ day: string; value?: T }>(this.own("today", key));
    return record?.day === this.day ? (record.value ?? null) : null;
  }

  saveGlobalData(key: string, value: unknown): void {
    this.write(this.getGlobalKey(key), value);
  }

  getGlobalData<T = unknown>(key: string): T | null {
    return this.read<T>(this.getGlobalKey(key));
  }

  getGlobalKey(key: string): string {
    return `${key}_${VERSION}`;
  }

  private own(kind: "data" | "today", key: string): string | undefined {
    return this.user === undefined ? undefined : `${kind}/${this.user}/${this.getGlobalKey(key)}`;
  }

  private write(place: string | undefined, value: unknown): void {
    if (!place) return this.logWarning("no player is logged in: nothing was saved");
    const bytes = StreamMgr.Ins.getBytes(value);
    if (!storage.set(place, btoa(Array.from(bytes, (byte) => String.fromCharCode(byte)).join("")))) {
      this.logWarning("the device keeps no more records", place);
    }
  }

  private read<T>(place: string | undefined): T | null {
    const text = place && storage.get(place);
    if (!text) return null;
    try {
      return StreamMgr.Ins.getVo<T>(Uint8Array.from(atob(text), (char) => char.charCodeAt(0)));
    } catch (error) {
      this.logWarning("unreadable record", place, error);
      return null;
    }
  }
}
