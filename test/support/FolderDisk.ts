import { existsSync, mkdirSync, readFileSync, renameSync, rmSync, writeFileSync } from "node:fs";
import { dirname, isAbsolute } from "node:path";
import { SEARCH_PATHS } from "@/core/manager/RGMgr/RGMgr";
import { disk, type Disk } from "@/platform/disk";
import { files } from "@/platform/files";
import { storage } from "@/platform/storage";

/** Simulates a native build with two folders: the app's files, and a writable one. */
export class FolderDisk implements Disk {
  searchPaths: string[];

  /** Starts with the stored search paths, as the app does. */
  constructor(
    private readonly app: string,
    readonly writablePath: string,
  ) {
    this.searchPaths = JSON.parse(storage.get(SEARCH_PATHS[0]) ?? "[]");
    disk.use(this);
    files.use({
      read: async (address) => {
        const bytes = this.read(`assets/${address}`);
        if (!bytes) throw new Error(`${address}: no such file`);
        return bytes;
      },
      url: (address) => this.find(`assets/${address}`),
    });
  }

  exists(path: string): boolean {
    return existsSync(this.find(path));
  }

  read(path: string): Uint8Array | undefined {
    return this.exists(path) ? new Uint8Array(readFileSync(this.find(path))) : undefined;
  }

  write(path: string, bytes: Uint8Array): void {
    mkdirSync(dirname(path), { recursive: true });
    writeFileSync(`${path}~`, bytes);
    renameSync(`${path}~`, path);
  }

  move(from: string, to: string): void {
    mkdirSync(dirname(to), { recursive: true });
    renameSync(from, to);
  }

  remove(path: string): void {
    rmSync(path, { recursive: true, force: true });
  }

  private find(path: string): string {
    if (isAbsolute(path)) return path;
    return [...this.searchPaths, this.app].map((folder) => `${folder}/${path}`).find(existsSync) ?? `${this.app}/${path}`;
  }
}
