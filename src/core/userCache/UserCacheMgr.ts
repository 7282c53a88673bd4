import { ins } from "@/extension/basecore/state";
import { BaseLog } from "@/extension/log/BaseLog";
import { StreamMgr } from "@/extension/stream/StreamMgr";
import { storage } from "@/platform/storage";

const VERSION = 2;

/** Small records on the device: for a player, for a player's current day, or for all players. */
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

  /** Sets the current day, to which the records of a day belong. */
  setDateStr(day: string): void {
    this.day = day;
  }

  saveData(key: string, value: unknown): void {
    this.write(this.playerKey("data", key), value);
  }

  getData<T = unknown>(key: string): T | null {
    return this.read<T>(this.playerKey("data", key));
  }

  removaData(key: string): void {
    const storageKey = this.playerKey("data", key);
    if (storageKey) storage.remove(storageKey);
  }

  saveBaseTypeData(key: string, value: number | string): void {
    this.saveData(key, value);
  }

  getBaseTypeData<T extends number | string>(key: string): T | null {
    return this.getData<T>(key);
  }

  /** Saves a value for the current day. It replaces that of the day before. */
  saveTodayData(key: string, value: unknown): void {
    this.write(this.playerKey("today", key), { day: this.day, value });
  }

  getTodayData<T = unknown>(key: string): T | null {
    const record = this.read<{ day: string; value?: T }>(this.playerKey("today", key));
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

  private playerKey(kind: "data" | "today", key: string): string | undefined {
    return this.user === undefined ? undefined : `${kind}/${this.user}/${this.getGlobalKey(key)}`;
  }

  private write(storageKey: string | undefined, value: unknown): void {
    if (!storageKey) return this.logWarning("no player is logged in: nothing was saved");
    const bytes = StreamMgr.Ins.getBytes(value);
    const text = btoa(Array.from(bytes, (byte) => String.fromCharCode(byte)).join(""));
    if (!storage.set(storageKey, text)) this.logWarning("the device keeps no more records", storageKey);
  }

  private read<T>(storageKey: string | undefined): T | null {
    const text = storageKey && storage.get(storageKey);
    if (!text) return null;
    try {
      return StreamMgr.Ins.getVo<T>(Uint8Array.from(atob(text), (char) => char.charCodeAt(0)));
    } catch (error) {
      this.logWarning("unreadable record", storageKey, error);
      return null;
    }
  }
}
