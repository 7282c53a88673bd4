import { type Asset, BytesAsset, fetchTexture, SpriteFrame } from "@/engine/assets";
import { type AssetType, Bundle, splitPath } from "@/engine/Bundle";
import { Phase, Stage } from "@/engine/Stage";
import { ClassUtils, RefClass } from "../basecore/ClassUtils";
import { ins } from "../basecore/state";
import { i18n } from "../language/i18n";
import { PoolMgr } from "../pool/PoolMgr";
import { BaseProfiler } from "../profiler/BaseProfiler";
import { TimeMgr } from "../time/TimeMgr";
import { AssetCache } from "./AssetCache";
import { AssetUtils } from "./AssetUtils";
import { ExtAssetMgr } from "./ExtAssetMgr";
import { isExternalArt } from "./externalArt";
import { readBytes, readPicture } from "./fileAssets";
import { SpineAsset } from "./parsers/assets";
import { type Loaded, LoadTask, ResourceLoader, ResourceLoadPriority } from "./ResourceLoader";

export enum ResourceEventType {
  /** The argument is the error. */
  ResLoadError = 0,
}

export type LoadCallback<T> = (error: Error | null, result: T | null) => void;

/**
 * Loads all assets by their paths. Callbacks run in a later frame; `stopLoad` cancels them by the id that a load returns. Whoever goes on
 * using an asset holds it with `cacheAsset`, as unused ones are released.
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

  private readonly cache = new AssetCache();
  private readonly queue = new ResourceLoader();
  /** Assets that are being loaded, by key. */
  private readonly loading = new Map<string, Promise<Asset>>();
  private releaseTimer = 0;

  constructor() {
    super();
    Bundle.locate = (name) => this.bundleAddress(name);
    Stage.Ins.on(Phase.Loads, () => this.queue.deliver((error) => this.logError(error)));
  }

  /** Sets how long unused assets are kept and how often that is checked, in seconds. */
  init(cacheTime: number, checkStep: number): void {
    TimeMgr.Ins.remove(this.releaseTimer);
    this.releaseTimer = TimeMgr.Ins.callInterval(checkStep, () => this.cache.releaseUnused(cacheTime));
  }

  dispose(): void {
    this.queue.dispose();
  }

  get maxRequestCountSimultaneously(): number {
    return this.queue.maxRequestCountSimultaneously;
  }

  set maxRequestCountSimultaneously(value: number) {
    this.queue.maxRequestCountSimultaneously = value;
  }

  get isLoading(): boolean {
    return this.queue.isBusy;
  }

  // Loading

  load<T extends Asset>(path: string, type: AssetType<T>, callback: LoadCallback<T>, priority?: ResourceLoadPriority): number {
    const loaded = this.getAsset(path, type) ?? this.cutPicture(path, type);
    return this.schedule(loaded, () => this.readAsset(path, type), callback, priority);
  }

  loadSpriteFrame(path: string, callback: LoadCallback<SpriteFrame>, priority?: ResourceLoadPriority): number {
    return this.load(path, SpriteFrame, callback, priority);
  }

  loadBytes(path: string, callback: LoadCallback<Uint8Array>, priority?: ResourceLoadPriority): number {
    return this.load(path, BytesAsset, (error, asset) => callback(error, AssetUtils.getBytes(asset)), priority);
  }

  /** The assets arrive together, in the order of their paths. */
  loadList<T extends Asset>(paths: Iterable<string>, type: AssetType<T>, callback: LoadCallback<T[]>): number {
    return this.schedule(null, () => Promise.all([...paths].map((path) => this.readAsset(path, type))), callback);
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
    return this.schedule(this.cache.get(address), () => this.readOnce<Asset>(address, () => read(address)), callback, priority);
  }

  /** Loads assets in advance with low priority, models with their textures. Calls back at the end, even if some have failed. */
  preload(paths: Iterable<string>, type: AssetType, callback?: () => void): void {
    const pathList = [...paths];
    // Without paths it calls back in a later frame, too.
    if (!pathList.length) this.loadList([], type, () => callback?.());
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

  /** Cancels a load: its callback is never called. */
  stopLoad(id: number): void {
    this.queue.stop(id);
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

  /** Whether a path leads to art outside the game's own bundles. */
  isExtRes(path: string): boolean {
    return isExternalArt(path);
  }

  // Loaded assets

  /** The asset of a path if it is loaded. */
  getAsset<T extends Asset>(path: string, type: AssetType<T>): T | null {
    return (this.cache.get(keyOf(path, type)) as T | undefined) ?? null;
  }

  /** Adds a hold: the asset is kept until `uncacheAsset` removes it. */
  cacheAsset(asset: Asset): void {
    this.cache.hold(asset);
  }

  /** Removes a hold from each. */
  uncacheAsset(assets: Asset | readonly Asset[]): void {
    for (const asset of [assets].flat() as Asset[]) this.cache.endHold(asset);
  }

  /** Registers an asset created at run time under its id. */
  addDynamicAsset(asset: Asset): void {
    this.cache.add(asset._uuid, asset);
  }

  /** Returns the asset that `addDynamicAsset` registered under an id. */
  getDynamicAsset(id: string): Asset | undefined {
    return this.cache.get(id);
  }

  /** Releases assets without holds at once, whatever the cache time. */
  releaseUnused(): void {
    this.cache.releaseUnused(0);
  }

  /** Queues a load. The callback for an asset that is loaded already doesn't wait for others. */
  private schedule<T extends Loaded>(
    loaded: T | null | undefined,
    read: () => Promise<T>,
    callback: LoadCallback<T>,
    priority = ResourceLoadPriority.Normal,
  ): number {
    // Mustn't be released before its delivery.
    if (loaded) this.cache.markUsed(loaded as Asset);
    const task = PoolMgr.Ins.impl(LoadTask);
    task.priority = priority;
    task.result = loaded ?? null;
    task.load = read;
    task.callback = (error, result) => {
      if (error) this.dispatchEvent(ResourceEventType.ResLoadError, error);
      for (const asset of [result ?? []].flat()) this.cache.markUsed(asset);
      callback(error, result as T | null);
    };
    return this.queue.scheduleNextTask(task);
  }

  private readAsset<T extends Asset>(path: string, type: AssetType<T>): Promise<T> {
    return this.readOnce(keyOf(path, type), () => Bundle.asset(withoutExtension(path, type), type));
  }

  /** Shares one reading between all loads of the same asset. */
  private readOnce<T extends Asset>(key: string, read: () => Promise<T>): Promise<T> {
    const loaded = this.cache.get(key);
    if (loaded) return Promise.resolve(loaded as T);
    let loading = this.loading.get(key);
    if (!loading) {
      loading = read()
        .then((asset) => this.cache.add(key, asset))
        .finally(() => this.loading.delete(key));
      this.loading.set(key, loading);
    }
    return loading as Promise<T>;
  }

  /** Returns a picture at once if its bundle is loaded: it's only cut out of the atlas. */
  private cutPicture<T extends Asset>(path: string, type: AssetType<T>): T | null {
    if ((type as AssetType) !== SpriteFrame) return null;
    const picturePath = withoutExtension(path, type);
    const { bundleName, pathInBundle } = splitPath(picturePath);
    const bundle = Bundle.get(bundleName);
    if (!bundle?.hasPicture(pathInBundle)) return null;
    const picture = bundle.frame(pathInBundle);
    picture._uuid = picturePath;
    return this.cache.add(keyOf(path, type), picture) as Asset as T;
  }

  private async bundleAddress(name: string): Promise<string> {
    const folder = this.isExtRes(`${name}/`) ? await ExtAssetMgr.Ins.locate(name) : name;
    return this.bundleOutside.includes(folder) ? `${this.resHost}/assets/${folder}` : folder;
  }
}

/** Removes the file extension, which callers may include in a picture's path. */
const withoutExtension = (path: string, type: AssetType): string => (type === SpriteFrame ? path.replace(/\.(png|jpg)$/, "") : path);
const keyOf = (path: string, type: AssetType): string => `${withoutExtension(path, type)}.${ClassUtils.getClassName(type).toLowerCase()}`;

// For the browser's console.
Object.assign(globalThis, { _a_r: () => ResourceManager.sInstance });
