import { Mesh, MeshGeometry, type Shader, Sprite, type Texture } from "pixi.js";
import type { Rect, Size } from "../geometry";
import type { Material } from "../Material";
import type { Node } from "../Node";
import { pictures } from "./pictures";
import { Look } from "./shaders";
import { rectangle, type Shape } from "./shape";

/** Describes how a picture is drawn. Positions are measured from the upper left corner of the node's area, downwards. */
export interface Drawing {
  texture: Texture;
  area: Rect;
  node: Node;
  /** Vertices of the picture. By default a rectangle. */
  shape?: Shape;
  /** Size of the picture in parts that `shape` doesn't stretch. By default the area's. */
  size?: Size;
  material: Material | null;
  ready: () => void;
}

type Picture = Mesh<MeshGeometry, Shader>;

/** A picture on the canvas. Uses a plain sprite where possible, as PixiJS draws those together. */
export class View {
  private display: Sprite | Picture | undefined;
  private look: Look | undefined;
  /** Vertices of the current mesh, as a text to compare. */
  private vertices = "";

  get isAnimated(): boolean {
    return !!this.look?.isAnimated;
  }

  update({ texture, area, node, shape, size = area, material, ready }: Drawing): Sprite | Picture {
    const left = -node.width * node.anchorX;
    const top = -node.height * (1 - node.anchorY);
    if (this.look?.material !== material) {
      this.look?.destroy();
      this.look = material ? Look.of(material) : undefined;
    }
    if (!shape && !this.look) {
      const sprite = this.display instanceof Sprite ? this.display : this.replace(new Sprite());
      sprite.texture = texture;
      sprite.setSize(area.width, area.height);
      sprite.position.set(left + area.x, top + area.y);
      return sprite;
    }
    // A mesh that gets a shader later may still be drawn without it by PixiJS, so it is replaced.
    const { display } = this;
    const needsShader = !!this.look;
    const isReusable = display instanceof Mesh && !!display.shader === needsShader;
    const mesh = isReusable ? display : this.replace(new Mesh<MeshGeometry, Shader>({ geometry: new MeshGeometry({}) }));
    const { positions, uvs, indices } = shape ?? rectangle(area.x, area.y, area.width, area.height);
    const vertices = `${positions} ${uvs}`;
    if (vertices !== this.vertices) {
      this.vertices = vertices;
      // With another geometry, PixiJS would keep the old texture coordinates.
      Object.assign(mesh.geometry, {
        positions: new Float32Array(positions),
        uvs: new Float32Array(uvs),
        indices: new Uint32Array(indices),
      });
    }
    mesh.texture = texture;
    mesh.position.set(left, top);
    this.look?.update(texture, size, node, (frame) => pictures.texture(frame, ready));
    mesh.shader = this.look?.shader ?? null;
    return mesh;
  }

  destroy(): void {
    this.replace(undefined);
    this.look?.destroy();
  }

  private replace<T extends Sprite | Picture | undefined>(display: T): T {
    const previous = this.display;
    if (previous instanceof Mesh) previous.geometry.destroy(true);
    previous?.destroy();
    this.display = display;
    this.vertices = "";
    return display;
  }
}
