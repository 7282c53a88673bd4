import { BaseModule } from "@/core/manager/BaseModule";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { UserCacheMgr } from "@/core/userCache/UserCacheMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { Dictionary } from "@/extension/basecore/Dictionary";
import { ins } from "@/extension/basecore/state";
import type { Carries } from "@/extension/eventListener/Listener";

export enum LocalStorageModuleEventType {
  /** The player's values have been read. */
  Loaded = 0,
}

export const LocalStorageKeys = { EliteArenaOpenTips: "EliteArenaOpenTips" } as const;

@RefClass
export class LocalStorageVo {
  storage = new Dictionary<string, unknown>();

  init(): void {
    this.storage = new Dictionary();
  }

  getItem<T = unknown>(key: string): T | undefined {
    return this.storage.getValue(key) as T | undefined;
  }

  setItem(key: string, value: unknown): void {
    this.storage.add(key, value);
  }

  removeItem(key: string): unknown {
    return this.storage.remove(key);
  }
}

const CACHE_KEY = "LocalStorageVo";

/** Small values of the player, kept on the device. */
@MVCRegister
export class LocalStorageModule extends BaseModule {
  static get Ins(): LocalStorageModule {
    return ins(LocalStorageModule);
  }

  declare readonly events: Carries<LocalStorageModuleEventType>;

  private vo = new LocalStorageVo();

  override onEnterGame(): void {
    this.vo = UserCacheMgr.Ins.getData<LocalStorageVo>(CACHE_KEY) ?? new LocalStorageVo();
    this.dispatchEvent(LocalStorageModuleEventType.Loaded);
  }

  getItem<T = unknown>(key: string): T | undefined {
    return this.vo.getItem(key);
  }

  setItem(key: string, value: unknown): void {
    this.vo.setItem(key, value);
    this.save();
  }

  removeItem(key: string): unknown {
    const value = this.vo.removeItem(key);
    this.save();
    return value;
  }

  private save(): void {
    UserCacheMgr.Ins.saveData(CACHE_KEY, this.vo);
  }
}
