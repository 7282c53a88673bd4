import type { SpriteFrame } from "../assets";
import { IDENTITY, type Matrix, multiply } from "../geometry";
import { type Attachment, type Color, type Inherit, matrixOf, type Rig, type Slot } from "./Rig";

/** A picture as a pose shows it. */
export interface Picture extends Pick<Slot, "blend"> {
  readonly slot: number;
  readonly frame: SpriteFrame;
  /** From its upper left corner, and with y downwards. */
  readonly matrix: Matrix;
  readonly red: number;
  readonly green: number;
  readonly blue: number;
  readonly alpha: number;
}

/** How an instance of a skeleton stands. */
export class Pose {
  /** Seven numbers a bone. */
  readonly places: Float32Array;
  /** The bones seen from the skeleton's origin. */
  readonly world: (Matrix & number[])[];
  private readonly restPlaces: Float32Array;
  private readonly restColors: Float32Array;
  readonly attachments: (string | null)[];
  /** Four numbers a slot. */
  readonly colors: Float32Array;
  /** The slots from back to front. */
  order: readonly number[];
  private skin: string | undefined;
  private seen: readonly Picture[] = [];
  private readonly restOrder: readonly number[];

  constructor(readonly rig: Rig) {
    this.restPlaces = Float32Array.from(rig.bones.flatMap(({ rest }) => rest));
    this.restColors = Float32Array.from(rig.slots.flatMap(({ color }) => color));
    this.places = this.restPlaces.slice();
    this.colors = this.restColors.slice();
    this.world = rig.bones.map(() => [...IDENTITY]);
    this.attachments = rig.slots.map(() => null);
    this.restOrder = this.order = rig.slots.map((_, i) => i);
    this.rest();
  }

  /** What a slot shows. */
  attachment(slot: number, skin: string): Attachment | undefined {
    const name = this.attachments[slot];
    if (!name) return undefined;
    const { skins, slots } = this.rig;
    const of = (skin: string): Attachment | undefined => skins.get(skin)?.get(slots[slot]!.name)?.get(name);
    return of(skin) ?? of("default");
  }

  /** All that is seen, from back to front. */
  pictures(skin: string): readonly Picture[] {
    if (skin !== this.skin) {
      this.skin = skin;
      this.seen = this.order.flatMap((slot) => this.picture(slot, this.attachment(slot, skin)) ?? []);
    }
    return this.seen;
  }

  /** Back to the pose without animations. */
  rest(): void {
    const { slots } = this.rig;
    this.places.set(this.restPlaces);
    this.colors.set(this.restColors);
    for (let i = 0; i < slots.length; i++) this.attachments[i] = slots[i]!.attachment;
    this.order = this.restOrder;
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
    this.skin = undefined;
    const { bones } = this.rig;
    for (let i = 0; i < bones.length; i++) {
      const { parent, inherit } = bones[i]!;
      const own = matrixOf(places, i * 7, world[i]);
      if (parent >= 0) under(world[parent]!, own, inherit, world[i]!);
    }
  }

  private picture(slot: number, attachment?: Attachment): Picture | undefined {
    if (!attachment) return undefined;
    const { bone, blend } = this.rig.slots[slot]!;
    const { frame, color } = attachment;
    const [a, b, c, d, x, y] = multiply(this.world[bone]!, attachment.place);
    const left = x - (a * frame.width - c * frame.height) / 2;
    const top = -y + (b * frame.width - d * frame.height) / 2;
    const [red, green, blue, alpha] = color.map((value, i) => value * this.colors[slot * 4 + i]!) as Color;
    return { slot, frame, blend, matrix: [a, -b, -c, d, left, top], red, green, blue, alpha };
  }
}

/** A bone under its parent, which passes on only a part of how it is turned and sized. */
function under(parent: Matrix, own: Matrix, inherit: Inherit, out: number[]): void {
  if (inherit === "normal") return void multiply(parent, own, out);
  const [a, b, c, d] = parent;
  const length = Math.hypot(a, b) || 1;
  const [cos, sin] = [a / length, b / length];
  const mirrored = a * d - b * c < 0 ? -1 : 1;
  const passed: Record<Exclude<Inherit, "normal">, Matrix> = {
    onlyTranslation: IDENTITY,
    noRotationOrReflection: [length, 0, c * cos + d * sin, Math.abs(d * cos - c * sin), 0, 0],
    noScale: [cos, sin, -sin * mirrored, cos * mirrored, 0, 0],
    noScaleOrReflection: [cos, sin, -sin, cos, 0, 0],
  };
  const [, , , , x, y] = multiply(parent, own);
  multiply(passed[inherit], own, out);
  out[4] = x;
  out[5] = y;
}
