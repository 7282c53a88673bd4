import type { AttachmentJson, AttachmentsJson, SkinJson } from "../SkeletonJson";
import type { Bytes } from "./Bytes";
import type { Parts } from "./Parts";

export function readSkins(bytes: Bytes, parts: Parts): SkinJson[] {
  const defaultAttachments = readAttachments(bytes, parts);
  const listOf = (names: readonly string[]): string[] => bytes.list(() => bytes.pick(names));
  const skins = bytes.list(() => ({
    name: bytes.pick(parts.texts) ?? "",
    bones: listOf(parts.bones),
    ik: listOf(parts.ik),
    transform: listOf(parts.transform),
    path: listOf(parts.path),
    attachments: readAttachments(bytes, parts),
  }));
  return Object.keys(defaultAttachments).length ? [{ name: "default", attachments: defaultAttachments }, ...skins] : skins;
}

function readAttachments(bytes: Bytes, parts: Parts): AttachmentsJson {
  const { texts, slots } = parts;
  const readEntry = (): [string, AttachmentJson] => {
    const key = bytes.pick(texts) ?? "";
    const name = bytes.pick(texts) ?? key;
    return [key, { name, ...bytes.pick(attachmentReaders, bytes.byte())(bytes, parts) }];
  };
  return Object.fromEntries(bytes.list(() => [bytes.pick(slots), Object.fromEntries(bytes.list(readEntry))]));
}

type Read = (bytes: Bytes, parts: Parts) => AttachmentJson;

const readRegion: Read = ({ pick, color, float }, { texts }) => ({
  path: pick(texts) ?? undefined,
  rotation: float(), x: float(), y: float(), scaleX: float(), scaleY: float(), width: float(), height: float(),
  color: color(),
});

const readMesh: Read = (bytes, { texts, isWhole }) => {
  const { float, short, natural } = bytes;
  const path = bytes.pick(texts) ?? undefined;
  const color = bytes.color();
  const count = natural();
  const uvs = bytes.list(float, 2 * count);
  const triangles = bytes.list(short);
  const mesh = { type: "mesh", path, color, uvs, triangles, vertices: readVertices(bytes, count) };
  natural();
  if (isWhole) {
    bytes.list(short);
    float();
    float();
  }
  return mesh;
};

const readLinkedMesh: Read = (bytes, { texts, isWhole }) => {
  const { pick, float } = bytes;
  const mesh = {
    type: "linkedmesh",
    path: pick(texts) ?? undefined,
    color: bytes.color(),
    skin: pick(texts) ?? undefined,
    parent: pick(texts) ?? undefined,
    deform: bytes.bool(),
  };
  if (isWhole) {
    float();
    float();
  }
  return mesh;
};

/** Reads a shape without a picture. */
const readShape = (type: string, bytes: Bytes, { isWhole }: Parts): AttachmentJson => {
  const vertexCount = bytes.natural();
  const vertices = readVertices(bytes, vertexCount);
  if (type === "path") bytes.list(bytes.float, Math.floor(vertexCount / 3));
  if (isWhole) bytes.color();
  return { type, vertexCount, vertices };
};

const readPath: Read = (bytes, parts) => {
  const closed = bytes.bool();
  bytes.bool();
  return { closed, ...readShape("path", bytes, parts) };
};

const readPoint: Read = ({ float, color }, { isWhole }) => {
  const point = { type: "point", rotation: float(), x: float(), y: float() };
  if (isWhole) color();
  return point;
};

/** By the number of their type. */
const attachmentReaders: readonly Read[] = [
  readRegion,
  (bytes, parts) => readShape("boundingbox", bytes, parts),
  readMesh,
  readLinkedMesh,
  readPath,
  readPoint,
  (bytes, parts) => ({ end: bytes.pick(parts.slots), ...readShape("clipping", bytes, parts) }),
];

/** Returns x and y of each vertex, or its number of bones, then the bone, x, y and weight of each. */
function readVertices(bytes: Bytes, count: number): number[] {
  const { float, natural } = bytes;
  if (!bytes.bool()) return bytes.list(float, 2 * count);
  const vertices = bytes.list(() => {
    const weights = bytes.list(() => [natural(), float(), float(), float()]);
    const sum = weights.reduce((total, [, , , weight]) => total + weight!, 0);
    if (Math.abs(sum - 1) > 0.01) throw new Error(`the weights of a vertex add up to ${sum}`);
    return [weights.length, ...weights.flat()];
  }, count);
  return vertices.flat();
}
