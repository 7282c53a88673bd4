import { md5 } from "js-md5";
import { AgentConfig, excludedBundles, localVersion } from "@/core/agent/AgentConfig";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { ins } from "@/extension/basecore/state";
import { Listener } from "@/extension/eventListener/Listener";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { AssetUpdater, MANIFEST, UpdateEvent } from "@/extension/update/AssetUpdater";
import { type Manifest, type ManifestAsset, parseManifest, versionOf } from "@/extension/update/Manifest";
import { disk } from "@/platform/disk";
import { storage } from "@/platform/storage";
import { RGEventType } from "./RGEventType";
import { rgText } from "./RGLanguageText";

/** Storage keys under which a native app finds its search paths before it loads the scripts. */
export const SEARCH_PATHS = ["RGSearchPaths", "HotUpdateSearchPaths"] as const;
const MEGABYTE = 1 << 20;
const RESTART_SECONDS = 1;
const decoder = new TextDecoder();
const encoder = new TextEncoder();

/** The hot update of native builds: brings scripts and assets to the version that the remote configuration names. */
@RefClass
export class RGMgr extends Listener {
  static readonly MAX_RETRY_NUM = 3;

  /** Undefined on web pages. */
  static get Ins(): RGMgr | undefined {
    return disk.now && ins(RGMgr);
  }

  readonly localProjectManifestPath = "src/project.manifest";
  private readonly disk = disk.now!;
  private readonly _storagePath = this.disk.writablePath + AgentConfig.Ins.updateFolder;
  private readonly _hotDirProjectManifestPath = `${this._storagePath}/${MANIFEST}`;
  private readonly _am = new AssetUpdater(this.disk, this._storagePath, this._versionCompare, (path, asset) =>
    this._fileVerify(path, asset),
  );
  private readonly _curRnum = versionOf(this.readManifest(this.localProjectManifestPath) ?? {});
  private _isCheckedUpdate = false;
  private _updating = false;
  private _cur_retry_num = 0;
  private remoteVersion = "";

  /** Version of the running files. */
  get curNumR(): string {
    return this._curRnum;
  }

  /** Whether an update is running. If not, the player can start one. */
  get isRunning(): boolean {
    return this._am.isRunning;
  }

  /** Whether there is an update. Only the first call checks it; others return undefined. */
  checkUpdate(remoteVersion: string): boolean | undefined {
    if (!remoteVersion) {
      this.logError("版本号不能为空");
      return undefined;
    }
    if (this._isCheckedUpdate) {
      this.log("the version is checked already");
      return undefined;
    }
    this._isCheckedUpdate = true;
    return this._versionCompare(this._curRnum, remoteVersion) < 0;
  }

  startUpdate(remoteVersion: string): void {
    if (this._updating) return this.log("正在获取中");
    this._updating = true;
    this.remoteVersion = remoteVersion;
    this._am.local ??= this._getDynamicManifest(remoteVersion);
    this._am.onEvent = (event, detail) => this.updateCb(event, detail);
    void this._am.update();
  }

  /** Downloads the missing files again, or starts anew if the manifest couldn't be read. */
  _retry(): void {
    if (!this._updating) return this.startUpdate(this.remoteVersion);
    if (this._cur_retry_num >= RGMgr.MAX_RETRY_NUM) {
      this._cur_retry_num = 0;
      return this.dispatchEvent(RGEventType.RGFail, "ErrCode 1010");
    }
    this._cur_retry_num++;
    this.dispatchEvent(RGEventType.RGFail, rgText("正在重试中，请稍候. . ."));
    void this._am.retryFailed();
    // Replaces the message above.
    this.dispatchEvent(RGEventType.RGFail, `ErrCode 1009${rgText("，正在重新尝试获取中...")}`);
  }

  /** Returns the bundles that a small package of a version doesn't contain. The list comes with the version's files. */
  excludedBundles(numR: string): string[] {
    const path = `src/exclude_bundle.${numR}.json`;
    return this.readJson(`${this._storagePath}/${path}`, JSON.parse) ?? this.readJson(path, JSON.parse) ?? [];
  }

  /** Versions have no order: any other one is newer. */
  private _versionCompare(local: string, remote: string): number {
    return local === remote ? 0 : -1;
  }

