import { Mesh, MeshGeometry, type Shader, Texture } from "pixi.js";
import type { SpriteFrame } from "../assets";
import type { Material } from "../Material";
import type { Node } from "../Node";
import type { Look as Part, Shape } from "../skeleton/Rig";
import { pictures } from "./pictures";
import { Look } from "./shaders";
import { rectangle } from "./shape";
import type { TwoColored } from "./twoColors";

/** A model's part that isn't a plain picture: it's stretched or cut, has two colours or a material. */
export class Patch extends Mesh<MeshGeometry, Shader> implements TwoColored {
  /** What black turns into, if it has a second colour. */
  dark: number | undefined;
  private readonly look: Look | undefined;
  private shownFrame: SpriteFrame | undefined;
  private shownColor = 0xffffff;
  /** The frame whose rectangle is its current shape. */
  private rectangleOf: SpriteFrame | undefined;

  constructor(private readonly paint: Material | null) {
    const look = paint ? Look.of(paint) : undefined;
    super({ geometry: new MeshGeometry({}), shader: look?.shader ?? null });
    this.look = look;
    this.geometry.batchMode = "batch";
  }

  get isAnimated(): boolean {
    return !!this.look?.isAnimated;
  }

  override updateLocalTransform(): void {}

  /** Whether it can show a part. PixiJS doesn't notice other triangles, if there are as many, nor another shader. */
  fits({ dark }: Part, shape: Shape | undefined, material: Material | null): boolean {
    if (material !== this.paint || !dark !== (this.dark === undefined)) return false;
    const { indices } = this.geometry;
    if (!shape || shape.indices === indices || shape.indices.length !== indices.length) return true;
    return shape.indices.every((index, i) => index === indices[i]);
  }

  show({ frame }: Part, shape: Shape | undefined, color: number, dark: number | undefined, node: Node, ready: () => void): void {
    this.reshape(frame, shape);
    this.dark = dark;
    if (color !== this.shownColor) this.tint = this.shownColor = color;
    if (this.look || frame !== this.shownFrame || this.texture === Texture.EMPTY) this.texture = pictures.texture(frame, ready);
    this.shownFrame = frame;
    this.look?.update(this.texture, frame, node, (other) => pictures.texture(other, ready), dark);
  }

  private reshape(frame: SpriteFrame, shape: Shape | undefined): void {
    const { geometry } = this;
    if (shape) {
      geometry.positions = shape.positions;
      if (geometry.uvs !== shape.uvs) geometry.uvs = shape.uvs;
      if (geometry.indices !== shape.indices) geometry.indices = shape.indices;
    } else if (frame !== this.rectangleOf) {
      const { positions, uvs, indices } = rectangle(0, 0, frame.width, frame.height);
      Object.assign(geometry, { positions: new Float32Array(positions), uvs: new Float32Array(uvs), indices: new Uint32Array(indices) });
    }
    this.rectangleOf = shape ? undefined : frame;
  }

  override destroy(): void {
    const { geometry } = this;
    super.destroy();
    geometry.destroy(true);
    this.look?.destroy();
  }
}
