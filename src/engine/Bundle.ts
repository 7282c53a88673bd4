import { lasting, State } from "@/extension/basecore/state";
import { audio } from "@/platform/audio";
import { files } from "@/platform/files";
import { type Asset, AudioClip, BytesAsset, JsonAsset, SpriteFrame, TextAsset, Texture } from "./assets";

/** Contents of a bundle: files by path without extension, and pictures by path within its atlases. */
export interface BundleIndex {
  files: Record<string, string>;
  textures: [file: string, width: number, height: number][];
  frames: Record<string, [texture: number, x: number, y: number, width: number, height: number, ...borders: number[]]>;
  /** Hashes of the files' contents. */
  digests?: Record<string, string>;
}

export type AssetType<T extends Asset = Asset> = abstract new (...args: never[]) => T;
type Reader = (bundle: Bundle, path: string) => Promise<Asset>;

const decoder = new TextDecoder();
/** Loaded and loading bundles by name. */
const bundlePromises = new State(() => new Map<string, Promise<Bundle>>());
const loadedBundles = new State(() => new Map<string, Bundle>());
const readers = lasting(new Map<AssetType, Reader>());
const locate = new State(() => (name: string): string | Promise<string> => name);

/** Registers how assets of a type are created from a bundle's files. */
export function assetReader(type: AssetType, reader: Reader): void {
  readers.set(type, reader);
}

/** Splits "bundle/path". */
export function splitPath(path: string): { bundleName: string; pathInBundle: string } {
  const slash = path.indexOf("/");
  return { bundleName: path.slice(0, slash), pathInBundle: path.slice(slash + 1) };
}

/** A folder of assets with its index. */
export class Bundle {
  private readonly textures: Texture[];

  constructor(
    readonly name: string,
    private readonly address: string,
    private readonly index: BundleIndex,
  ) {
    this.textures = index.textures.map(([picture, width, height]) => new Texture(files.url(`${address}/${picture}`), width, height));
  }

  /** Sets the function that returns a bundle's address. By default that is its name. */
  static set locate(addressOf: (name: string) => string | Promise<string>) {
    locate.value = addressOf;
  }

  /** Returns a bundle, which is loaded only once. */
  static load(name: string): Promise<Bundle> {
    const promises = bundlePromises.value;
    let loading = promises.get(name);
    if (!loading) {
      loading = Bundle.open(name);
      promises.set(name, loading);
      loading.catch(() => promises.delete(name));
    }
    return loading;
  }

  /** Loads an asset by a path that begins with the bundle's name. */
  static async asset<T extends Asset>(path: string, type: AssetType<T>): Promise<T> {
    const { bundleName, pathInBundle } = splitPath(path);
    return (await Bundle.load(bundleName)).load(pathInBundle, type);
  }

  /** Returns a bundle if it is already loaded. */
  static get(name: string): Bundle | undefined {
    return loadedBundles.value.get(name);
  }

  private static async open(name: string): Promise<Bundle> {
    // Read before waiting: a restart meanwhile makes a new map, which mustn't get this bundle.
    const loaded = loadedBundles.value;
    const address = await locate.value(name);
    const index = JSON.parse(decoder.decode(await files.read(`${address}/index.json`))) as BundleIndex;
    const digests = Object.entries(index.digests ?? {}).map(([path, digest]) => [`${address}/${path}`, digest]);
    files.addDigests?.(Object.fromEntries(digests));
    const bundle = new Bundle(name, address, index);
    loaded.set(name, bundle);
    return bundle;
  }

  async load<T extends Asset>(path: string, type: AssetType<T>): Promise<T> {
    const reader = readers.get(type);
    if (!reader) throw new Error(`nothing reads ${type.name} assets`);
    const asset = await reader(this, path);
    asset._uuid ||= `${this.name}/${path}`;
    return asset as T;
  }

  has(path: string): boolean {
    return Object.hasOwn(this.index.files, path);
  }

  /** Returns the paths in a folder. */
  pathsIn(folder: string): string[] {
    return Object.keys(this.index.files).filter((path) => path.startsWith(`${folder}/`));
  }

  hasPicture(path: string): boolean {
    return Object.hasOwn(this.index.frames, path);
  }

  /** Returns the address of a file. The path may include the extension. */
  addressOf(path: string): string {
    const extension = this.index.files[path];
    if (extension !== undefined) return `${this.address}/${path}.${extension}`;
    if (/\.\w+$/.test(path)) return `${this.address}/${this.svgInstead(path) ?? path}`;
    throw new Error(`${this.name}/${path}: no such asset`);
  }

  /** Returns the SVG that replaces a PNG, if any. */
  private svgInstead(path: string): string | undefined {
    const { digests = {} } = this.index;
    const drawing = path.replace(/png$/, "svg");
    return drawing in digests && !(path in digests) ? drawing : undefined;
  }

  read(path: string): Promise<Uint8Array> {
    return files.read(this.addressOf(path));
  }

  async readJson(path: string): Promise<unknown> {
    return JSON.parse(decoder.decode(await this.read(path)));
  }

  frame(path: string): SpriteFrame {
    const frame = this.index.frames[path];
    if (!frame) throw new Error(`${this.name}/${path}: no such picture`);
    const [texture, x, y, width, height, ...borderSizes] = frame;
    const borders = borderSizes.length ? (borderSizes as [number, number, number, number]) : undefined;
    return new SpriteFrame(this.textures[texture]!, x, y, width, height, borders);
  }
}

assetReader(BytesAsset, async (bundle, path) => new BytesAsset(await bundle.read(path)));
assetReader(TextAsset, async (bundle, path) => new TextAsset(decoder.decode(await bundle.read(path))));
assetReader(JsonAsset, async (bundle, path) => new JsonAsset(await bundle.readJson(path)));
assetReader(SpriteFrame, async (bundle, path) => bundle.frame(path));
assetReader(AudioClip, async (bundle, path) => new AudioClip(await audio.now.decode(await bundle.read(path))));
