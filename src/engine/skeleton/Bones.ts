import { IDENTITY, type Matrix } from "../geometry";
import { matrixBelow, placeBelow } from "./places";
import type { Pose } from "./Pose";
import type { Place } from "./Rig";

/** A pose's bones, which constraints move one after another. */
export class Bones {
  /** Places that may differ from the pose's. */
  private readonly places = new Map<number, Place>();
  private placed: Matrix[] | undefined;

  constructor(
    readonly pose: Pose,
    readonly skin: string,
  ) {}

  /** Relative to the skeleton's origin. Nodes attached to bones need only places, unless there are constraints. */
  get matrices(): Matrix[] {
    this.placed ??= this.pose.matrices();
    return this.placed;
  }

  /** A bone's place below its parent, which constraints may change. */
  placeOf(bone: number): Place {
    let place = this.places.get(bone);
    if (!place) {
      place = [...this.pose.placeOf(bone)];
      this.places.set(bone, place);
    }
    return place;
  }

  parentMatrix(bone: number): Matrix {
    return this.matrices[this.pose.rig.bones[bone]!.parent] ?? IDENTITY;
  }

  /** Returns a bone's length as it's drawn. */
  lengthOf(bone: number): number {
    const [a, b] = this.matrices[bone]!;
    return this.pose.rig.bones[bone]!.length * Math.hypot(a, b);
  }

  /** Moves some bones to their new places. */
  applyPlaces(changed: readonly number[]): void {
    this.update(changed, (bone) => this.follow(bone));
  }

  /** Notes the places of bones whose matrices are new. */
  applyMatrices(changed: readonly number[]): void {
    const { bones } = this.pose.rig;
    this.update(changed, (bone) =>
      this.places.set(bone, placeBelow(this.parentMatrix(bone), this.matrices[bone]!, bones[bone]!.inherit)),
    );
  }

  /** What is below changed bones follows them, as the animation has placed it: what earlier constraints did there is lost. */
  private update(changed: readonly number[], apply: (bone: number) => void): void {
    const { bones } = this.pose.rig;
    const moved = new Set<number>();
    for (let i = Math.min(...changed); i < bones.length; i++) {
      const isChanged = changed.includes(i);
      if (!isChanged && !moved.has(bones[i]!.parent)) continue;
      moved.add(i);
      if (isChanged) apply(i);
      else {
        this.places.delete(i);
        this.follow(i);
      }
    }
  }

  private follow(bone: number): void {
    this.matrices[bone] = matrixBelow(this.parentMatrix(bone), this.pose.rig.bones[bone]!.inherit, this.placeOf(bone), 0);
  }
}
