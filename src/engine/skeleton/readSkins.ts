import { multiply } from "../geometry";
import { type Region, uvsIn } from "./atlas";
import { readColor } from "./colors";
import { indexOf, type IndexByName } from "./names";
import { matrixOf } from "./places";
import type { NamedConstraint } from "./readConstraints";
import type { Attachment, Bone, Color, Mesh, Picture, Skin } from "./Rig";
import type { AttachmentJson, BoneJson, SkinJson } from "./SkeletonJson";
import type { VertexReader } from "./VertexReader";

interface Parts {
  boneJsons: readonly BoneJson[];
  bones: readonly Bone[];
  slotIndex: IndexByName;
  constraints: readonly NamedConstraint[];
  vertexReader: VertexReader;
  regions: ReadonlyMap<string, Region>;
}

const WHITE: Color = [1, 1, 1, 1];

export function readSkins(skins: readonly SkinJson[], parts: Parts): Map<string, Skin> {
  const defaultSkin = skins.find(({ name }) => name === "default") ?? { name: "default" };
  return new Map(
    [...new Set([defaultSkin, ...skins])].map((skin) => {
      const absentBones = absentIn([defaultSkin, skin], parts);
      const isThere = ({ kind, name, ofSkin, bones }: NamedConstraint): boolean =>
        (!ofSkin || [defaultSkin, skin].some((worn) => worn[kind]?.includes(name))) && !bones.some((bone) => absentBones.has(bone));
      const constraints = parts.constraints.filter(isThere).map(({ apply }) => apply);
      return [skin.name, { attachments: readAttachments(skin, parts), absentBones, constraints }];
    }),
  );
}

/** Returns the bones that only other skins have, with those below them. */
function absentIn(worn: readonly SkinJson[], { boneJsons, bones }: Parts): ReadonlySet<number> {
  const absent = new Set<number>();
  boneJsons.forEach(({ name, skin }, i) => {
    if (absent.has(bones[i]!.parent) || (skin && !worn.some((one) => one.bones?.includes(name)))) absent.add(i);
  });
  return absent;
}

function readAttachments({ attachments = {} }: SkinJson, parts: Parts): Skin["attachments"] {
  return new Map(
    Object.entries(attachments).map(([slot, entries]) => [
      slot,
      new Map(
        Object.entries(entries).flatMap(([key, data]) => {
          const attachment = readAttachment(data, data.path ?? data.name ?? key, slot, parts);
          return attachment ? [[key, attachment]] : [];
        }),
      ),
    ]),
  );
}

function readAttachment(data: AttachmentJson, path: string, slot: string, parts: Parts): Attachment | undefined {
  const { regions, vertexReader, slotIndex } = parts;
  const region = regions.get(path);
  const { type = "region", closed = false, end } = data;
  switch (type) {
    case "region":
      return region && { picture: readPicture(data, region) };
    case "mesh":
    case "linkedmesh":
      return region && { picture: { ...readPicture({ color: data.color }, region), mesh: readMesh(data, slot, region, vertexReader) } };
    case "path":
      return { path: { vertices: vertexReader.verticesOf(data, slot), isClosed: closed } };
    case "clipping":
      return { clip: { vertices: vertexReader.verticesOf(data, slot), end: end === undefined ? -1 : indexOf(slotIndex, end) } };
    default:
      return {};
  }
}

function readPicture(data: AttachmentJson, region: Region): Picture {
  const { x = 0, y = 0, rotation = 0, scaleX = 1, scaleY = 1, width = region.width, height = region.height } = data;
  const place = matrixOf([x, y, rotation, (scaleX * width) / region.width, (scaleY * height) / region.height, 0, 0]);
  return { frame: region.frame, place: multiply(place, region.place), color: data.color ? readColor(data.color) : WHITE };
}

function readMesh(data: AttachmentJson, slot: string, region: Region, vertexReader: VertexReader): Mesh {
  const { uvs = [], triangles = [] } = vertexReader.sourceOf(data, slot);
  const vertices = vertexReader.verticesOf(data, slot);
  if (vertices.count * 2 !== uvs.length || triangles.length % 3 || triangles.some((index) => !(index < vertices.count))) {
    throw new Error(`the mesh of ${slot} has triangles without corners`);
  }
  return { vertices, uvs: uvsIn(region, uvs), indices: Uint32Array.from(triangles) };
}
