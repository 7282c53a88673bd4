import { files } from "@/platform/files";
import { ins } from "../basecore/state";
import { BaseLog } from "../log/BaseLog";

const text = new TextDecoder();

/**
 * The store of the art outside the game's own bundles. Its folders are bundles too; a version file names the folder
 * that holds each one's current version.
 */
export class ExtAssetMgr extends BaseLog {
  static get Ins(): ExtAssetMgr {
    return ins(ExtAssetMgr);
  }

  private folder = "";
  private _versionFilePath = "";
  private versions: Promise<Record<string, string>> = Promise.resolve({});
  private readonly entries = new Map<string, unknown>();

  get baseDir(): string {
    return this.folder;
  }

  set baseDir(value: string | null | undefined) {
    this.folder = value ?? this.folder;
  }

  init(_root?: unknown, baseDir?: string | null, versionFile?: string): void {
    this.baseDir = baseDir;
    if (!versionFile) return;
    this._versionFilePath = versionFile;
    void this.initVersion();
  }

  /** Reads the version file; without one the folders carry their plain names. */
  async initVersion(path = this._versionFilePath): Promise<void> {
    this.versions = files.read(this.under(path)).then(
      (bytes) => JSON.parse(text.decode(bytes)) as Record<string, string>,
    ).catch((error) => {
      this.logWarning(`no version file ${path}`, error);
      return {};
    });
    await this.versions;
  }

  /** What was loaded or built under a path. */
  get(path: string): unknown {
    return this.entries.get(path);
  }

  cache(path: string, asset: unknown): void {
    this.entries.set(path, asset);
  }

  /** The address of a top folder. */
  async locate(folder: string): Promise<string> {
    return this.under((await this.versions)[folder] ?? folder);
  }

  private under(path: string): string {
    return this.folder ? `${this.folder}/${path}` : path;
  }
}

const space = ((globalThis as { Tessvane?: object }).Tessvane ??= {});
Object.defineProperty(space, "extAssetMgr", { get: () => ExtAssetMgr.Ins, configurable: true });
