import { IDENTITY, type Matrix, multiply } from "../geometry";
import { type Inherit, matrixOf, type Rig } from "./Rig";

/** How an instance of a skeleton stands. */
export class Pose {
  /** Seven numbers a bone. */
  readonly places: Float32Array;
  /** The bones seen from the skeleton's origin. */
  readonly world: Matrix[];
  readonly attachments: (string | null)[];
  /** Four numbers a slot. */
  readonly colors: Float32Array;
  /** The slots from back to front. */
  order: number[];

  constructor(readonly rig: Rig) {
    this.places = new Float32Array(rig.bones.length * 7);
    this.world = rig.bones.map(() => IDENTITY);
    this.attachments = rig.slots.map(() => null);
    this.colors = new Float32Array(rig.slots.length * 4);
    this.order = rig.slots.map((_, i) => i);
    this.rest();
  }

  /** Back to the pose without animations. */
  rest(): void {
    const { bones, slots } = this.rig;
    bones.forEach((bone, i) => this.places.set(bone.rest, i * 7));
    slots.forEach((slot, i) => {
      this.attachments[i] = slot.attachment;
      this.colors.set(slot.color, i * 4);
    });
    this.order = slots.map((_, i) => i);
  }

  copy(other: Pose): void {
    this.places.set(other.places);
    this.colors.set(other.colors);
    this.attachments.splice(0, Infinity, ...other.attachments);
    this.order = other.order;
  }

  /** Goes a part of the way back towards another pose. */
  mix(other: Pose, share: number): void {
    const { places, colors } = this;
    for (let i = 0; i < places.length; i++) {
      let way = other.places[i]! - places[i]!;
      if (i % 7 === 2) way -= 360 * Math.round(way / 360);
      places[i]! += way * share;
    }
    for (let i = 0; i < colors.length; i++) colors[i]! += (other.colors[i]! - colors[i]!) * share;
  }

  /** Works out where the bones stand. */
  place(): void {
    const { world, places } = this;
    const { bones } = this.rig;
    for (let i = 0; i < bones.length; i++) {
      const { parent, inherit } = bones[i]!;
      const own = matrixOf(places, i * 7);
      if (parent < 0) world[i] = own;
      else world[i] = inherit === "normal" ? multiply(world[parent]!, own) : under(world[parent]!, own, inherit);
    }
  }
}

/** A bone under its parent, which passes on only a part of how it is turned and sized. */
function under(parent: Matrix, own: Matrix, inherit: Exclude<Inherit, "normal">): Matrix {
  const full = multiply(parent, own);
  const [a, b, c, d] = parent;
  const length = Math.hypot(a, b) || 1;
  const [cos, sin] = [a / length, b / length];
  const mirrored = a * d - b * c < 0 ? -1 : 1;
  const passed: Record<typeof inherit, Matrix> = {
    onlyTranslation: IDENTITY,
    noRotationOrReflection: [length, 0, c * cos + d * sin, Math.abs(d * cos - c * sin), 0, 0],
    noScale: [cos, sin, -sin * mirrored, cos * mirrored, 0, 0],
    noScaleOrReflection: [cos, sin, -sin, cos, 0, 0],
  };
  const turned = multiply(passed[inherit], own);
  return [turned[0], turned[1], turned[2], turned[3], full[4], full[5]];
}
