import { imageSize } from "image-size";
import { type Asset, BytesAsset, fetchTexture, SpriteFrame, Texture } from "@/engine/assets";
import { assetReader, type AssetType, Bundle, splitPath } from "@/engine/Bundle";
import { Phase, Stage } from "@/engine/Stage";
import { files } from "@/platform/files";
import { ClassUtils, RefClass } from "../basecore/ClassUtils";
import { ins } from "../basecore/state";
import { i18n } from "../language/i18n";
import { PoolMgr } from "../pool/PoolMgr";
import { BaseProfiler } from "../profiler/BaseProfiler";
import { TimeMgr } from "../time/TimeMgr";
import { AssetUtils } from "./AssetUtils";
import { ExtAssetMgr } from "./ExtAssetMgr";
import { SpineAsset } from "./parsers/assets";
import { type Loaded, LoadTask, ResourceLoader, ResourceLoadPriority } from "./ResourceLoader";

export enum ResourceEventType {
  /** The argument is the error. */
  ResLoadError = 0,
}

export type LoadCallback<T> = (error: Error | null, result: T | null) => void;

interface KeptAsset {
  holdCount: number;
  /** Time at which it was last requested or released. */
  lastUsed: number;
  key?: string;
}

const EXTERNAL = ["ext_ui/", "voices/", "shuzhi/", "heroBust/", "fashion/", "model/", "model_bs/", "fairylandHero/", "userProto"];

/**
 * Loads every asset and keeps it while somebody holds it, and for a time after. Callbacks run in a later frame;
 * `stopLoad` cancels them by the id that a load returns.
 */
@RefClass
export class ResourceManager extends BaseProfiler {
  static readonly ExtDepResKey = "_extDepRes";
  static readonly UuidKey = "_uuid";

  static get sInstance(): ResourceManager {
    return ins(ResourceManager);
  }

  /** The bundles that a small package fetches from the resource host, and that host's address. */
  bundleOutside: string[] = [];
  resHost = "";

  private _dynamicAssetCacheTime = 3000;
  private _dynamicAssetCheckStep = 1000;
  private _gcTimer = 0;
  /** Loaded assets, with their number of holds. */
  private readonly _dynamicAssets = new Map<Asset, KeptAsset>();
  private readonly byKey = new Map<string, Asset>();
  private readonly loading = new Map<string, Promise<Asset>>();
  private readonly _loader = new ResourceLoader();

  constructor() {
    super();
    Bundle.locate = (name) => this.locate(name);
    Stage.Ins.on(Phase.Loads, () => this._loader.deliver((error) => this.logError(error)));
  }

  /** Sets how long unused assets are kept and how often that is checked, in seconds. */
  init(cacheTime: number, checkStep: number): void {
    this._dynamicAssetCacheTime = cacheTime * 1000;
    this._dynamicAssetCheckStep = checkStep * 1000;
    TimeMgr.Ins.remove(this._gcTimer);
    this._gcTimer = TimeMgr.Ins.callInterval(this._dynamicAssetCheckStep / 1000, () => this.releaseExpired());
  }

  dispose(): void {
    this._loader.dispose();
  }

  get maxRequestCountSimultaneously(): number {
    return this._loader.maxRequestCountSimultaneously;
  }

  set maxRequestCountSimultaneously(value: number) {
    this._loader.maxRequestCountSimultaneously = value;
  }

  // Loading

  get isLoading(): boolean {
    return this._loader.isBusy;
  }

  load<T extends Asset>(path: string, type: AssetType<T>, callback: LoadCallback<T>, priority?: ResourceLoadPriority): number {
    return this.schedule(this.getAsset(path, type) ?? this.findPicture(path, type), () => this.fetch(path, type), callback, priority);
  }

  loadSpriteFrame(path: string, callback: LoadCallback<SpriteFrame>, priority?: ResourceLoadPriority): number {
    return this.load(path, SpriteFrame, callback, priority);
  }

  loadBytes(path: string, callback: LoadCallback<Uint8Array>, priority?: ResourceLoadPriority): number {
    return this.load(path, BytesAsset, (error, asset) => callback(error, AssetUtils.getBytes(asset)), priority);
  }

