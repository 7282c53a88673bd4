import type { AnimationJson, BoneKey, DeformKey, KeyJson, OrderKey, PathKey, SlotKey } from "../SkeletonJson";
import type { Bytes } from "./Bytes";
import { readIkKey, readKeys, readTransformKey } from "./keys";
import type { AllParts } from "./Parts";

export function readAnimation(bytes: Bytes, parts: AllParts): AnimationJson {
  const { texts } = parts;
  const { float } = bytes;
  /** Reads what the file has for some of the named parts. */
  const readFor = <T>(names: readonly string[], read: () => T): Record<string, T> =>
    Object.fromEntries(bytes.list(() => [bytes.pick(names), read()]));
  /** Reads a part's timelines, each after its kind. */
  const readTimelines = <K extends KeyJson>(kinds: Record<string, () => K>): Record<string, K[]> =>
    Object.fromEntries(
      bytes.list(() => {
        const [kind, read] = bytes.pick(Object.entries(kinds), bytes.byte());
        return [kind, readKeys(bytes, read, kind !== "attachment")];
      }),
    );
  const point = (): BoneKey => ({ x: float(), y: float() });
  return {
    slots: readFor(parts.slots, () =>
      readTimelines<SlotKey>({
        attachment: () => ({ name: bytes.pick(texts) }),
        color: () => ({ color: bytes.color() }),
        twoColor: () => ({ light: bytes.color(), dark: bytes.dark() }),
      }),
    ),
    bones: readFor(parts.bones, () =>
      readTimelines<BoneKey>({ rotate: () => ({ angle: float() }), translate: point, scale: point, shear: point }),
    ),
    ik: readFor(parts.ik, () => readKeys(bytes, () => readIkKey(bytes))),
    transform: readFor(parts.transform, () => readKeys(bytes, () => readTransformKey(bytes))),
    path: readFor(parts.path, () =>
      readTimelines<PathKey>({
        position: () => ({ position: float() }),
        spacing: () => ({ spacing: float() }),
        mix: () => ({ rotateMix: float(), translateMix: float() }),
      }),
    ),
    deform: readFor(parts.skins, () =>
      readFor(parts.slots, () => Object.fromEntries(bytes.list(() => [bytes.pick(texts) ?? "", readKeys(bytes, () => readDeform(bytes))]))),
    ),
    drawOrder: readKeys(bytes, () => readOrder(bytes, parts), false),
    events: readKeys(bytes, () => readEvent(bytes, parts), false),
  };
}

function readDeform(bytes: Bytes): DeformKey {
  const count = bytes.natural();
  return count ? { offset: bytes.natural(), vertices: bytes.list(bytes.float, count) } : {};
}

const readOrder = (bytes: Bytes, { slots }: AllParts): OrderKey =>
  ({ offsets: bytes.list(() => ({ slot: bytes.pick(slots), offset: bytes.signed() })) });

function readEvent(bytes: Bytes, { events }: AllParts): NonNullable<AnimationJson["events"]>[number] {
  const { name, string, hasAudio } = bytes.pick(events);
  const event = { name, int: bytes.zigzag(), float: bytes.float(), string: bytes.bool() ? (bytes.text() ?? "") : string };
  if (hasAudio) {
    bytes.float();
    bytes.float();
  }
  return event;
}
