import type { Texture } from "../assets";
import { multiply } from "../geometry";
import { readAtlas, type Region } from "./atlas";
import { readTrack } from "./curve";
import type { Pose } from "./Pose";
import {
  type Animation, type Attachment, type Bone, type Color, matrixOf, type Place, type PoseWriter, type Rig, type Skin, type Slot,
} from "./Rig";
import type { AnimationJson, AttachmentJson, AttachmentsJson, BoneJson, BoneKey, EventJson, SkeletonJson, SkinJson, SlotJson, SlotOffset } from "./SkeletonJson";
import { checkVersion } from "./version";

const WHITE: Color = [1, 1, 1, 1];

/** Returns a placeholder without pictures; its bones place hits and the name plate. */
export const placeholderRig = (): Rig => ({
  ...readRig({ bones: [{ name: "root" }, { name: "hit", parent: "root", y: 110 }, { name: "top", parent: "root", y: 255 }] }, "", [], []),
  isPlaceholder: true,
});

/** Reads a skeleton of the published JSON form: bones, slots, skins of plain pictures, and animations without deforming. */
export function readRig(json: SkeletonJson, atlas: string, names: readonly string[], textures: readonly Texture[]): Rig {
  checkVersion(json.skeleton?.spine);
  const regions = readAtlas(atlas, names, textures);
  const boneIndex = indexByName(json.bones);
  const bones = (json.bones ?? []).map((bone) => readBone(bone, boneIndex));
  const slots = (json.slots ?? []).map((slot) => readSlot(slot, boneIndex));
  const parts = { bones, boneIndex, slots, slotIndex: indexByName(slots), events: json.events ?? {} };
  const skins: readonly SkinJson[] = Array.isArray(json.skins)
    ? json.skins
    : Object.entries(json.skins ?? {}).map(([name, attachments]) => ({ name, attachments }));
  const { x = 0, y = 0, width = 0, height = 0 } = json.skeleton ?? {};
  return {
    bones,
    slots,
    rest: {
      places: Float32Array.from(bones.flatMap(({ rest }) => rest)),
      colors: Float32Array.from(slots.flatMap(({ color }) => color)),
      order: slots.map((_, i) => i),
    },
    skins: new Map(skins.map(({ name, attachments = {} }) => [name, readSkin(attachments, regions)])),
    box: { x, y, width, height },
    animations: new Map(Object.entries(json.animations ?? {}).map(([name, data]) => [name, readAnimation(name, data, parts)])),
    isPlaceholder: false,
  };
}

type IndexByName = ReadonlyMap<string, number>;

const indexByName = (parts: readonly { name: string }[] = []): IndexByName => new Map(parts.map(({ name }, i) => [name, i]));

function readBone(json: BoneJson, boneIndex: IndexByName): Bone {
  const { name, parent, x = 0, y = 0, rotation = 0, scaleX = 1, scaleY = 1, shearX = 0, shearY = 0, transform = "normal" } = json;
  return {
    name,
    parent: parent === undefined ? -1 : boneIndex.get(parent)!,
    rest: [x, y, rotation, scaleX, scaleY, shearX, shearY],
    inherit: transform,
  };
}

function readSlot({ name, bone, attachment = null, color, blend = "normal" }: SlotJson, boneIndex: IndexByName): Slot {
  return {
    name,
    bone: boneIndex.get(bone)!,
    attachment,
    color: readColor(color),
    blend: blend === "additive" ? "add" : (blend as Slot["blend"]),
  };
}

const readColor = (text = "ffffffff"): Color =>
  [0, 2, 4, 6].map((at) => Number.parseInt(text.slice(at, at + 2) || "ff", 16) / 255) as Color;

function readSkin(skin: AttachmentsJson, regions: Map<string, Region>): Skin {
  const readAttachments = (slot: Record<string, AttachmentJson>): Map<string, Attachment> => {
    const attachments = new Map<string, Attachment>();
    for (const [name, data] of Object.entries(slot)) {
      const region = regions.get(data.path ?? data.name ?? name);
      if (region && (data.type ?? "region") === "region") attachments.set(name, readAttachment(data, region));
    }
    return attachments;
  };
  return new Map(Object.entries(skin).map(([name, slot]) => [name, readAttachments(slot)]));
}

function readAttachment(data: AttachmentJson, region: Region): Attachment {
  const { x = 0, y = 0, rotation = 0, scaleX = 1, scaleY = 1, width = region.width, height = region.height } = data;
  const place = matrixOf([x, y, rotation, (scaleX * width) / region.width, (scaleY * height) / region.height, 0, 0]);
  return { frame: region.frame, place: multiply(place, region.place), color: data.color ? readColor(data.color) : WHITE };
}