  /** The assets arrive together, in the order of their paths. */
  loadList<T extends Asset>(paths: Iterable<string>, type: AssetType<T>, callback: LoadCallback<T[]>): number {
    return this.schedule(null, () => Promise.all([...paths].map((path) => this.fetch(path, type))), callback);
  }

  /** Loads assets in advance with low priority, models with their textures. Calls back at the end, even if some have failed. */
  preload(paths: Iterable<string>, type: AssetType, callback?: () => void): void {
    const pathList = [...paths];
    if (!pathList.length) {
      this.loadList([], type, () => callback?.());
      return;
    }
    let remaining = pathList.length;
    const countDown = (): void => {
      remaining--;
      if (!remaining) callback?.();
    };
    const onLoaded = (_error: unknown, asset: Asset | null): void => {
      const fetch = fetchTexture.value;
      if (fetch && asset instanceof SpineAsset) void Promise.all(asset.textures.map(fetch)).then(countDown);
      else countDown();
    };
    for (const path of pathList) this.load(path, type, onLoaded, ResourceLoadPriority.Low);
  }

  /** Loads a picture or, with any other `ext`, bytes from a web address. */
  loadRemote(
    address: string,
    { ext }: { ext?: string },
    callback: LoadCallback<Asset>,
    priority?: ResourceLoadPriority,
  ): number | undefined {
    if (typeof address !== "string") {
      callback(new Error(i18n`loadR 非字符串路径:${address}`), null);
      return undefined;
    }
    const read = /png|jpe?g|webp/.test(ext ?? "") ? readPicture : readBytes;
    return this.schedule(this.byKey.get(address), () => this.loadOnce(address, () => read(address)), callback, priority);
  }

  /** Loads a bundle; calls back at once if it's already loaded. */
  loadBundle(name: string, callback: LoadCallback<Bundle>): void {
    const bundle = Bundle.get(name);
    if (bundle) return callback(null, bundle);
    Bundle.load(name).then(
      (loaded) => callback(null, loaded),
      (error: Error) => callback(error, null),
    );
  }

  /** Cancels a load: its callback is never called. */
  stopLoad(id: number): void {
    this._loader.stop(id);
  }

  /** The asset of a path if it is loaded. */
  getAsset<T extends Asset>(path: string, type: AssetType<T>): T | null {
    return (this.byKey.get(keyOf(path, type)) as T | undefined) ?? null;
  }

  isExtRes(path: string): boolean {
    return EXTERNAL.some((prefix) => path.startsWith(prefix));
  }

  // Keeping

  /** Adds a hold: the asset is kept until `uncacheAsset` removes it. */
  cacheAsset(asset: Asset): void {
    this.markUsed(asset).holdCount++;
  }

  uncacheAsset(assets: Asset | readonly Asset[]): void {
    for (const asset of [assets].flat() as Asset[]) {
      const kept = this.markUsed(asset);
      kept.holdCount = Math.max(kept.holdCount - 1, 0);
    }
  }

  /** Registers an asset created at run time under its id. */
  addDynamicAsset(asset: Asset): void {
    this.keep(asset, asset._uuid);
  }

  /** Returns the asset that `addDynamicAsset` registered under an id. */
  getDynamicAsset(id: string): Asset | undefined {
    return this.byKey.get(id);
  }

  /** Releases assets without holds at once, whatever the cache time. */
  releaseUnused(): void {
    this.releaseExpired(0);
  }

  private schedule<T extends Loaded>(
    known: T | null | undefined,
    load: () => Promise<T>,
    callback: LoadCallback<T>,
    priority = ResourceLoadPriority.Normal,
  ): number {
    // Restarts the cache time, so that the asset isn't released before delivery.
    if (known) this.markUsed(known as Asset);
    const task = PoolMgr.Ins.impl(LoadTask);
    task.priority = priority;
    task.result = known ?? null;
    task.load = load;
    task.callback = (error, result) => {
      if (error) this.dispatchEvent(ResourceEventType.ResLoadError, error);
      for (const asset of [result ?? []].flat()) this.markUsed(asset);
      callback(error, result as T | null);
    };
    return this._loader.scheduleNextTask(task);
  }

