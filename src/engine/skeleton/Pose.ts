import { apply, IDENTITY, type Matrix, multiply } from "../geometry";
import { type Attachment, type Color, type Inherit, type Look, matrixOf, type Place, type Rig } from "./Rig";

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

  placeOf(bone: number): Place {
    return this.places.subarray(bone * 7, bone * 7 + 7) as unknown as Place;
  }

  /** The bones' matrices relative to the skeleton's origin. */
  get worldMatrices(): readonly Matrix[] {
    const matrices: (Matrix & number[])[] = [];
    const { bones } = this.rig;
    for (let i = 0; i < bones.length; i++) {
      const { parent, inherit } = bones[i]!;
      const matrix = matrixOf(this.places, i * 7) as Matrix & number[];
      if (parent >= 0) inheritMatrix(matrices[parent]!, matrix, inherit, matrix);
      matrices.push(matrix);
    }
    return matrices;
  }

  /** Returns the attachment that a slot shows, from the given skin or else the default one. */
  attachment(slot: number, skin: string): Attachment | undefined {
    const name = this.attachments[slot];
    if (!name) return undefined;
    const { skins, slots } = this.rig;
    const findIn = (skinName: string): Attachment | undefined => skins.get(skinName)?.get(slots[slot]!.name)?.get(name);
    return findIn(skin) ?? findIn("default");
  }

  pictures(skin: string): Pictures {
    if (this.cachedPictures && skin === this.skin) return this.cachedPictures;
    this.skin = skin;
    const { worldMatrices } = this;
    const shownSlots = this.order.filter((slot) => this.attachment(slot, skin));
    const matrices = new Float32Array(shownSlots.length * 6);
    const looks = shownSlots.map((slot, i) => {
      const attachment = this.attachment(slot, skin)!;
      const { width, height } = attachment.frame;
      const [a, b, c, d, x, y] = multiply(worldMatrices[this.rig.slots[slot]!.bone]!, attachment.place);
      matrices.set([a, -b, -c, d, x - (a * width - c * height) / 2, -y + (b * width - d * height) / 2], i * 6);
      return this.look(slot, attachment);
    });
    this.cachedPictures = { looks, matrices };
    return this.cachedPictures;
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
      let difference = other.places[i]! - places[i]!;
      // Angles turn the shorter way.
      if (i % 7 === 2) difference -= 360 * Math.round(difference / 360);
      places[i]! += difference * share;
    }
    for (let i = 0; i < colors.length; i++) colors[i]! += (other.colors[i]! - colors[i]!) * share;
  }

  /** Reuses the attachment's last look where it can: most poses show a picture in the same colours. */
  private look(slot: number, attachment: Attachment): Look {
    const [red, green, blue, alpha] = attachment.color.map((value, i) => value * this.colors[slot * 4 + i]!) as Color;
    const { look } = attachment;
    if (look && look.red === red && look.green === green && look.blue === blue && look.alpha === alpha) return look;
    attachment.look = { slot, frame: attachment.frame, blend: this.rig.slots[slot]!.blend, red, green, blue, alpha };
    return attachment.look;
  }
}

/** Computes a bone's matrix below its parent, which may pass on only a part of its rotation and scale. */
function inheritMatrix(parent: Matrix, local: Matrix, inherit: Inherit, out: number[]): void {
  if (inherit === "normal") {
    multiply(parent, local, out);
    return;
  }
  const [a, b, c, d] = parent;
  const length = Math.hypot(a, b) || 1;
  const cos = a / length;
  const sin = b / length;
  const reflection = a * d - b * c < 0 ? -1 : 1;
  const inheritedMatrices: Record<Exclude<Inherit, "normal">, Matrix> = {
    onlyTranslation: IDENTITY,
    noRotationOrReflection: [length, 0, c * cos + d * sin, Math.abs(d * cos - c * sin), 0, 0],
    noScale: [cos, sin, -sin * reflection, cos * reflection, 0, 0],
    noScaleOrReflection: [cos, sin, -sin, cos, 0, 0],
  };
  const position = apply(parent, { x: local[4], y: local[5] });
  multiply(inheritedMatrices[inherit], local, out);
  out[4] = position.x;
  out[5] = position.y;
}
