import { type Asset, BytesAsset, JsonAsset, TextAsset } from "@/engine/assets";
import { assetReader, Bundle, splitPath } from "@/engine/Bundle";
import { Refusal } from "@/platform/download";
import { files } from "@/platform/files";
import { ClassUtils } from "../basecore/ClassUtils";
import { ins } from "../basecore/state";
import { BaseLog } from "../log/BaseLog";
import { DragonBonesAsset, DragonBonesAtlasAsset, PlistAsset, RawImage, SpineAsset, TiledMapAsset } from "./parsers/assets";
import type { IAssetParser, IDepRequest, IExtAssetMgr } from "./parsers/interfaces";
import { DragonBonesAssetParser, DragonBonesAtlasAssetParser, SpineAssetParser } from "./parsers/skeletons";

const decoder = new TextDecoder();

/**
 * Loads and keeps the art outside the game's own bundles. Each top folder is a bundle; a version file maps it to the folder of its current
 * version.
 */
export class ExtAssetMgr extends BaseLog implements IExtAssetMgr {
  static get Ins(): ExtAssetMgr {
    return ins(ExtAssetMgr);
  }

  /** The folder of all external art. */
  private folder = "";
  private _versionFilePath = "";
  /** Folders by their plain names. None if they couldn't be read. */
  private versions: Promise<Record<string, string>> | undefined = Promise.resolve({});
  /** Loaded files, and the assets built from them, by path. */
  private readonly entries = new Map<string, unknown>();
  /** Paths of the files from which each asset was built. */
  private readonly sourcePaths = new WeakMap<Asset, Set<string>>();
  /** Files of released assets. They are kept while other assets are being built, which may need them. */
  private readonly unused = new Set<string>();
  private runningBuilds = 0;
  private readonly parsers = new Map<string, IAssetParser>();

  constructor() {
    super();
    for (const Parser of [DragonBonesAssetParser, DragonBonesAtlasAssetParser, SpineAssetParser]) this.register(new Parser());
  }

  get baseDir(): string {
    return this.folder;
  }

  set baseDir(value: string | null | undefined) {
    this.folder = value ?? this.folder;
  }

  /** The first argument has no effect. */
  init(_root?: unknown, baseDir?: string | null, versionFile?: string): void {
    this.baseDir = baseDir;
    if (!versionFile) return;
    this._versionFilePath = versionFile;
    void this.initVersion();
  }

  /** Reads the version file; without one, the folders' plain names are used. */
  async initVersion(path = this._versionFilePath): Promise<void> {
    this._versionFilePath = path;
    this.versions = files.read(this.inBaseDir(path)).then(
      (bytes) => JSON.parse(decoder.decode(bytes)) as Record<string, string>,
    ).catch((error) => {
      this.logWarning(`no version file ${path}`, error);
      // The connection may come back.
      if (!(error instanceof Refusal)) this.versions = undefined;
      return {};
    });
    await this.versions;
  }

  /** Returns the file or asset stored under a path. */
  get(path: string): unknown {
    return this.entries.get(path);
  }

  cache(path: string, asset: unknown): void {
    this.entries.set(path, asset);
  }

  /** Returns the address of a top folder's current version. */
  async locate(folder: string): Promise<string> {
    if (!this.versions) void this.initVersion();
    return this.inBaseDir((await this.versions)?.[folder] ?? folder);
  }

  register(parser: IAssetParser): void {
    parser.extAssetMgr = this;
    this.parsers.set(parser.type, parser);
  }

  /** Loads the files that make up an asset and has the parser of its type build it. */
  async build(path: string, type: string): Promise<Asset> {
    this.runningBuilds++;
    return this.buildFromFiles(path, type).finally(() => {
      this.runningBuilds--;
      this.dropUnused();
    });
  }

  /** Releases a built asset and its files. */
  release(asset: Asset): void {
    for (const path of this.sourcePaths.get(asset) ?? []) this.unused.add(path);
    this.dropUnused();
  }

