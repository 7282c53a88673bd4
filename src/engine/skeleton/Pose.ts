import { IDENTITY, type Matrix, multiply } from "../geometry";
import { type Attachment, type Color, type Inherit, type Look, matrixOf, type Rig } from "./Rig";

/** What a pose shows, from back to front. Kept small, since thousands of poses are cached. */
export interface Pictures {
  readonly looks: readonly Look[];
  /** A matrix of six numbers per look; y points down from the picture's upper left corner. */
  readonly matrices: Float32Array;
}

/** The state of a skeleton instance: its bones, attachments, colours and drawing order. */
export class Pose {
  /** Seven numbers per bone, as in `Place`. */
  readonly places: Float32Array;
  readonly attachments: (string | null)[];
  /** Four numbers per slot, as in `Color`. */
  readonly colors: Float32Array;
  /** Slot indexes from back to front. */
  order: readonly number[];
  private skin: string | undefined;
  private cachedPictures: Pictures | undefined;

  constructor(readonly rig: Rig) {
    this.places = rig.rest.places.slice();
    this.colors = rig.rest.colors.slice();
    this.attachments = rig.slots.map(() => null);
    this.order = rig.rest.order;
    this.reset();
  }

  /** The bones' matrices relative to the skeleton's origin. */
  get worldMatrices(): readonly Matrix[] {
    const world: (Matrix & number[])[] = [];
    const { bones } = this.rig;
    for (let i = 0; i < bones.length; i++) {
      const { parent, inherit } = bones[i]!;
      const own = (world[i] = [...matrixOf(this.places, i * 7)]);
      if (parent >= 0) inheritMatrix(world[parent]!, own, inherit, own);
    }
    return world;
  }

  /** Returns the attachment that a slot shows, from the given skin or else the default one. */
  attachment(slot: number, skin: string): Attachment | undefined {
    const name = this.attachments[slot];
    if (!name) return undefined;
    const { skins, slots } = this.rig;
    const of = (skin: string): Attachment | undefined => skins.get(skin)?.get(slots[slot]!.name)?.get(name);
    return of(skin) ?? of("default");
  }

  pictures(skin: string): Pictures {
    if (this.cachedPictures && skin === this.skin) return this.cachedPictures;
    this.skin = skin;
    const { worldMatrices } = this;
    const shown = this.order.flatMap((slot) => this.attachment(slot, skin) ?? []);
    const slots = this.order.filter((slot) => this.attachment(slot, skin));
    const places = new Float32Array(shown.length * 6);
    const looks = shown.map((attachment, i) => {
      const { width, height } = attachment.frame;
      const [a, b, c, d, x, y] = multiply(worldMatrices[this.rig.slots[slots[i]!]!.bone]!, attachment.place);
      places.set([a, -b, -c, d, x - (a * width - c * height) / 2, -y + (b * width - d * height) / 2], i * 6);
      return this.look(slots[i]!, attachment);
    });
    return (this.cachedPictures = { looks, matrices: places });
  }

  /** Resets to the pose without animations. */
  reset(): void {
    this.cachedPictures = undefined;
    const { slots, rest } = this.rig;
    this.places.set(rest.places);
    this.colors.set(rest.colors);
    for (let i = 0; i < slots.length; i++) this.attachments[i] = slots[i]!.attachment;
    this.order = rest.order;
  }

  copy(other: Pose): void {
    this.places.set(other.places);
    this.colors.set(other.colors);
    this.attachments.splice(0, Infinity, ...other.attachments);
    this.order = other.order;
  }

  /** Blends towards another pose; a share of 1 equals it. */
  mix(other: Pose, share: number): void {
    const { places, colors } = this;
    for (let i = 0; i < places.length; i++) {
      let way = other.places[i]! - places[i]!;
      if (i % 7 === 2) way -= 360 * Math.round(way / 360);
      places[i]! += way * share;
    }
    for (let i = 0; i < colors.length; i++) colors[i]! += (other.colors[i]! - colors[i]!) * share;
  }

  /** Reuses the attachment's last look where it can: most poses show a picture in the same colours. */
  private look(slot: number, attachment: Attachment): Look {
    const [red, green, blue, alpha] = attachment.color.map((value, i) => value * this.colors[slot * 4 + i]!) as Color;
    const { look } = attachment;
    if (look && look.red === red && look.green === green && look.blue === blue && look.alpha === alpha) return look;
    return (attachment.look = { slot, frame: attachment.frame, blend: this.rig.slots[slot]!.blend, red, green, blue, alpha });
  }
}

/** Computes a bone's matrix below its parent, which may pass on only a part of its rotation and scale. */
function inheritMatrix(parent: Matrix, own: Matrix, inherit: Inherit, out: number[]): void {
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
