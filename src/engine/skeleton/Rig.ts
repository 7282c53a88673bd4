import type { SpriteFrame, Texture } from "../assets";
import { type Matrix, multiply } from "../geometry";
import { readAtlas, type Region } from "./atlas";
import { type CurveData, readTrack, type Track } from "./curve";
import type { Pose } from "./Pose";

/** Position of a bone below its parent, with its angle and shear in degrees. */
export type Place = [x: number, y: number, angle: number, scaleX: number, scaleY: number, shearX: number, shearY: number];
export type Color = [red: number, green: number, blue: number, alpha: number];
export type Inherit = "normal" | "onlyTranslation" | "noRotationOrReflection" | "noScale" | "noScaleOrReflection";

export interface Bone {
  name: string;
  parent: number;
  rest: Place;
  inherit: Inherit;
}

export interface Slot {
  name: string;
  bone: number;
  attachment: string | null;
  color: Color;
  blend: "normal" | "add" | "multiply" | "screen";
}

export interface Attachment {
  frame: SpriteFrame;
  /** From the middle of the picture to the bone. */
  place: Matrix;
  color: Color;
  /** The last look, for reuse. */
  look?: Look;
}

/** How a slot's picture is drawn, without its position. */
export interface Look extends Readonly<Pick<Slot, "blend">> {
  readonly slot: number;
  readonly frame: SpriteFrame;
  readonly red: number;
  readonly green: number;
  readonly blue: number;
  readonly alpha: number;
}

export interface SkeletonEvent {
  time: number;
  data: { name: string };
  intValue: number;
  floatValue: number;
  stringValue: string;
}

export interface Animation {
  name: string;
  duration: number;
  /** Each writes its values at a time into the pose. */
  tracks: ((pose: Pose, time: number) => void)[];
  /** Cached poses by frame, for skeletons that play only this animation. */
  cachedPoses: Pose[];
  events: SkeletonEvent[];
}

export type Skin = Map<string, Map<string, Attachment>>;

/** Skeleton data that all instances share. */
export interface Rig {
  bones: Bone[];
  slots: Slot[];
  /** The pose without animations. */
  rest: Readonly<Pick<Pose, "places" | "colors" | "order">>;
  skins: Map<string, Skin>;
  /** The box around the model at rest. */
  box: { x: number; y: number; width: number; height: number };
  animations: Map<string, Animation>;
  /** A placeholder for a missing skeleton: it has every animation asked for. */
  isPlaceholder: boolean;
}

type Key = { time?: number } & CurveData & Record<string, unknown>;
type Keys = Key[];
interface SkeletonJson {
  skeleton?: Partial<Rig["box"]>;
  bones?: (Partial<Record<"x" | "y" | "rotation" | "scaleX" | "scaleY" | "shearX" | "shearY", number>> & {
    name: string;
    parent?: string;
    transform?: Inherit;
  })[];
  slots?: { name: string; bone: string; attachment?: string; color?: string; blend?: string }[];
  skins?: { name: string; attachments?: SkinJson }[] | Record<string, SkinJson>;
  events?: Record<string, { int?: number; float?: number; string?: string }>;
  animations?: Record<string, AnimationJson>;
}
type SkinJson = Record<string, Record<string, AttachmentJson>>;
interface AttachmentJson extends Partial<Record<"x" | "y" | "rotation" | "scaleX" | "scaleY" | "width" | "height", number>> {
  type?: string;
  name?: string;
  path?: string;
  color?: string;
}
interface AnimationJson {
  /** Given where the animations have no keys. */
  duration?: number;
  bones?: Record<string, Record<string, Keys>>;
  slots?: Record<string, Record<string, Keys>>;
  drawOrder?: { time?: number; offsets?: { slot: string; offset: number }[] }[];
  events?: { time?: number; name: string; int?: number; float?: number; string?: string }[];
}

/** Seconds that a placeholder's animation lasts. */
const PLACEHOLDER_SECONDS = 1;
const WHITE: Color = [1, 1, 1, 1];

/** Returns a placeholder without pictures; its bones place hits and the name plate. */
export const placeholderRig = (): Rig => ({
  ...readRig({ bones: [{ name: "root" }, { name: "hit", parent: "root", y: 110 }, { name: "top", parent: "root", y: 255 }] }, "", [], []),
  isPlaceholder: true,
});

