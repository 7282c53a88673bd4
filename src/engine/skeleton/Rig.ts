import type { SpriteFrame, Texture } from "../assets";
import { type Matrix, multiply } from "../geometry";
import { readAtlas, type Region } from "./atlas";
import { type CurveData, readTrack, type Track } from "./curve";
import type { Pose } from "./Pose";

/** x, y, angle, scale x and y, shear x and y. */
export type Place = [number, number, number, number, number, number, number];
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
  const known = rig.animations.get(name);
  if (known || !rig.isPlaceholder) return known;
  const made: Animation = { name, duration: PLACEHOLDER_SECONDS, tracks: [], cachedPoses: [], events: [] };
  rig.animations.set(name, made);
  return made;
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
  const read = (attachments: Record<string, AttachmentJson>): Map<string, Attachment> => {
    const found = new Map<string, Attachment>();
    for (const [name, data] of Object.entries(attachments)) {
      const region = regions.get(data.path ?? data.name ?? name);
      if (region && (data.type ?? "region") === "region") found.set(name, readAttachment(data, region));
    }
    return found;
  };
  return new Map(Object.entries(skin).map(([slot, attachments]) => [slot, read(attachments)]));
}

function readAttachment(data: AttachmentJson, region: Region): Attachment {
  const { x = 0, y = 0, rotation = 0, scaleX = 1, scaleY = 1, width = region.width, height = region.height } = data;
  const place = matrixOf([x, y, rotation, (scaleX * width) / region.width, (scaleY * height) / region.height, 0, 0]);
  return { frame: region.frame, place: multiply(place, region.place), color: data.color ? readColor(data.color) : WHITE };
}

/** Returns the matrix of the `Place` at index `at` of a row of numbers, in `out` when given. */
export function matrixOf(row: ArrayLike<number>, at = 0, out: number[] = []): Matrix {
  const across = ((row[at + 2]! + row[at + 5]!) * Math.PI) / 180;
  const [cos, sin] = [Math.cos(across), Math.sin(across)];
  const up = across + ((row[at + 6]! - row[at + 5]!) * Math.PI) / 180;
  const isEven = row[at + 5] === row[at + 6];
  out[0] = cos * row[at + 3]!;
  out[1] = sin * row[at + 3]!;
  out[2] = -(isEven ? sin : Math.sin(up)) * row[at + 4]!;
  out[3] = (isEven ? cos : Math.cos(up)) * row[at + 4]!;
  out[4] = row[at]!;
  out[5] = row[at + 1]!;
  return out as unknown as Matrix;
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
  const times = [data.duration ?? 0];
  const timed = <T extends { time?: number }>(keys: T[]): T[] => {
    times.push(keys.at(-1)?.time ?? 0);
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
        const key = last(names, time);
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
      const key = last(orders, time);
      if (key) pose.order = key.order;
    });
  }
  const events = timed(data.events ?? []).map((event): SkeletonEvent => {
    const { int = 0, float = 0, string = "" } = { ...parts.events[event.name], ...event };
    return { time: event.time ?? 0, data: { name: event.name }, intValue: int, floatValue: float, stringValue: string };
  });
  return { name, duration: Math.max(...times), tracks, cachedPoses: [], events };
}

/** Returns the last key at or before a time. */
const last = <T extends { time?: number }>(keys: T[], time: number): T | undefined => keys.findLast((key) => (key.time ?? 0) <= time);

function boneTrack(index: number, rest: Place, kind: string, keys: Keys): Animation["tracks"][0] | undefined {
  const number = (key: Key, name: string, none: number): number => (key[name] as number | undefined) ?? none;
  const put = (first: number, read: Track): Animation["tracks"][0] => ({ places }, time) => read(time, places, index * 7 + first);
  if (kind === "rotate") {
    // Between two keys a bone turns the shorter way.
    let angle = 0;
    const read = readTrack(keys, (key) => {
      const turn = number(key, "angle", 0) - angle;
      angle += turn - 360 * Math.round(turn / 360);
      return [rest[2] + angle];
    });
    return put(2, read);
  }
  if (kind === "scale") return put(3, readTrack(keys, (key) => [rest[3] * number(key, "x", 1), rest[4] * number(key, "y", 1)]));
  if (kind !== "translate" && kind !== "shear") return undefined;
  const first = kind === "shear" ? 5 : 0;
  return put(first, readTrack(keys, (key) => [rest[first]! + number(key, "x", 0), rest[first + 1]! + number(key, "y", 0)]));
}

/** Moves the named slots by their offsets; the others keep their order around them. */
function reorder({ slots, slotIndex }: Parts, offsets: { slot: string; offset: number }[] = []): number[] {
  const order: number[] = Array.from({ length: slots.length }, () => -1);
  const moved = new Set<number>();
  for (const { slot, offset } of offsets) {
    const index = slotIndex.get(slot)!;
    order[index + offset] = index;
    moved.add(index);
  }
  const others = slots.map((_, i) => i).filter((i) => !moved.has(i));
  return order.map((index) => (index < 0 ? others.shift()! : index));
}