  /** Returns a picture at once if its bundle is loaded: it's only cut out of the atlas. */
  private findPicture<T extends Asset>(path: string, type: AssetType<T>): T | null {
    if ((type as AssetType) !== SpriteFrame) return null;
    const picturePath = withoutExtension(path, type);
    const { bundleName, pathInBundle } = splitPath(picturePath);
    const bundle = Bundle.get(bundleName);
    if (!bundle?.hasPicture(pathInBundle)) return null;
    const picture = withUuid(picturePath, bundle.frame(pathInBundle));
    return this.keep(picture, keyOf(path, type)) as Asset as T;
  }

  private fetch<T extends Asset>(path: string, type: AssetType<T>): Promise<T> {
    return this.loadOnce(keyOf(path, type), () => Bundle.asset(withoutExtension(path, type), type));
  }

  /** Shares one load between all requests for the same asset. */
  private loadOnce<T extends Asset>(key: string, read: () => Promise<T>): Promise<T> {
    const asset = this.byKey.get(key);
    if (asset) return Promise.resolve(asset as T);
    let loading = this.loading.get(key);
    if (!loading) {
      loading = read()
        .then((newAsset) => this.keep(newAsset, key))
        .finally(() => this.loading.delete(key));
      this.loading.set(key, loading);
    }
    return loading as Promise<T>;
  }

  private keep<T extends Asset>(asset: T, key: string): T {
    this.markUsed(asset).key = key;
    this.byKey.set(key, asset);
    return asset;
  }

  private markUsed(asset: Asset): KeptAsset {
    let kept = this._dynamicAssets.get(asset);
    if (!kept) {
      kept = { holdCount: 0, lastUsed: 0 };
      this._dynamicAssets.set(asset, kept);
    }
    kept.lastUsed = TimeMgr.Ins.timestamp;
    return kept;
  }

  /** Releases assets without holds that were last used so many seconds ago. */
  private releaseExpired(seconds = this._dynamicAssetCacheTime / 1000): void {
    const latestUse = TimeMgr.Ins.timestamp - seconds;
    for (const [asset, { holdCount, lastUsed }] of this._dynamicAssets) {
      if (!holdCount && lastUsed <= latestUse) this.release(asset);
    }
  }

  private release(asset: Asset & { _extDepRes?: string[] }): void {
    const { key } = this._dynamicAssets.get(asset)!;
    this._dynamicAssets.delete(asset);
    if (key !== undefined) this.byKey.delete(key);
    ExtAssetMgr.Ins.release(asset);
    if (!asset._extDepRes) return;
    for (const [part, { holdCount }] of this._dynamicAssets) {
      if (!holdCount && asset._extDepRes.includes(part._uuid)) this.release(part);
    }
  }

  private locate(bundle: string): string | Promise<string> {
    if (this.isExtRes(`${bundle}/`)) return ExtAssetMgr.Ins.locate(bundle);
    return this.bundleOutside.includes(bundle) ? `${this.resHost}/assets/${bundle}` : bundle;
  }
}

/** Removes the file extension, which callers may include in a picture's path. */
const withoutExtension = (path: string, type: AssetType): string => (type === SpriteFrame ? path.replace(/\.(png|jpg)$/, "") : path);
const keyOf = (path: string, type: AssetType): string => `${withoutExtension(path, type)}.${ClassUtils.getClassName(type).toLowerCase()}`;

async function readBytes(address: string): Promise<Asset> {
  return withUuid(address, new BytesAsset(await files.read(address)));
}

/** Loads a picture from a web address or data URI, without the cache. */
export async function readPicture(address: string): Promise<SpriteFrame> {
  const { width, height } = imageSize(await files.read(address));
  return withUuid(address, new SpriteFrame(new Texture(files.url(address), width, height)));
}

assetReader(Texture, async (bundle, path) => (await readPicture(bundle.addressOf(path))).texture);

function withUuid<T extends Asset>(address: string, asset: T): T {
  asset._uuid = address;
  return asset;
}

// For the browser's console.
Object.assign(globalThis, { _a_r: () => ResourceManager.sInstance });
