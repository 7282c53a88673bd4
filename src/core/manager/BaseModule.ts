import { ClassUtils, RefClass } from "@/extension/basecore/ClassUtils";
import { Listener } from "@/extension/eventListener/Listener";
import type { GetLoginGameCommonInfoR_LoginGame_S2C } from "@/proxy/proto/LoginGameProto";
import { UserCacheMgr } from "../userCache/UserCacheMgr";

export type LoginData = GetLoginGameCommonInfoR_LoginGame_S2C;

/** Base of the feature controllers. Its steps are called in this order. A restart creates new controllers. */
export class BaseModule extends Listener {
  /** The feature's id. `askData` isn't called while the feature is locked. */
  readonly moduleId: number = 0;
  /** Whether `askData` is also called each day. */
  readonly isDaily: boolean = false;

  /** Called once, before any server data. */
  onLoad(): void {}
  /** Reads the login data that all features need: player, VIP, wallet, tutorial. Also called after a reconnect. */
  onPlayerData(_data: LoginData): void {}
  /** Registers red dots, jumps and listeners. */
  onEnterGame(): void {}
  /** Reads the feature's own part of the login data. Also called after a reconnect. */
  onLoginData(_data: LoginData): void {}
  /** Requests the feature's data. Called at the login, after a reconnect, when the feature is unlocked, and daily if `isDaily`. */
  askData(): void {}
  /** Called after a reconnect, and on a new day. */
  onUpdateData(_newDay: boolean): void {}
  /** Called before a restart. Stops timers and listeners outside the client's own objects, which are dropped anyway. */
  onExitGame(): void {}

  // A record on the device, for each player

  private cached: object | undefined;

  /** The controller's record: the saved one, or a new one. */
  protected cacheData<T extends object>(cls: new () => T): T {
    RefClass(cls);
    this.cached ??= Object.assign(new cls(), UserCacheMgr.Ins.getData<T>(this.cacheKey));
    return this.cached as T;
  }

  saveCacheData(): void {
    if (this.cached) UserCacheMgr.Ins.saveData(this.cacheKey, this.cached);
  }

  clearCacheData(): void {
    this.cached = undefined;
    UserCacheMgr.Ins.removaData(this.cacheKey);
  }

  private get cacheKey(): string {
    return ClassUtils.getClassName(this);
  }
}
