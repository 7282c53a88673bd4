import type { Bone, Vertices } from "./Rig";
import type { AttachmentJson, SkinJson } from "./SkeletonJson";

/** Reads the points of meshes, paths and areas. Linked meshes share those of others. */
export class VertexReader {
  private readonly known = new Map<AttachmentJson, Vertices>();

  constructor(
    private readonly skins: readonly SkinJson[],
    private readonly bones: readonly Bone[],
  ) {}

  find(skin: string, slot: string, key: string): AttachmentJson | undefined {
    return this.skins.find(({ name }) => name === skin)?.attachments?.[slot]?.[key];
  }

  /** Returns the mesh whose triangles an attachment has. */
  sourceOf(data: AttachmentJson, slot: string): AttachmentJson {
    const seen = new Set<AttachmentJson>();
    while (data.type === "linkedmesh") {
      const { skin = "default", parent = "" } = data;
      const source = this.find(skin, slot, parent);
      if (!source || seen.has(source)) throw new Error(`there is no mesh ${parent}`);
      seen.add(source);
      data = source;
    }
    return data;
  }

  verticesOf(data: AttachmentJson, slot: string): Vertices {
    let vertices = this.known.get(data);
    if (!vertices) {
      if (data.type === "linkedmesh") {
        this.sourceOf(data, slot);
        const source = this.verticesOf(this.find(data.skin ?? "default", slot, data.parent ?? "")!, slot);
        // Animations deform points by their identity.
        vertices = data.deform === false ? { ...source } : source;
      } else vertices = readVertices(data.vertices, data.vertexCount ?? (data.uvs ?? []).length / 2, this.bones);
      this.known.set(data, vertices);
    }
    return vertices;
  }
}

/** Reads x and y of each point, or its number of bones, then the bone, x, y and weight of each. */
function readVertices(numbers: readonly number[] = [], count: number, bones: readonly Bone[]): Vertices {
  if (numbers.length <= count * 2) {
    if (numbers.length < count * 2) throw new Error(`${count} points have ${numbers.length} numbers`);
    return { count, places: Float32Array.from(numbers) };
  }
  const places: number[] = [];
  const weights: number[] = [];
  let at = 0;
  for (let i = 0; i < count; i++) {
    const boneCount = numbers[at++]!;
    weights.push(boneCount);
    for (const end = at + boneCount * 4; at < end; at += 4) {
      const [bone, x, y, weight] = numbers.slice(at, at + 4) as [number, number, number, number];
      if (!bones[bone]) throw new Error(`a point follows bone ${bone} of ${bones.length}`);
      places.push(x, y);
      weights.push(bone, weight);
    }
  }
  if (at !== numbers.length) throw new Error(`${count} points have ${numbers.length} numbers`);
  return { count, places: Float32Array.from(places), weights: Float32Array.from(weights) };
}
