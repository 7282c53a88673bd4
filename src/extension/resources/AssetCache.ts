import type { Asset } from "@/engine/assets";
import { TimeMgr } from "../time/TimeMgr";
import { ExtAssetMgr } from "./ExtAssetMgr";

interface Entry {
  /** How many hold the asset. */
  holdCount: number;
  lastUsed: number;
  key?: string;
}

/** The loaded assets. One that is held stays; the others are released some time after their last use. */
export class AssetCache {
  private readonly entries = new Map<Asset, Entry>();
  private readonly byKey = new Map<string, Asset>();

  get(key: string): Asset | undefined {
    return this.byKey.get(key);
  }

  add<T extends Asset>(key: string, asset: T): T {
    this.markUsed(asset).key = key;
    this.byKey.set(key, asset);
    return asset;
  }

  hold(asset: Asset): void {
    this.markUsed(asset).holdCount++;
  }

  endHold(asset: Asset): void {
    const entry = this.markUsed(asset);
    entry.holdCount = Math.max(entry.holdCount - 1, 0);
  }

  markUsed(asset: Asset): Entry {
    let entry = this.entries.get(asset);
    if (!entry) {
      entry = { holdCount: 0, lastUsed: 0 };
      this.entries.set(asset, entry);
    }
    entry.lastUsed = TimeMgr.Ins.timestamp;
    return entry;
  }

  /** Releases the assets that nobody holds and nobody has used for so many seconds. */
  releaseUnused(seconds: number): void {
    const latestUse = TimeMgr.Ins.timestamp - seconds;
    for (const [asset, { holdCount, lastUsed }] of this.entries) {
      if (!holdCount && lastUsed <= latestUse) this.release(asset);
    }
  }

  /** Releases an asset, and the textures from which it was assembled unless somebody holds them. */
  private release(asset: Asset & { _extDepRes?: string[] }): void {
    const { key } = this.entries.get(asset)!;
    this.entries.delete(asset);
    if (key !== undefined) this.byKey.delete(key);
    ExtAssetMgr.Ins.release(asset);
    if (!asset._extDepRes) return;
    for (const [part, { holdCount }] of this.entries) {
      if (!holdCount && asset._extDepRes.includes(part._uuid)) this.release(part);
    }
  }
}