/** What animations refer to. */
interface Parts {
  bones: readonly Bone[];
  boneIndex: IndexByName;
  slots: readonly Slot[];
  slotIndex: IndexByName;
  events: Record<string, EventJson>;
}

function readAnimation(name: string, data: AnimationJson, parts: Parts): Animation {
  const timelines = [...boneTimelines(data, parts), ...slotTimelines(data, parts), ...orderTimelines(data, parts)];
  const events = (data.events ?? []).map((event) => {
    const { int = 0, float = 0, string = "" } = { ...parts.events[event.name], ...event };
    return { time: event.time ?? 0, data: { name: event.name }, intValue: int, floatValue: float, stringValue: string };
  });
  const endTimes = [...timelines.map(({ keys }) => keys), events].map((keys) => keys.at(-1)?.time ?? 0);
  return {
    name,
    duration: Math.max(data.duration ?? 0, ...endTimes),
    tracks: timelines.flatMap(({ write }) => write ?? []),
    cachedPoses: [],
    events,
  };
}

interface Timeline {
  keys: readonly { time?: number }[];
  /** Missing for what isn't supported, which still counts for the animation's duration. */
  write?: PoseWriter;
}

function* boneTimelines(data: AnimationJson, { bones, boneIndex }: Parts): Generator<Timeline> {
  for (const [bone, timelines] of Object.entries(data.bones ?? {})) {
    const index = boneIndex.get(bone);
    if (index === undefined) continue;
    for (const [kind, keys] of Object.entries(timelines)) yield { keys, write: boneWriter(index, bones[index]!.rest, kind, keys) };
  }
}

function boneWriter(index: number, rest: Place, kind: string, keys: BoneKey[]): PoseWriter | undefined {
  const [x, y, restAngle, scaleX, scaleY, shearX, shearY] = rest;
  /** Writes the numbers of the bone's `Place` from the given one on. */
  const writeFrom = (first: number, read: (key: BoneKey) => number[]): PoseWriter => {
    const track = readTrack(keys, read);
    return ({ places }, time) => track(time, places, index * 7 + first);
  };
  let angle = 0;
  switch (kind) {
    case "translate":
      return writeFrom(0, (key) => [x + (key.x ?? 0), y + (key.y ?? 0)]);
    case "rotate":
      return writeFrom(2, (key) => {
        // Between two keys a bone turns the shorter way.
        const turn = (key.angle ?? 0) - angle;
        angle += turn - 360 * Math.round(turn / 360);
        return [restAngle + angle];
      });
    case "scale":
      return writeFrom(3, (key) => [scaleX * (key.x ?? 1), scaleY * (key.y ?? 1)]);
    case "shear":
      return writeFrom(5, (key) => [shearX + (key.x ?? 0), shearY + (key.y ?? 0)]);
    default:
      return undefined;
  }
}

function* slotTimelines(data: AnimationJson, { slotIndex }: Parts): Generator<Timeline> {
  for (const [slot, { attachment, color }] of Object.entries(data.slots ?? {})) {
    const index = slotIndex.get(slot);
    if (index === undefined) continue;
    if (attachment) {
      yield { keys: attachment, write: writeLastKey(attachment, (pose, { name = null }) => (pose.attachments[index] = name)) };
    }
    if (color) {
      const track = readTrack(color, (key) => readColor(key.color));
      yield { keys: color, write: (pose, time) => track(time, pose.colors, index * 4) };
    }
  }
}

function* orderTimelines({ drawOrder }: AnimationJson, parts: Parts): Generator<Timeline> {
  if (!drawOrder) return;
  const keys = drawOrder.map(({ time, offsets }) => ({ time, order: reorder(parts, offsets) }));
  yield { keys, write: writeLastKey(keys, (pose, { order }) => (pose.order = order)) };
}

/** Writes the last key at or before a time, for what changes all at once. */
const writeLastKey =
  <K extends { time?: number }>(keys: readonly K[], write: (pose: Pose, key: K) => void): PoseWriter =>
  (pose, time) => {
    const lastKey = keys.findLast((key) => (key.time ?? 0) <= time);
    if (lastKey) write(pose, lastKey);
  };

/** Moves the named slots by their offsets; the others keep their order around them. */
function reorder({ slots, slotIndex }: Parts, offsets: readonly SlotOffset[] = []): number[] {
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
