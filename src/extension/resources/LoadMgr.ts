import { type Asset, SpriteFrame, Texture } from "@/engine/assets";
import type { AssetType } from "@/engine/Bundle";
import type { Prefab } from "@/engine/Prefab";
import { ins } from "../basecore/state";
import { ResourceManager } from "./ResourceManager";

/** Lower values load first. */
export enum LoadPriorityType {
  /** For a screen that is being opened. */
  View = 0,
  Other = 1,
}

interface LoadInfo {
  priority: number;
}

interface Pack extends LoadInfo {
  paths: readonly string[];
  type: AssetType;
  done?(): void;
}

/** Loads packs of assets by priority, a limited number at a time, and keeps them. */
export class LoadMgr {
  static get Ins(): LoadMgr {
    return ins(LoadMgr);
  }

  private readonly cache = new Map<string, Asset>();
  private readonly waiting: Pack[] = [];
  private freeSlots = 5;

  init(threads = 5): void {
    this.freeSlots = threads;
  }

  hasRes(path: string): boolean {
    return this.cache.has(path);
  }

  getRes(path: string): Asset | undefined {
    return this.cache.get(path);
  }

  getPrefab(path: string): Prefab | undefined {
    return this.getRes(path) as Prefab | undefined;
  }

  getTexture(path: string): SpriteFrame | undefined {
    const texture = this.getRes(path);
    return texture instanceof Texture ? new SpriteFrame(texture) : undefined;
  }

  hasResList(paths?: readonly string[] | null): boolean {
    return !paths || paths.every((path) => this.hasRes(path));
  }

  sortPriority(a?: LoadInfo | null, b?: LoadInfo | null): number {
    return a && b ? Math.sign(a.priority - b.priority) : 0;
  }

  load(paths: readonly string[], type: AssetType, done?: () => void, priority = LoadPriorityType.Other): void {
    this.waiting.push({ paths, type, done, priority });
    this.waiting.sort((a, b) => this.sortPriority(a, b));
    this.startNext();
  }

  private keep(path: string, asset: Asset): void {
    if (this.hasRes(path)) return;
    ResourceManager.sInstance.cacheAsset(asset);
    this.cache.set(path, asset);
  }

  private startNext(): void {
    const pack = this.freeSlots > 0 ? this.waiting.shift() : undefined;
    if (!pack) return;
    this.freeSlots--;
    const missing = pack.paths.filter((path) => !this.hasRes(path));
    ResourceManager.sInstance.loadList(missing, pack.type, (_error, assets) => {
      assets?.forEach((asset, i) => this.keep(missing[i]!, asset));
      this.freeSlots++;
      pack.done?.();
      this.startNext();
    });
    this.startNext();
  }
}
