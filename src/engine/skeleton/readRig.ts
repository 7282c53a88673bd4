import type { Texture } from "../assets";
import { readAtlas, type Region } from "./atlas";
import { readColor, readDark } from "./colors";
import { indexByName, indexOf, type IndexByName } from "./names";
import type { Bend } from "./Pose";
import { readAnimation } from "./readAnimation";
import { readConstraints } from "./readConstraints";
import { readSkins } from "./readSkins";
import type { Bone, Rig, Slot } from "./Rig";
import type { BoneJson, SkeletonJson, SkinJson, SlotJson } from "./SkeletonJson";
import { VertexReader } from "./VertexReader";
import { readAs } from "./version";

/** Returns a placeholder without pictures; its bones place hits and the name plate. */
export const placeholderRig = (): Rig => ({
  ...readRig({ bones: [{ name: "root" }, { name: "hit", parent: "root", y: 110 }, { name: "top", parent: "root", y: 255 }] }, "", [], []),
  isPlaceholder: true,
});

/** Reads a skeleton of the published form, with the text of its atlas and the pages named there. */
export const readRig = (json: SkeletonJson, atlas: string, names: readonly string[], textures: readonly Texture[]): Rig =>
  readAs(json.skeleton?.spine, () => readParts(json, readAtlas(atlas, names, textures)));

function readParts(json: SkeletonJson, regions: ReadonlyMap<string, Region>): Rig {
  const boneJsons = json.bones ?? [];
  const boneIndex = indexByName(boneJsons);
  const bones = boneJsons.map((bone, i) => readBone(bone, i, boneIndex));
  const slots = (json.slots ?? []).map((slot) => readSlot(slot, boneIndex));
  const slotIndex = indexByName(slots);
  const values = slots.flatMap(({ color }) => color);
  json.slots?.forEach(({ dark }, i) => {
    if (!dark) return;
    slots[i]!.darkAt = values.length;
    values.push(...readDark(dark));
  });
  const bends: Bend[] = [];
  const constraints = readConstraints(json, { boneIndex, slotIndex, slots, values, bends });
  const skins: readonly SkinJson[] = Array.isArray(json.skins)
    ? json.skins
    : Object.entries(json.skins ?? {}).map(([name, attachments]) => ({ name, attachments }));
  const vertexReader = new VertexReader(skins, bones);
  const parts = { boneJsons, bones, boneIndex, slots, slotIndex, constraints, vertexReader, regions, events: json.events ?? {} };
  const allSkins = readSkins(skins, parts);
  const { x = 0, y = 0, width = 0, height = 0 } = json.skeleton ?? {};
  return {
    bones,
    slots,
    rest: {
      places: Float32Array.from(bones.flatMap(({ rest }) => rest)),
      values: Float32Array.from(values),
      bends,
      order: slots.map((_, i) => i),
    },
    skins: allSkins,
    meshBytes: countMeshBytes(slots, allSkins),
    box: { x, y, width, height },
    animations: new Map(Object.entries(json.animations ?? {}).map(([name, data]) => [name, readAnimation(name, data, parts)])),
    isPlaceholder: false,
  };
}

function readBone(json: BoneJson, index: number, boneIndex: IndexByName): Bone {
  const { name, parent, x = 0, y = 0, rotation = 0, scaleX = 1, scaleY = 1, shearX = 0, shearY = 0 } = json;
  const { length = 0, transform = "normal" } = json;
  const parentIndex = parent === undefined ? -1 : indexOf(boneIndex, parent);
  if (parentIndex >= index) throw new Error(`the bone ${name} comes before ${parent}`);
  return { name, parent: parentIndex, rest: [x, y, rotation, scaleX, scaleY, shearX, shearY], inherit: transform, length };
}

/** Adds up each slot's largest mesh: 8 bytes a point, and as many for the rest as a hundred points have. */
function countMeshBytes(slots: readonly Slot[], skins: Rig["skins"]): number {
  const sizes = slots.map(({ name }) => {
    const attachments = [...skins.values()].flatMap((skin) => [...(skin.attachments.get(name)?.values() ?? [])]);
    return Math.max(0, ...attachments.map(({ picture }) => (picture?.mesh ? (picture.mesh.vertices.count + 100) * 8 : 0)));
  });
  return sizes.reduce((sum, size) => sum + size, 0);
}

function readSlot({ name, bone, attachment = null, color, blend = "normal" }: SlotJson, boneIndex: IndexByName): Slot {
  return {
    name,
    bone: indexOf(boneIndex, bone),
    attachment,
    color: readColor(color),
    blend: blend === "additive" ? "add" : (blend as Slot["blend"]),
  };
}
