import type { Asset } from "@/engine/assets";
import { List } from "../basecore/List";
import { ins } from "../basecore/state";

/** Something that holds much memory. */
export interface IProfiler {
  /** Frees what it can and tells how much. */
  freeMemory(): number;
  /** Lets go of every asset that nobody uses. */
  releaseUnused?(): void;
}

/** For developers: the holders of much memory, in one place. */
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

  /** Puts a texture under watch. */
  addTexture(key: string, texture: Asset): void {
    this.textures.set(key, texture);
  }

  removeTexture(key: string): void {
    this.textures.delete(key);
  }
}