  /** Returns the manifest to update from, with the addresses of a remote version. */
  private _getDynamicManifest(remoteVersion: string): Manifest | undefined {
    const suffix = AgentConfig.Ins.agent?.isSmallPkg ? "_small" : "";
    const manifest = this.readManifest(this.localProjectManifestPath.replace("project", `project${suffix}`));
    if (!manifest) return undefined;
    manifest.version = versionOf(manifest);
    manifest.packageRoot = withHttps(manifest.packageRoot || `${AgentConfig.Ins.resHost}/`);
    manifest.manifestAddress = `${manifest.packageRoot}project${suffix}_${remoteVersion}.manifest`;
    manifest.versionAddress = `${manifest.packageRoot}gameinfo${suffix}_${remoteVersion}.manifest`;
    this.disk.write(this._hotDirProjectManifestPath, encoder.encode(JSON.stringify(manifest)));
    return manifest;
  }

  /** Returns the manifest of the last update, or that of the packaged files. */
  private readManifest(packagedPath: string): Manifest | undefined {
    return this.readJson(this._hotDirProjectManifestPath, parseManifest) ?? this.readJson(packagedPath, parseManifest);
  }

  private readJson<T>(path: string, parse: (text: string) => T): T | undefined {
    const bytes = this.disk.read(path);
    try {
      return bytes?.length ? parse(decoder.decode(bytes)) : undefined;
    } catch (error) {
      this.logWarning(path, error);
      return undefined;
    }
  }

  private updateCb(event: UpdateEvent, detail: unknown): void {
    switch (event) {
      case UpdateEvent.NoLocalManifest:
        return this.stop("ErrCode 1000");
      case UpdateEvent.ManifestDownloadFailed:
      case UpdateEvent.ManifestParseFailed:
        // Two codes in one message.
        return this.stop("ErrCode 1001ErrCode 1018");
      case UpdateEvent.Progress: {
        const { downloaded, total } = this._am;
        return this.dispatchEvent(RGEventType.RGProgression, total && downloaded / total, `${megabytes(downloaded)}/${megabytes(total)}M`);
      }
      case UpdateEvent.UpToDate:
        return this.dispatchEvent(RGEventType.RGSuccess, `ErrCode 1004${rgText("，请重新启动游戏")}`);
      case UpdateEvent.Finished:
        this.dispatchEvent(RGEventType.RGSuccess, rgText("获取成功"));
        this._cur_retry_num = 0;
        return this.finish();
      case UpdateEvent.Failed:
        return this._retry();
      default:
        this.logWarning(UpdateEvent[event], detail);
    }
  }

  private stop(message: string): void {
    this._am.onEvent = undefined;
    this._updating = false;
    this.dispatchEvent(RGEventType.RGFail, message);
  }

  /** Puts the new files first in the search paths, and restarts the app. */
  private finish(): void {
    this._am.onEvent = undefined;
    // Folders that are already in the list keep their place.
    const paths = [...this._am.searchPaths, ...this.disk.searchPaths].filter((path, i, all) => all.lastIndexOf(path) === i);
    for (const key of SEARCH_PATHS) storage.set(key, JSON.stringify(paths));
    this.disk.searchPaths = paths;
    TimeMgr.Ins.callLater(RESTART_SECONDS, () => {
      this.dispatchEvent(RGEventType.RGSuccess, rgText("重新启动游戏中..."));
      SDKMgr.Ins.sdk.restart();
    });
  }

  /** Whether a file exists and has the digest from the manifest. */
  private _fileVerify(path: string, { digest }: ManifestAsset): boolean {
    const bytes = this.disk.read(path);
    const actualDigest = bytes && md5(bytes);
    if (actualDigest !== digest) this.logWarning(path, "has the digest", actualDigest, "instead of", digest);
    return actualDigest === digest;
  }
}

/** Downloaded files are run as code, so they need HTTPS unless they come from this machine. */
const withHttps = (address: string): string =>
  /^http:\/\/(127\.0\.0\.1|localhost)[:/]/.test(address) ? address : address.replace(/^http:/, "https:");

/** Returns megabytes, cut to two decimals. */
const megabytes = (bytes: number): number => Math.floor((bytes / MEGABYTE) * 100) / 100;

localVersion.fill(() => RGMgr.Ins?.curNumR ?? AgentConfig.Ins.numR);
excludedBundles.fill((numR) => RGMgr.Ins?.excludedBundles(numR) ?? []);
