import { readColor, readDark } from "./colors";
import { readTrack, Timing } from "./curve";
import { indexOf, type IndexByName } from "./names";
import type { Pose } from "./Pose";
import { bendOf, ikValues, type NamedConstraint, pathMixes, transformValues } from "./readConstraints";
import type { Animation, Bone, Place, PoseWriter, Slot, Vertices } from "./Rig";
import type { AnimationJson, BoneKey, DeformKey, EventJson, KeyJson, PathKey, SlotOffset } from "./SkeletonJson";
import type { VertexReader } from "./VertexReader";

/** What animations refer to. */
export interface Parts {
  bones: readonly Bone[];
  boneIndex: IndexByName;
  slots: readonly Slot[];
  slotIndex: IndexByName;
  constraints: readonly NamedConstraint[];
  vertexReader: VertexReader;
  events: Record<string, EventJson>;
}

export function readAnimation(name: string, data: AnimationJson, parts: Parts): Animation {
  const readers = [boneTimelines, slotTimelines, constraintTimelines, deformTimelines, orderTimelines];
  const timelines = readers.flatMap((read) => [...read(data, parts)]);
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
  /** Missing for what isn't known, which still counts for the animation's duration. */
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

function* slotTimelines(data: AnimationJson, { slots, slotIndex }: Parts): Generator<Timeline> {
  for (const [slot, { attachment, color, twoColor }] of Object.entries(data.slots ?? {})) {
    const index = slotIndex.get(slot);
    if (index === undefined) continue;
    if (attachment) {
      yield { keys: attachment, write: writeLastKey(attachment, (pose, { name = null }) => (pose.attachments[index] = name)) };
    }
    if (color) yield valueTimeline(color, index * 4, (key) => readColor(key.color));
    if (twoColor) yield valueTimeline(twoColor, index * 4, (key) => readColor(key.light));
    const { darkAt } = slots[index]!;
    if (twoColor && darkAt !== undefined) yield valueTimeline(twoColor, darkAt, ({ dark = "000000" }) => readDark(dark));
  }
}

function* constraintTimelines(data: AnimationJson, { constraints }: Parts): Generator<Timeline> {
  for (const { kind, name, at, index } of constraints) {
    if (kind === "ik" && data.ik?.[name]) {
      const keys = data.ik[name];
      yield valueTimeline(keys, at, ikValues);
      const bends = keys.map((key) => ({ time: key.time, own: bendOf(key) }));
      yield { keys, write: writeLastKey(bends, (pose, { own }) => (pose.bends = pose.bends.map((bend, i) => (i === index ? own : bend)))) };
    }
    if (kind === "transform" && data.transform?.[name]) yield valueTimeline(data.transform[name], at, transformValues);
    if (kind !== "path") continue;
    const { position, spacing, mix } = { ...data.paths?.[name], ...data.path?.[name] } as Record<string, PathKey[] | undefined>;
    if (position) yield valueTimeline(position, at, (key) => [key.position ?? 0]);
    if (spacing) yield valueTimeline(spacing, at + 1, (key) => [key.spacing ?? 0]);
    if (mix) yield valueTimeline(mix, at + 2, pathMixes);
  }
}

function* deformTimelines(data: AnimationJson, { vertexReader }: Parts): Generator<Timeline> {
  for (const [skin, slots] of Object.entries(data.deform ?? {})) {
    for (const [slot, attachments] of Object.entries(slots)) {
      for (const [name, keys] of Object.entries(attachments)) {
        const attachment = vertexReader.find(skin, slot, name);
        yield { keys, write: attachment && deformWriter(vertexReader.verticesOf(attachment, slot), keys) };
      }
    }
  }
}

function deformWriter(vertices: Vertices, keys: readonly DeformKey[]): PoseWriter {
  const timing = new Timing(keys);
  const changes = keys.map(({ offset = 0, vertices: numbers = [] }) => {
    if (offset + numbers.length > vertices.places.length) throw new Error("an animation deforms more than there is");
    return { from: offset, numbers: Float32Array.from(numbers) };
  });
  return (pose, time) => {
    timing.find(time);
    const { key, share } = timing;
    if (key < 0) return;
    const deforms = [{ ...changes[key]!, share: 1 - share }];
    if (share) deforms.push({ ...changes[key + 1]!, share });
    pose.deform(vertices, deforms.filter(({ numbers }) => numbers.length));
  };
}

function* orderTimelines({ drawOrder, draworder = drawOrder }: AnimationJson, parts: Parts): Generator<Timeline> {
  if (!draworder) return;
  const keys = draworder.map(({ time, offsets }) => ({ time, order: reorder(parts, offsets) }));
  yield { keys, write: writeLastKey(keys, (pose, { order }) => (pose.order = order)) };
}

/** Writes numbers into a pose's values, from index `at` on. */
function valueTimeline<K extends KeyJson>(keys: readonly K[], at: number, read: (key: K) => number[]): Timeline {
  const track = readTrack(keys, read);
  return { keys, write: ({ values }, time) => track(time, values, at) };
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
    const index = indexOf(slotIndex, slot);
    if (order[index + offset] !== -1 || movedSlots.has(index)) throw new Error(`${slot} can't be drawn ${offset} slots later`);
    order[index + offset] = index;
    movedSlots.add(index);
  }
  const remainingSlots = slots.map((_, i) => i).filter((i) => !movedSlots.has(i));
  return order.map((index) => (index < 0 ? remainingSlots.shift()! : index));
}
