import type { Asset } from "@/engine/assets";
import { List } from "../basecore/List";
import { ins } from "../basecore/state";

/** Something that holds much memory. */
export interface IProfiler {
  /** Frees what it can and returns how much. */
  freeMemory(): number;
  /** Releases all unused assets. */
  releaseUnused?(): void;
}

/** Debugging aid that lists everything that holds much memory. */
export class Monitor {
  static get Ins(): Monitor {
    return ins(Monitor);
  }

  profilers = new List<IProfiler>();
  readonly textures = new Map<string, Asset>();

  init(): void {
    this.profilers = new List();
  }

  addProfiler(profiler: IProfiler): void {
    this.profilers.add(profiler);
  }

  releaseTetxure(): void {
    this.profilers.forEach((profiler) => profiler.releaseUnused?.());
  }

  addTexture(key: string, texture: Asset): void {
    this.textures.set(key, texture);
  }

  removeTexture(key: string): void {
    this.textures.delete(key);
  }
}