  private dropUnused(): void {
    if (this.runningBuilds) return;
    for (const path of this.unused) this.entries.delete(path);
    this.unused.clear();
  }

  private async buildFromFiles(path: string, type: string): Promise<Asset> {
    const parser = await this.parserOf(type);
    const ext = /\.\w+$/.exec(path)?.[0] ?? "";
    const url = path.slice(0, path.length - ext.length);
    const requests = parser.getDepReqs?.({ url, ext }) ?? [{ url: path, assetType: type }];
    const paths = new Set<string>();
    await Promise.all(requests.map((request) => this.loadFile(request.url, parser, paths)));
    let asset: Asset | undefined;
    // The main file comes first in the list, but is built last: it needs the others.
    for (const request of requests.reverse()) asset = await this.buildFile(request);
    if (!asset) throw new Error(`${path}: no ${type} can be built`);
    this.sourcePaths.set(asset, paths);
    return asset;
  }

  /** Returns the asset of a loaded file; none for a file that another one's parser reads. */
  private async buildFile({ url, assetType }: IDepRequest): Promise<Asset | undefined> {
    const file = this.get(url) as Asset | undefined;
    if (!assetType || !file) return undefined;
    const isBuilt = ClassUtils.getClassName(file) === assetType;
    return isBuilt ? file : (await this.parserOf(assetType)).parse(url, file);
  }

  private async parserOf(type: string): Promise<IAssetParser> {
    if (!this.parsers.has(type)) {
      // Loaded on demand: large and rarely needed.
      const { TiledMapAssetParser, PlistAssetParser } = await import("./parsers/documents");
      for (const Parser of [TiledMapAssetParser, PlistAssetParser]) this.register(new Parser());
    }
    return this.parsers.get(type)!;
  }

  /** Loads a file into the store, and all files that it names. */
  private async loadFile(path: string, parser: IAssetParser, paths: Set<string>): Promise<void> {
    if (paths.has(path)) return;
    paths.add(path);
    this.unused.delete(path);
    try {
      const file = this.get(path) ?? (await readFile(path));
      if (!this.entries.has(path)) this.cache(path, file);
      // Also if it was there already: another build may still be loading them.
      await Promise.all((parser.getReferences?.(path, file) ?? []).map((name) => this.loadFile(name, parser, paths)));
    } catch (error) {
      // Some atlases are text files.
      if (path.endsWith(".atlas")) await this.loadFile(path.replace(/atlas$/, "txt"), parser, paths);
      else this.logWarning(path, error);
    }
  }

  private inBaseDir(path: string): string {
    return this.folder ? `${this.folder}/${path}` : path;
  }
}

async function readFile(path: string): Promise<Asset> {
  const { bundleName, pathInBundle } = splitPath(path);
  const address = (await Bundle.load(bundleName)).addressOf(pathInBundle);
  const bytes = await files.read(address);
  const raw = toAsset(bytes, address);
  raw._uuid = path;
  return raw;
}

function toAsset(bytes: Uint8Array, address: string): Asset {
  switch (address.split(".").at(-1)) {
    case "png":
    case "jpg":
    case "webp":
    case "svg":
      return new RawImage(bytes, files.url(address));
    case "json":
      return new JsonAsset(JSON.parse(decoder.decode(bytes)));
    case "skel":
    case "dbbin":
      return new BytesAsset(bytes);
    default:
      return new TextAsset(decoder.decode(bytes));
  }
}

for (const type of [DragonBonesAsset, DragonBonesAtlasAsset, SpineAsset, TiledMapAsset, PlistAsset]) {
  assetReader(type, (bundle, path) => {
    const isBinary = bundle.has(path) && bundle.addressOf(path).endsWith(".skel");
    return ExtAssetMgr.Ins.build(`${bundle.name}/${path}${isBinary ? ".skel" : ""}`, ClassUtils.getClassName(type));
  });
}

// For the host page, which knows the engine by this name.
const space = ((globalThis as { Tessvane?: object }).Tessvane ??= {});
Object.defineProperty(space, "extAssetMgr", { get: () => ExtAssetMgr.Ins, configurable: true });
