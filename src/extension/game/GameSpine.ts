import { type Asset, BytesAsset, JsonAsset, TextAsset, Texture } from "@/engine/assets";
import { type AssetType, type Bundle, splitPath } from "@/engine/Bundle";
import { Skeleton } from "@/engine/components/Skeleton";
import { missingPictures } from "@/engine/components/Sprite";
import { SkeletonData } from "@/engine/skeleton/SkeletonData";
import type { TrackEntry } from "@/engine/skeleton/Track";
import { Stage } from "@/engine/Stage";
import { RefClass } from "../basecore/ClassUtils";
import { Dictionary } from "../basecore/Dictionary";
import { List } from "../basecore/List";
import { SpineAsset } from "../resources/parsers/assets";
import { ResourceManager } from "../resources/ResourceManager";
import { onNextConnection } from "../socket/nextLink";

export enum MODEL_QUALITY {
  NORMAL = 1,
  LOW = 2,
  HIGH = 3,
}

export const SPINE_LOW_DIR = "0.24/";
export const SPINE_HEIGHT_DIR = "1/";
export const SPINE_LOAD_COMPLETE = "loadComplete";

/** Folders with a model's other qualities. Only models outside the game's own bundles have them. */
const QUALITY_DIRS: Partial<Record<MODEL_QUALITY, string>> = {
  [MODEL_QUALITY.LOW]: SPINE_LOW_DIR,
  [MODEL_QUALITY.HIGH]: SPINE_HEIGHT_DIR,
};

type Loader = (path: string, type: AssetType, done: (error: Error | null, asset: Asset | null) => void) => number;

/** A model loaded by the path of its skeleton. An action or skin set earlier is applied once it has loaded. */
@RefClass
export class GameSpine extends Skeleton {
  /** To be set before or just after the source. */
  qualityLevel = MODEL_QUALITY.NORMAL;
  private path = "";
  private dirty = false;
  private _action = "";
  private looped = false;
  private pendingSkin = "";
  private readonly _loadIdList = new List<number>();
  /** Files already loaded of a model that is still incomplete. */
  private readonly _tempAssetList = new Dictionary<string, Asset>();
  // Copies of the component begin without these.
  #loadCompleted: (() => void) | undefined;
  #heldModel: SkeletonData | undefined;
  /** Identifies the current load: a model that arrives for an earlier source is dropped. */
  #currentLoad: object | undefined;
  /** Stops waiting for the next connection. */
  #cancelRetry: (() => void) | undefined;

  get source(): string {
    return this.path;
  }

  set source(value: string) {
    value ??= "";
    if (value === this.path) return;
    this.path = value;
    this.dirty = true;
    // Callbacks for the new model mustn't be called for the old one.
    this._stopLoad();
    if (this.node) Stage.Ins.arrange(this);
  }

  /** The action that plays, or will play once the model has loaded. */
  get action(): string {
    return this._action;
  }

  get isLoaded(): boolean {
    return !!this.skeletonData;
  }

  /** Also true before loading has begun. */
  get isLoading(): boolean {
    return !!this.path && this.isPending;
  }

  /** Whether the model has yet to load. */
  protected get isPending(): boolean {
    return this.dirty || !!this.#currentLoad || !this.isLoaded;
  }

  /** Sets the callback for every completed load, in place of the previous one. */
  setLoadCompletedHandle(handler?: (() => void) | null): void {
    this.#loadCompleted = handler ?? undefined;
  }

  removeLoadCompletedHandle(): void {
    this.#loadCompleted = undefined;
  }

  /** Plays an action. One that already plays goes on, unless `force` restarts it. `mix` is the blend time in seconds. */
  play(name: string, loop = false, force = false, mix = 0): TrackEntry | null {
    const { _action: previous, isPending } = this;
    const isPlaying = name === previous && loop === this.looped;
    if (!isPending && (!name || (isPlaying && !force))) return null;
    this._action = name;
    this.looped = loop;
    // `onModelLoaded` plays it.
    if (isPending) return null;
    if (!this.hasAnimation(name)) {
      this.log(`模型${this.path}找不到对应动画${name}`);
      missingPictures.value.add(`${this.path}: ${name}`);
      return null;
    }
    if (mix > 0 && previous) this.setMix(previous, name, mix);
    return this.setAnimation(0, name, loop);
  }

