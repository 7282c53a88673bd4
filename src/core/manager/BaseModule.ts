import { ClassUtils, RefClass } from "@/extension/basecore/ClassUtils";
import { Listener } from "@/extension/eventListener/Listener";
import type { GetLoginGameCommonInfoR_LoginGame_S2C } from "@/proxy/proto/LoginGameProto";
import { UserCacheMgr } from "../userCache/UserCacheMgr";

export type LoginData = GetLoginGameCommonInfoR_LoginGame_S2C;

/** Base of the feature controllers, and their life in the order of its steps. A restart makes new ones. */
export class BaseModule extends Listener {
  /** The feature's id: `askData` waits until it's open. */
  readonly moduleId: number = 0;
  /** What `askData` asks for has daily limits. */
  readonly isDaily: boolean = false;

  /** Once, before any server data. */
  onLoad(): void {}
  /** Takes from the login's data what all features lean on: player, VIP, wallet, tutorial. After a reconnect, too. */
  onPlayerData(_data: LoginData): void {}
  /** Registers red dots, jumps and listeners. */
  onEnterGame(): void {}
  /** Takes the feature's own part of the login's data. After a reconnect, too. */
  onLoginData(_data: LoginData): void {}
  /** Asks the server for the feature's data: then, after a reconnect, once the locked feature opens, and daily if `isDaily`. */
  askData(): void {}
  /** A reconnect, or a new day. */
  onUpdateData(_newDay: boolean): void {}
  /** Leaves alone what lies outside the client's own objects: those are forgotten anyway. */
  onExitGame(): void {}

  // A record on the device, for each player

  private cached: object | undefined;

  /** The controller's record: the saved one, or a new one. */
  protected cacheData<T extends object>(cls: new () => T): T {
    RefClass(cls);
    return (this.cached ??= Object.assign(new cls(), UserCacheMgr.Ins.getData<T>(this.cacheKey))) as T;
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
