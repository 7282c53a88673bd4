import { ins } from "../basecore/state";
import { type IPoolInstance, PoolMgr } from "../pool/PoolMgr";

export interface Vec3 {
  x: number;
  y: number;
  z: number;
}

class PooledVec3 implements Vec3, IPoolInstance {
  x = 0;
  y = 0;
  z = 0;

  impl(): void {}

  recover(): void {
    this.x = this.y = this.z = 0;
  }
}

/** Provides pooled vectors for calculations that run every frame. */
export class PosUtils {
  static get Ins(): PosUtils {
    return ins(PosUtils);
  }

  /** Copies the source into the target, or into a pooled vector to be given back with `recover`. */
  impl<T extends Vec3 = Vec3>(source?: Vec3 | null, target?: T): T {
    return this.implXYZ(source?.x ?? 0, source?.y ?? 0, source?.z ?? 0, target);
  }

  implXYZ<T extends Vec3 = Vec3>(x: number, y: number, z: number, target?: T): T {
    const vector = target ?? PoolMgr.Ins.impl(PooledVec3);
    vector.x = x;
    vector.y = y;
    vector.z = z;
    return vector as T;
  }

  recover(vector: Vec3): void {
    PoolMgr.Ins.recover(vector as PooledVec3);
  }
}
