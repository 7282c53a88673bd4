import type { Bone, Vertices } from "./Rig";
import type { AttachmentJson, SkinJson } from "./SkeletonJson";
import { readVertices } from "./vertices";

/** The points of meshes, paths and areas. Linked meshes share those of others. */
export class Shapes {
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