/** Returns an animation by name; a placeholder creates it. */
export function findAnimation(rig: Rig, name: string): Animation | undefined {
  const existing = rig.animations.get(name);
  if (existing || !rig.isPlaceholder) return existing;
  const placeholder: Animation = { name, duration: PLACEHOLDER_SECONDS, tracks: [], cachedPoses: [], events: [] };
  rig.animations.set(name, placeholder);
  return placeholder;
}

/** Reads a skeleton of the published JSON form: bones, slots, skins of plain pictures, and animations without deforming. */
export function readRig(json: SkeletonJson, atlas: string, names: readonly string[], textures: readonly Texture[]): Rig {
  const regions = readAtlas(atlas, names, textures);
  const boneIndex = new Map(json.bones?.map((bone, i) => [bone.name, i]));
  const slotIndex = new Map(json.slots?.map((slot, i) => [slot.name, i]));
  const bones = (json.bones ?? []).map(
    ({ name, parent, x = 0, y = 0, rotation = 0, scaleX = 1, scaleY = 1, shearX = 0, shearY = 0, transform = "normal" }): Bone => ({
      name,
      parent: parent === undefined ? -1 : boneIndex.get(parent)!,
      rest: [x, y, rotation, scaleX, scaleY, shearX, shearY],
      inherit: transform,
    }),
  );
  const slots = (json.slots ?? []).map(
    ({ name, bone, attachment = null, color, blend = "normal" }): Slot => ({
      name,
      bone: boneIndex.get(bone)!,
      attachment,
      color: readColor(color),
      blend: blend === "additive" ? "add" : (blend as Slot["blend"]),
    }),
  );
  const skins = Array.isArray(json.skins)
    ? json.skins.map((skin) => [skin.name, skin.attachments ?? {}] as const)
    : Object.entries(json.skins ?? {});
  const parts = { bones, boneIndex, slots, slotIndex, events: json.events ?? {} };
  const { x = 0, y = 0, width = 0, height = 0 } = json.skeleton ?? {};
  return {
    bones,
    slots,
    rest: {
      places: Float32Array.from(bones.flatMap(({ rest }) => rest)),
      colors: Float32Array.from(slots.flatMap(({ color }) => color)),
      order: slots.map((_, i) => i),
    },
    skins: new Map(skins.map(([name, skin]) => [name, readSkin(skin, regions)])),
    box: { x, y, width, height },
    animations: new Map(Object.entries(json.animations ?? {}).map(([name, data]) => [name, readAnimation(name, data, parts)])),
    isPlaceholder: false,
  };
}

const readColor = (text = "ffffffff"): Color =>
  [0, 2, 4, 6].map((at) => Number.parseInt(text.slice(at, at + 2) || "ff", 16) / 255) as Color;

function readSkin(skin: SkinJson, regions: Map<string, Region>): Skin {
  const readSlot = (slot: Record<string, AttachmentJson>): Map<string, Attachment> => {
    const attachments = new Map<string, Attachment>();
    for (const [name, data] of Object.entries(slot)) {
      const region = regions.get(data.path ?? data.name ?? name);
      if (region && (data.type ?? "region") === "region") attachments.set(name, readAttachment(data, region));
    }
    return attachments;
  };
  return new Map(Object.entries(skin).map(([name, slot]) => [name, readSlot(slot)]));
}

function readAttachment(data: AttachmentJson, region: Region): Attachment {
  const { x = 0, y = 0, rotation = 0, scaleX = 1, scaleY = 1, width = region.width, height = region.height } = data;
  const place = matrixOf([x, y, rotation, (scaleX * width) / region.width, (scaleY * height) / region.height, 0, 0]);
  return { frame: region.frame, place: multiply(place, region.place), color: data.color ? readColor(data.color) : WHITE };
}

/** Returns the matrix of the `Place` at index `at` of a row of numbers. */
export function matrixOf(row: ArrayLike<number>, at = 0): Matrix {
  const angle = row[at + 2]!;
  const scaleX = row[at + 3]!;
  const scaleY = row[at + 4]!;
  const shearX = row[at + 5]!;
  const shearY = row[at + 6]!;
  const xAngle = ((angle + shearX) * Math.PI) / 180;
  const cos = Math.cos(xAngle);
  const sin = Math.sin(xAngle);
  // Without shear, as in most bones, both axes need the same sine and cosine.
  const isSheared = shearX !== shearY;
  const yAngle = xAngle + ((shearY - shearX) * Math.PI) / 180;
  return [
    cos * scaleX,
    sin * scaleX,
    -(isSheared ? Math.sin(yAngle) : sin) * scaleY,
    (isSheared ? Math.cos(yAngle) : cos) * scaleY,
    row[at]!,
    row[at + 1]!,
  ];
}

