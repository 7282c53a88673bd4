import { State } from "@/extension/basecore/state";
import { files } from "@/platform/files";
import { Asset, AudioClip, BytesAsset, JsonAsset, SpriteFrame, Texture } from "./assets";

/** What a bundle holds: files by path without ending, and pictures by path within its atlases. */
export interface BundleIndex {
  files: Record<string, string>;
  textures: [file: string, width: number, height: number][];
  frames: Record<string, [texture: number, x: number, y: number, width: number, height: number, ...borders: number[]]>;
}

export type AssetType<T extends Asset = Asset> = abstract new (...args: never[]) => T;
type Reader = (bundle: Bundle, path: string) => Promise<Asset>;

const text = new TextDecoder();
const bundles = new State(() => new Map<string, Promise<Bundle>>());
const readers = new Map<AssetType, Reader>();

/** How assets of a type are made from a bundle's files. */
export function assetReader(type: AssetType, reader: Reader): void {
  readers.set(type, reader);
}

/** A folder of assets with its index. */
export class Bundle {
  private readonly textures: Texture[];

  constructor(
    readonly name: string,
    private readonly address: string,
    private readonly index: BundleIndex,
  ) {
    this.textures = index.textures.map(([file, width, height]) => new Texture(files.url(`${address}/${file}`), width, height));
  }

  /** The bundle of a name, from its packaged folder or another address; loaded once. */
  static load(name: string, address = name): Promise<Bundle> {
    let loading = bundles.value.get(name);
    if (!loading) {
      loading = files.read(`${address}/index.json`).then((bytes) => new Bundle(name, address, JSON.parse(text.decode(bytes)) as BundleIndex));
      bundles.value.set(name, loading);
      loading.catch(() => bundles.value.delete(name));
    }
    return loading;
  }

  async load<T extends Asset>(path: string, type: AssetType<T>): Promise<T> {
    const reader = readers.get(type);
    if (!reader) throw new Error(`nothing reads ${type.name} assets`);
    const asset = await reader(this, path);
    asset._uuid ||= `${this.name}/${path}`;
    return asset as T;
  }

  /** The file of a path, with its ending. */
  file(path: string): string {
    const ending = this.index.files[path];
    if (ending === undefined) throw new Error(`${this.name}/${path}: no such asset`);
    return `${this.address}/${path}.${ending}`;
  }

  read(path: string): Promise<Uint8Array> {
    return files.read(this.file(path));
  }

  async readJson(path: string): Promise<unknown> {
    return JSON.parse(text.decode(await this.read(path)));
  }

  frame(path: string): SpriteFrame {
    const frame = this.index.frames[path];
    if (!frame) throw new Error(`${this.name}/${path}: no such picture`);
    const [texture, x, y, width, height, ...borders] = frame;
    return new SpriteFrame(this.textures[texture]!, x, y, width, height, borders.length ? (borders as [number, number, number, number]) : undefined);
  }
}

assetReader(BytesAsset, async (bundle, path) => new BytesAsset(await bundle.read(path)));
assetReader(JsonAsset, async (bundle, path) => new JsonAsset(await bundle.readJson(path)));
assetReader(SpriteFrame, async (bundle, path) => bundle.frame(path));
assetReader(AudioClip, async (bundle, path) => new AudioClip(files.url(bundle.file(path))));
