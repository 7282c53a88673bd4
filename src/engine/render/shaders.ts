import { GlProgram, Shader, Texture, type TextureSource, UniformGroup } from "pixi.js";
import type { SpriteFrame } from "../assets";
import type { Size } from "../geometry";
import type { Material } from "../Material";
import { type Effect, effects } from "../effects";

const VERTEX = `#version 300 es
in vec2 aPosition;
in vec2 aUV;
out vec2 vUV;
out vec2 at;
out vec4 vColor;
uniform mat3 uProjectionMatrix;
uniform mat3 uWorldTransformMatrix;
uniform mat3 uTransformMatrix;
uniform vec4 uWorldColorAlpha;
uniform vec4 uColor;
uniform vec4 uFrame;
uniform vec2 uSize;
void main() {
  gl_Position = vec4((uProjectionMatrix * uWorldTransformMatrix * uTransformMatrix * vec3(aPosition, 1.0)).xy, 0.0, 1.0);
  vUV = uFrame.xy + aUV * uFrame.zw;
  at = aPosition / uSize;
  vColor = uColor * uWorldColorAlpha;
}`;

const uniform = ([name, type]: [string, string]): string =>
  `uniform ${type} ${name};${type === "sampler2D" ? ` uniform vec4 ${name}Frame;` : ""}`;

const fragment = ({ params, code }: Effect): string => `#version 300 es
precision highp float;
in vec2 vUV;
in vec2 at;
in vec4 vColor;
out vec4 finalColor;
uniform sampler2D uTexture;
uniform vec4 uFrame;
uniform vec3 uDark;
uniform vec2 pixel;
uniform float uTime;
${Object.entries(params).map(uniform).join("\n")}
vec4 picture(vec2 uv) {
  vec2 inside = step(uFrame.xy, uv) * step(uv, uFrame.xy + uFrame.zw);
  return texture(uTexture, uv) * inside.x * inside.y;
}
void main() {
  vec4 c = texture(uTexture, vUV);
  c = vec4(c.rgb * vColor.rgb + uDark * (c.a - c.rgb) * vColor.a, c.a * vColor.a);
  ${code}
  finalColor = c;
}`;

const TYPES = { float: "f32", vec2: "vec2<f32>", vec3: "vec3<f32>", vec4: "vec4<f32>" } as const;
const LENGTH = { float: 0, vec2: 2, vec3: 3, vec4: 4 };

/** Time for effects that move by themselves. */
export const clock = new UniformGroup({ uTime: { type: "f32", value: 0 } });

/** The shader of a material for one picture, which may also have a second colour for what is dark in it. */
export class Look {
  readonly shader: Shader;
  private readonly effect: Effect;
  private readonly pictureUniforms: UniformGroup;
  private readonly parameterUniforms: UniformGroup;

  private constructor(
    effect: Effect,
    readonly material: Material,
  ) {
    this.effect = effect;
    const emptyUniform = (type: keyof typeof TYPES) => ({ type: TYPES[type], value: LENGTH[type] ? new Float32Array(LENGTH[type]) : 0 });
    const parameters: Record<string, ReturnType<typeof emptyUniform>> = {};
    // A resource can only be bound if it exists from the start.
    const textures: Record<string, TextureSource> = { uTexture: Texture.EMPTY.source };
    for (const [name, type] of Object.entries(effect.params)) {
      if (type === "sampler2D") {
        textures[name] = Texture.EMPTY.source;
        parameters[`${name}Frame`] = emptyUniform("vec4");
      } else parameters[name] = emptyUniform(type);
    }
    this.pictureUniforms = new UniformGroup({
      uFrame: emptyUniform("vec4"),
      uSize: emptyUniform("vec2"),
      uDark: emptyUniform("vec3"),
      pixel: emptyUniform("vec2"),
    });
    this.parameterUniforms = new UniformGroup(parameters);
    this.shader = new Shader({
      glProgram: GlProgram.from({ vertex: VERTEX, fragment: fragment(effect), name: material.effect }),
      resources: { clock, pictureUniforms: this.pictureUniforms, parameterUniforms: this.parameterUniforms, ...textures },
    });
  }

  /** Returns undefined for a material without an effect. */
  static of(material: Material): Look | undefined {
    const effect = effects[material.effect]!;
    return effect.code ? new Look(effect, material) : undefined;
  }

  get isAnimated(): boolean {
    const speed = this.effect.speedParam && this.material.values[this.effect.speedParam];
    return Array.isArray(speed) && speed.some(Boolean);
  }

  /** Sets the picture, the size at which it is drawn, the node's size and the parameters. */
  update(texture: Texture, size: Size, node: Size, load: (frame: SpriteFrame) => Texture, dark = 0): void {
    const { resources } = this.shader;
    const frame = frameOf(texture);
    resources.uTexture = texture.source;
    Object.assign(this.pictureUniforms.uniforms, {
      uFrame: frame,
      uSize: new Float32Array([node.width, node.height]),
      uDark: new Float32Array([16, 8, 0].map((shift) => ((dark >> shift) & 255) / 255)),
      pixel: new Float32Array([frame[2]! / size.width, frame[3]! / size.height]),
    });
    for (const [name, type] of Object.entries(this.effect.params)) {
      const value = this.material.values[name];
      if (type === "sampler2D") {
        const picture = value ? load(value as SpriteFrame) : texture;
        resources[name] = picture.source;
        this.parameterUniforms.uniforms[`${name}Frame`] = frameOf(picture);
      } else if (value !== undefined && value !== null) {
        this.parameterUniforms.uniforms[name] = typeof value === "number" ? value : new Float32Array(value as number[]);
      }
    }
  }

  destroy(): void {
    this.shader.destroy();
  }
}

/** Returns a texture's area in its file: x, y, width and height from 0 to 1. */
function frameOf({ uvs }: Texture): Float32Array {
  return new Float32Array([uvs.x0, uvs.y0, uvs.x2 - uvs.x0, uvs.y2 - uvs.y0]);
}
