import type { Matrix } from "../geometry";
import { Bones } from "./Bones";
import { type Pictures, picturesOf } from "./pictures";
import { matrixBelow, matrixOf } from "./places";
import { type Attachment, findAttachment, type Place, type Rig, type Skin, type Vertices } from "./Rig";
import type { Deform } from "./vertices";

/** How a limb bends to reach its target. */
export interface Bend {
  bendPositive: boolean;
  compress: boolean;
  stretch: boolean;
}

type Deforms = Map<Vertices, readonly Deform[]>;
/** Of most poses, which then need no map of their own. */
const NONE: Deforms = new Map();

/** The state of a skeleton instance: its bones, attachments, colours and drawing order. */
export class Pose {
  /** Seven numbers per bone, as in `Place`. */
  readonly places: Float32Array;
  readonly attachments: (string | null)[];
  /** Four numbers per slot, as in `Color`, then what only some models have: dark colours, and what constraints go by. */
  readonly values: Float32Array;
  bends: readonly Bend[];
  /** How points are moved. `deform` adds some. */
  deforms: ReadonlyMap<Vertices, readonly Deform[]> = NONE;
  /** Slot indexes from back to front. */
  order: readonly number[];
  private shownSkin: string | undefined;
  private cachedPictures: Pictures | undefined;

  constructor(readonly rig: Rig) {
    this.places = rig.rest.places.slice();
    this.values = rig.rest.values.slice();
    this.bends = rig.rest.bends;
    this.attachments = rig.slots.map(({ attachment }) => attachment);
    this.order = rig.rest.order;
  }

  /** A bone's place before constraints. */
  placeOf(bone: number): Place {
    return this.places.subarray(bone * 7, bone * 7 + 7) as unknown as Place;
  }

  skin(name: string): Skin {
    const { skins } = this.rig;
    return skins.get(name) ?? skins.get("default")!;
  }

  /** Returns the bones as the constraints of a skin leave them. */
  bones(skin = "default"): Bones {
    const result = new Bones(this, skin);
    for (const apply of this.skin(skin).constraints) apply(result);
    return result;
  }

  /** Returns the bones' matrices before constraints. */
  matrices(): Matrix[] {
    const matrices: Matrix[] = [];
    const { bones } = this.rig;
    for (let i = 0; i < bones.length; i++) {
      const { parent, inherit } = bones[i]!;
      matrices.push(parent < 0 ? matrixOf(this.places, i * 7) : matrixBelow(matrices[parent]!, inherit, this.places, i * 7));
    }
    return matrices;
  }

  /** Returns what a slot shows in a skin. */
  attachment(slot: number, skin: string): Attachment | undefined {
    const name = this.attachments[slot];
    return name ? findAttachment(this.rig, skin, this.rig.slots[slot]!.name, name) : undefined;
  }

  pictures(skin: string): Pictures {
    if (!this.cachedPictures || skin !== this.shownSkin) this.cachedPictures = picturesOf(this, skin);
    this.shownSkin = skin;
    return this.cachedPictures;
  }

  /** Resets to the pose without animations. */
  reset(): void {
    this.cachedPictures = undefined;
    const { slots, rest } = this.rig;
    this.places.set(rest.places);
    this.values.set(rest.values);
    this.bends = rest.bends;
    this.deforms = NONE;
    for (let i = 0; i < slots.length; i++) this.attachments[i] = slots[i]!.attachment;
    this.order = rest.order;
  }

  copy(other: Pose): void {
    this.places.set(other.places);
    this.values.set(other.values);
    this.bends = other.bends;
    this.deforms = other.deforms.size ? new Map(other.deforms) : NONE;
    this.attachments.splice(0, Infinity, ...other.attachments);
    this.order = other.order;
  }

  deform(vertices: Vertices, deforms: readonly Deform[]): void {
    if (this.deforms === NONE) this.deforms = new Map();
    (this.deforms as Deforms).set(vertices, deforms);
  }

  /**
   * Blends towards another pose; a share of 1 equals it. `turns` has the angles between both from the last time: bones first turn the
   * shorter way, and go on like that while both poses move.
   */
  mix(other: Pose, share: number, turns: Record<number, number>): void {
    const { places, values, deforms } = this;
    for (let i = 0; i < places.length; i++) {
      let difference = other.places[i]! - places[i]!;
      if (i % 7 === 2) {
        difference -= 360 * Math.round((difference - (turns[i] ?? 0)) / 360);
        turns[i] = difference;
      }
      places[i]! += difference * share;
    }
    for (let i = 0; i < values.length; i++) values[i]! += (other.values[i]! - values[i]!) * share;
    const part = (list: readonly Deform[] = [], factor: number): Deform[] => list.map((one) => ({ ...one, share: one.share * factor }));
    for (const vertices of new Set([...deforms.keys(), ...other.deforms.keys()])) {
      this.deform(vertices, [...part(deforms.get(vertices), 1 - share), ...part(other.deforms.get(vertices), share)]);
    }
  }
}
