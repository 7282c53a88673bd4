import type { Disk } from "@/platform/disk";
import { download } from "@/platform/download";
import { BaseLog } from "../log/BaseLog";
import { isInside, type Manifest, type ManifestAsset, parseManifest, versionOf } from "./Manifest";

export enum UpdateEvent {
  NoLocalManifest,
  ManifestDownloadFailed,
  ManifestParseFailed,
  Progress,
  UpToDate,
  Finished,
  /** Files are missing; `retryFailed` tries those again. */
  Failed,
  FileFailed,
  UnpackFailed,
}

export const MANIFEST = "project.manifest";
const PARALLEL_DOWNLOADS = 6;
const decoder = new TextDecoder();
const encoder = new TextEncoder();

/**
 * Updates a folder to a new version. New files are first collected beside it, so an interrupted download changes nothing and can be
 * continued.
 */
export class AssetUpdater extends BaseLog {
  onEvent: ((event: UpdateEvent, detail?: unknown) => void) | undefined;
  /** In bytes. */
  downloaded = 0;
  total = 0;
  isRunning = false;
  local: Manifest | undefined;
  private remote: Manifest = {};

  constructor(
    private readonly disk: Disk,
    private readonly folder: string,
    /** Below 0 when the remote version is newer. */
    private readonly compare: (local: string, remote: string) => number,
    private readonly verify: (path: string, asset: ManifestAsset) => boolean,
  ) {
    super();
  }

  get searchPaths(): string[] {
    return [this.folder, ...(this.local?.searchPaths ?? []).map((path) => `${this.folder}/${path}`)];
  }

  update(): Promise<void> {
    return this.run(async () => {
      const { local } = this;
      if (!local) return UpdateEvent.NoLocalManifest;
      let texts: string[];
      try {
        texts = await Promise.all([local.versionAddress, local.manifestAddress].map(readText));
      } catch (error) {
        this.logWarning(error);
        return UpdateEvent.ManifestDownloadFailed;
      }
      try {
        const [version, manifest] = texts.map(parseManifest) as [Manifest, Manifest];
        if (this.compare(versionOf(local), versionOf(version)) >= 0) return UpdateEvent.UpToDate;
        if (!manifest.assets) throw new Error("the manifest names no files");
        // The app would update again after each restart.
        if (this.compare(versionOf(local), versionOf(manifest)) >= 0) throw new Error("the manifest is still that of the current version");
        this.remote = manifest;
      } catch (error) {
        this.logWarning(error);
        return UpdateEvent.ManifestParseFailed;
      }
      return this.download();
    });
  }

  /** Downloads the missing files again. Without the new manifest it can't know them, and starts from the beginning. */
  retryFailed(): Promise<void> {
    return this.remote.assets ? this.run(() => this.download()) : this.update();
  }

  private async run(step: () => Promise<UpdateEvent>): Promise<void> {
    if (this.isRunning) return;
    this.isRunning = true;
    const result = await step().catch((error) => {
      this.logError(error);
      return UpdateEvent.Failed;
    });
    this.isRunning = false;
    this.onEvent?.(result);
  }

  private async download(): Promise<UpdateEvent> {
    const { assets = {} } = this.remote;
    const changed = Object.entries(assets).filter(([path, { digest }]) => digest !== this.local!.assets?.[path]?.digest);
    const missing = changed.filter(([path, asset]) => !this.disk.exists(this.newPath(path)) || !this.verify(this.newPath(path), asset));
    const sizeOf = (files: [path: string, ManifestAsset][]): number => files.reduce((sum, [, asset]) => sum + asset.size, 0);
    this.total = sizeOf(changed);
    this.downloaded = this.total - sizeOf(missing);

    let failed = false;
    // Each worker takes the next file from the same queue.
    const queue = missing.values();
    const work = async (): Promise<void> => {
      for (const [path, asset] of queue) {
        const isComplete = await this.downloadFile(path, asset);
        if (!isComplete) failed = true;
      }
    };
    await Promise.all(Array.from({ length: PARALLEL_DOWNLOADS }, work));
    if (failed) return UpdateEvent.Failed;

    const files: string[] = [];
    for (const [path, { compressed }] of changed) {
      try {
        files.push(...(compressed ? await this.unpack(path) : [path]));
      } catch (error) {
        this.onEvent?.(UpdateEvent.UnpackFailed, error);
        return UpdateEvent.Failed;
      }
    }
    this.replace(files);
    return UpdateEvent.Finished;
  }

  private async downloadFile(path: string, asset: ManifestAsset): Promise<boolean> {
    let received = 0;
    const address = `${this.local!.packageRoot}${path.split("/").map(encodeURIComponent).join("/")}?${asset.digest}`;
    try {
      const onChunk = (count: number): void => {
        received += count;
        this.downloaded += count;
        this.onEvent?.(UpdateEvent.Progress);
      };
      const bytes = await download(address, { onChunk });
      this.disk.write(this.newPath(path), bytes);
      if (this.verify(this.newPath(path), asset)) return true;
    } catch (error) {
      this.logWarning(error);
    }
    this.downloaded -= received;
    this.onEvent?.(UpdateEvent.FileFailed, path);
    return false;
  }

  /** Unpacks an archive and returns the paths of its files. */
  private async unpack(path: string): Promise<string[]> {
    const { unzipSync } = await import("fflate");
    const folder = path.slice(0, path.lastIndexOf("/") + 1);
    const files = Object.entries(unzipSync(this.disk.read(this.newPath(path))!)).filter(([name]) => !name.endsWith("/"));
    const outside = files.find(([name]) => !isInside(name));
    if (outside) throw new Error(`${path} names ${outside[0]}`);
    return files.map(([name, bytes]) => {
      this.disk.write(this.newPath(folder + name), bytes);
      return folder + name;
    });
  }

  /** Moves the new files into place and removes old ones. The manifest changes last. */
  private replace(files: string[]): void {
    const { disk, folder, local, remote } = this;
    for (const path of files) disk.move(this.newPath(path), `${folder}/${path}`);
    const currentPaths = new Set([...files, ...Object.keys(remote.assets ?? {})]);
    for (const path of Object.keys(local!.assets ?? {})) {
      if (!currentPaths.has(path)) disk.remove(`${folder}/${path}`);
    }
    disk.write(`${folder}/${MANIFEST}`, encoder.encode(JSON.stringify(remote)));
    disk.remove(this.newPath(""));
    this.local = remote;
  }

  private newPath(path: string): string {
    return `${this.folder}_new/${path}`;
  }
}

const readText = async (address = ""): Promise<string> => decoder.decode(await download(address));