  /** Plays an action over and over. */
  repeat(name: string): void {
    this.play(name, true);
  }

  /** Plays an action once from its beginning, also if it plays already. */
  restart(name: string): void {
    this.play(name, false, true);
  }

  /** Plays an action over and over, from its beginning also if it plays already. */
  restartLoop(name: string): void {
    this.play(name, true, true);
  }

  override setSkin(name: string): void {
    this.pendingSkin = this.isPending ? name : "";
    super.setSkin(name);
  }

  /** Forgets the model and what it plays. */
  reset(): void {
    this.clearTracks();
    this.forceClearModel();
    this._action = "";
    this.looped = false;
  }

  /** Removes the model at once. */
  forceClearModel(): void {
    this.source = "";
    this.updateModel();
  }

  override onLoad(): void {
    // A cloned node must load its own model.
    this.dirty ||= !!this.path;
  }

  /** Once a frame at most, so that of several sources only the last is loaded; a hidden model loads when shown. */
  override arrange(): void {
    if (this.dirty) this.updateModel();
  }

  override onDestroy(): void {
    this._stopLoad();
    this._setSpine(null);
  }

  protected updateModel(): void {
    this.dirty = false;
    this._stopLoad();
    const path = this._parseSource(this.path).replace(/\.skel$/, "");
    if (!path) return this._setSpine(null);
    const thisLoad = {};
    this.#currentLoad = thisLoad;
    const { bundleName, pathInBundle } = splitPath(path);
    ResourceManager.sInstance.loadBundle(bundleName, (_error, bundle) => {
      if (thisLoad !== this.#currentLoad) return;
      if (!bundle?.has(pathInBundle)) {
        missingPictures.value.add(path);
        this.showPlaceholder({ retries: !bundle });
      } else if (ResourceManager.sInstance.isExtRes(path)) this.loadParts(path, bundle);
      else this.loadWhole(path);
    });
  }

  /** Hook for models whose source names something else than a path. */
  protected _parseSource(source: string): string {
    return source;
  }

  private loadWhole(path: string): void {
    const id = ResourceManager.sInstance.load(path, SpineAsset, (error, data) => {
      if (data) return this._setSpine(data);
      this.logError(path, error);
      this.showPlaceholder({ retries: true });
    });
    this._loadIdList.add(id);
  }

  /** Falls back to the normal quality if the model lacks the chosen one. */
  private loadParts(path: string, bundle: Bundle): void {
    const nameStart = path.lastIndexOf("/") + 1;
    const wantedPath = path.slice(0, nameStart) + (QUALITY_DIRS[this.qualityLevel] ?? "") + path.slice(nameStart);
    const modelPath = bundle.has(splitPath(wantedPath).pathInBundle) ? wantedPath : path;
    const extension = bundle.addressOf(splitPath(modelPath).pathInBundle).split(".").at(-1)!;
    const load: Loader = (file, type, done) => ResourceManager.sInstance.load(file, type, done);
    this._loadSpineRes([`${modelPath}.${extension}`, `${modelPath}.atlas`], load, (message) => {
      this.logError(message);
      this.showPlaceholder({ retries: true });
    });
  }

  /** Loads a model's skeleton, its atlas and the atlas' pages. Nodes with the same model share it. */
  _loadSpineRes(paths: readonly string[], load: Loader, report: (message: string) => void): void {
    const [skeleton = "", atlas = ""] = paths;
    if (!skeleton) return;
    if (!ResourceManager.sInstance.isExtRes(skeleton)) return report(`分文件加载spine只支持外部路径${skeleton}`);
    if (this._tempAssetList.length || this._loadIdList.length) {
      this.logWarning("+++++逻辑错误，gameSpine开启新加载前未清除上次加载的相关信息");
    }
    const key = `${this.path}_${this.qualityLevel}.sp`;
    if (this.showSharedModel(key)) return;

    const files = this._tempAssetList;
    /** Paths of the atlas' pages, once it has loaded. */
    let pages: string[] | undefined;
    const loadFile = (path: string, type: AssetType, kind: string): void => {
      const id = load(path, type, (error, asset) => {
        this._loadIdList.remove(id);
        if (error || !asset) {
          this._stopLoad();
          return report(`加载spine ${kind}失败，资源：${path}`);
        }
        files.add(path, asset);
        if (!this.showSharedModel(key)) onFileLoaded();
      });
      this._loadIdList.add(id);
    };
    const onFileLoaded = (): void => {
      const atlasFile = files.getValue(atlas) as TextAsset | undefined;
      if (!atlasFile) return;
      if (!pages) {
        pages = pagesOf(atlas, atlasFile.text);
        for (const page of pages) loadFile(page, Texture, "png");
      }
      if (![skeleton, ...pages].every((path) => files.contains(path))) return;
      const model = this._createSkeletonData(key, atlasFile, files.getValue(skeleton)!, pages, files);
      ResourceManager.sInstance.addDynamicAsset(model);
      this._setSpine(model);
    };
    if (skeleton.includes(".json")) {
      this.log(`加载json${skeleton}`);
      loadFile(skeleton, JsonAsset, "json");
    } else if (skeleton.includes(".skel")) {
      this.log(`加载二进制${skeleton}`);
      loadFile(skeleton, BytesAsset, "skel");
    }
    loadFile(atlas, TextAsset, "atlas");
  }

  /** Shows the model if another component has loaded it already. */
  private showSharedModel(key: string): boolean {
    const model = ResourceManager.sInstance.getDynamicAsset(key);
    if (model) this._setSpine(model as SkeletonData);
    return !!model;
  }

  _createSkeletonData(
    key: string,
    atlas: TextAsset,
    skeleton: Asset | Uint8Array,
    pages: readonly string[],
    loadedFiles: Dictionary<string, Asset>,
  ): SkeletonData {
    const data: SpineAsset & { _extDepRes?: string[] } = new SpineAsset();
    data._uuid = key;
    data._extDepRes = [];
    data.atlasText = atlas.text;
    if (skeleton instanceof Uint8Array) data.bytes = skeleton;
    else if (skeleton instanceof BytesAsset) Object.assign(data, { bytes: skeleton.bytes, address: skeleton._uuid });
    else if (skeleton instanceof JsonAsset) data.text = JSON.stringify(skeleton.json);
    else if (skeleton instanceof SpineAsset) Object.assign(data, skeleton.bytes ? { bytes: skeleton.bytes } : { text: skeleton.text });
    for (const path of pages) {
      const texture = loadedFiles.remove(path) as Texture;
      data.addPage(path.split("/").at(-1)!, texture);
      data._extDepRes.push(texture._uuid);
    }
    return data;
  }

  protected _setSpine(data: SkeletonData | null): void {
    const previous = this.#heldModel;
    this._stopLoad();
    if (data) ResourceManager.sInstance.cacheAsset(data);
    this.#heldModel = data ?? undefined;
    this.skeletonData = data;
    if (previous) ResourceManager.sInstance.uncacheAsset(previous);
    if (!data) return;
    this.onModelLoaded();
    this.#loadCompleted?.();
  }

  /** Called when the model has loaded: applies the skin and the action set earlier. */
  protected onModelLoaded(): void {
    const { _action: name, looped, pendingSkin } = this;
    if (pendingSkin) this.setSkin(pendingSkin);
    this._action = "";
    this.play(name, looped);
  }

  /** Plays an invisible placeholder, so that callbacks still run. With `retries` the next connection loads the model again. */
  private showPlaceholder({ retries }: { retries: boolean }): void {
    this._setSpine(new SkeletonData());
    if (!retries) return;
    this.#cancelRetry = onNextConnection(() => {
      this.pendingSkin = this.skin;
      this.dirty = true;
      Stage.Ins.arrange(this);
    });
  }

  protected _stopLoad(): void {
    for (const id of this._loadIdList) ResourceManager.sInstance.stopLoad(id);
    this._loadIdList.clear();
    this._tempAssetList.clear();
    this.#currentLoad = undefined;
    this.#cancelRetry?.();
  }
}

/** Returns the paths of an atlas' pages. In its text, the name of each follows an empty line. */
function pagesOf(atlas: string, text: string): string[] {
  const folder = atlas.slice(0, atlas.lastIndexOf("/") + 1);
  const lines = text.split("\n").map((line) => line.trim());
  return lines.filter((line, i) => line && lines[i - 1] === "").map((name) => folder + name);
}
