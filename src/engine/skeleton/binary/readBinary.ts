import type { BoneJson, ConstraintJson, IkJson, PathJson, SkeletonJson, SlotJson, TransformJson } from "../SkeletonJson";
import { readAs } from "../version";
import { readAnimation } from "./animations";
import { Bytes } from "./Bytes";
import { readIkKey, readTransformKey } from "./keys";
import type { Parts } from "./Parts";
import { readSkins } from "./skins";

/** Reads a skeleton's binary form into the record that its JSON form has. */
export const readBinary = (file: Uint8Array): SkeletonJson => readAs(versionOf(file), () => readRecord(new Bytes(file)));

function versionOf(file: Uint8Array): string {
  try {
    const bytes = new Bytes(file);
    bytes.text();
    const version = bytes.text();
    if (version && /^\d+\.\d/.test(version)) return version;
  } catch {
    // Later versions begin in another way.
  }
  return /\d+(\.\d+)+/.exec(String.fromCharCode(...file.subarray(0, 50)))?.[0] ?? "unknown";
}

function readRecord(bytes: Bytes): SkeletonJson {
  const { text, name, float } = bytes;
  text();
  const skeleton = { spine: name(), x: float(), y: float(), width: float(), height: float() };
  const isWhole = bytes.bool();
  if (isWhole) skipEach(float, text, text);
  const texts = [null, ...bytes.list(name)];
  const bones = readBones(bytes, isWhole);
  const boneNames = namesOf(bones);
  const slots = bytes.list(() => readSlot(bytes, boneNames, texts));
  const slotNames = namesOf(slots);
  const ik = bytes.list(() => readIk(bytes, boneNames));
  const transform = bytes.list(() => readTransform(bytes, boneNames));
  const path = bytes.list(() => readPath(bytes, boneNames, slotNames));
  const parts = { texts, isWhole, bones: boneNames, slots: slotNames, ik: namesOf(ik), transform: namesOf(transform), path: namesOf(path) };
  const skins = readSkins(bytes, parts);
  const events = bytes.list(() => {
    const event = { name: bytes.pick(texts) ?? "", int: bytes.zigzag(), float: float(), string: text() ?? "", hasAudio: text() !== null };
    if (event.hasAudio) skipEach(float, float);
    return event;
  });
  const animations = bytes.list(() => [name(), readAnimation(bytes, { ...parts, skins: namesOf(skins), events })] as const);
  if (bytes.left) throw new Error(`${bytes.left} bytes are left over`);
  return {
    skeleton, bones, slots, ik, transform, path, skins,
    events: Object.fromEntries(events.map((event) => [event.name, event])),
    animations: Object.fromEntries(animations),
  };
}

const namesOf = (parts: readonly { name: string }[]): string[] => parts.map(({ name }) => name);

/** Reads what isn't needed. */
const skipEach = (...reads: (() => unknown)[]): void => reads.forEach((read) => read());

function readBones(bytes: Bytes, isWhole: boolean): BoneJson[] {
  const { name, float } = bytes;
  const bones: BoneJson[] = [];
  bytes.list(() => {
    bones.push({
      name: name(),
      parent: bones.length ? bytes.pick(bones).name : undefined,
      rotation: float(), x: float(), y: float(), scaleX: float(), scaleY: float(), shearX: float(), shearY: float(), length: float(),
      transform: bytes.pick(["normal", "onlyTranslation", "noRotationOrReflection", "noScale", "noScaleOrReflection"]),
      skin: bytes.bool(),
    });
    if (isWhole) bytes.color();
  });
  return bones;
}

const readSlot = (bytes: Bytes, bones: readonly string[], texts: Parts["texts"]): SlotJson => ({
  name: bytes.name(),
  bone: bytes.pick(bones),
  color: bytes.color(),
  dark: bytes.dark(),
  attachment: bytes.pick(texts),
  blend: bytes.pick(["normal", "additive", "multiply", "screen"]),
});

const readConstraint = (bytes: Bytes, bones: readonly string[], targets = bones): ConstraintJson => ({
  name: bytes.name(),
  order: bytes.natural(),
  skin: bytes.bool(),
  bones: bytes.list(() => bytes.pick(bones)),
  target: bytes.pick(targets),
});

const readIk = (bytes: Bytes, bones: readonly string[]): IkJson => ({
  ...readConstraint(bytes, bones),
  ...readIkKey(bytes),
  uniform: bytes.bool(),
});

const readTransform = (bytes: Bytes, bones: readonly string[]): TransformJson => {
  const { bool, float } = bytes;
  return {
    ...readConstraint(bytes, bones),
    local: bool(), relative: bool(),
    rotation: float(), x: float(), y: float(), scaleX: float(), scaleY: float(), shearY: float(),
    ...readTransformKey(bytes),
  };
};

const readPath = (bytes: Bytes, bones: readonly string[], slots: readonly string[]): PathJson => {
  const { float } = bytes;
  return {
    ...readConstraint(bytes, bones, slots),
    positionMode: bytes.pick(["fixed", "percent"]),
    spacingMode: bytes.pick(["length", "fixed", "percent"]),
    rotateMode: bytes.pick(["tangent", "chain", "chainScale"]),
    rotation: float(), position: float(), spacing: float(), rotateMix: float(), translateMix: float(),
  };
};