interface Parts {
  bones: Bone[];
  boneIndex: Map<string, number>;
  slots: Slot[];
  slotIndex: Map<string, number>;
  events: NonNullable<SkeletonJson["events"]>;
}

function readAnimation(name: string, data: AnimationJson, parts: Parts): Animation {
  const tracks: Animation["tracks"] = [];
  let duration = data.duration ?? 0;
  /** Makes the animation last until the last key, and returns the keys. */
  const timed = <T extends { time?: number }>(keys: T[]): T[] => {
    duration = Math.max(duration, keys.at(-1)?.time ?? 0);
    return keys;
  };

  for (const [bone, timelines] of Object.entries(data.bones ?? {})) {
    const index = parts.boneIndex.get(bone);
    if (index === undefined) continue;
    for (const [kind, keys] of Object.entries(timelines)) {
      const track = boneTrack(index, parts.bones[index]!.rest, kind, timed(keys));
      if (track) tracks.push(track);
    }
  }
  for (const [slot, timelines] of Object.entries(data.slots ?? {})) {
    const index = parts.slotIndex.get(slot);
    if (index === undefined) continue;
    if (timelines.attachment) {
      const names = timed(timelines.attachment);
      tracks.push((pose, time) => {
        const key = findKey(names, time);
        if (key) pose.attachments[index] = (key.name as string | null) ?? null;
      });
    }
    if (timelines.color) {
      const read = readTrack(timed(timelines.color), (key) => readColor(key.color as string));
      tracks.push((pose, time) => read(time, pose.colors, index * 4));
    }
  }
  if (data.drawOrder) {
    const orders = timed(data.drawOrder).map(({ time, offsets }) => ({ time, order: reorder(parts, offsets) }));
    tracks.push((pose, time) => {
      const key = findKey(orders, time);
      if (key) pose.order = key.order;
    });
  }
  const events = timed(data.events ?? []).map((event): SkeletonEvent => {
    const { int = 0, float = 0, string = "" } = { ...parts.events[event.name], ...event };
    return { time: event.time ?? 0, data: { name: event.name }, intValue: int, floatValue: float, stringValue: string };
  });
  return { name, duration, tracks, cachedPoses: [], events };
}

/** Returns the last key at or before a time. */
const findKey = <T extends { time?: number }>(keys: T[], time: number): T | undefined => keys.findLast((key) => (key.time ?? 0) <= time);

function boneTrack(index: number, rest: Place, kind: string, keys: Keys): Animation["tracks"][0] | undefined {
  const [x, y, restAngle, scaleX, scaleY, shearX, shearY] = rest;
  const number = (key: Key, name: string, defaultValue: number): number => (key[name] as number | undefined) ?? defaultValue;
  /** Writes the numbers of the bone's `Place` from the given one on. */
  const writeFrom = (first: number, track: Track): Animation["tracks"][0] => ({ places }, time) => track(time, places, index * 7 + first);
  switch (kind) {
    case "translate":
      return writeFrom(0, readTrack(keys, (key) => [x + number(key, "x", 0), y + number(key, "y", 0)]));
    case "rotate": {
      // Between two keys a bone turns the shorter way.
      let angle = 0;
      const track = readTrack(keys, (key) => {
        const turn = number(key, "angle", 0) - angle;
        angle += turn - 360 * Math.round(turn / 360);
        return [restAngle + angle];
      });
      return writeFrom(2, track);
    }
    case "scale":
      return writeFrom(3, readTrack(keys, (key) => [scaleX * number(key, "x", 1), scaleY * number(key, "y", 1)]));
    case "shear":
      return writeFrom(5, readTrack(keys, (key) => [shearX + number(key, "x", 0), shearY + number(key, "y", 0)]));
    default:
      return undefined;
  }
}

/** Moves the named slots by their offsets; the others keep their order around them. */
function reorder({ slots, slotIndex }: Parts, offsets: { slot: string; offset: number }[] = []): number[] {
  const order: number[] = Array.from({ length: slots.length }, () => -1);
  const movedSlots = new Set<number>();
  for (const { slot, offset } of offsets) {
    const index = slotIndex.get(slot)!;
    order[index + offset] = index;
    movedSlots.add(index);
  }
  const remainingSlots = slots.map((_, i) => i).filter((i) => !movedSlots.has(i));
  return order.map((index) => (index < 0 ? remainingSlots.shift()! : index));
}
