// Lets PixiJS draw meshes of two colours in the same batches as all other pictures.
import {
  BatcherPipe, colorBitGl, compileHighShaderGlProgram, type DefaultBatchableMeshElement as MeshElement, DefaultBatcher, extensions,
  generateTextureBatchBitGl, getBatchSamplersUniformGroup, type InstructionSet, roundPixelsBitGl, Shader,
} from "pixi.js";
import { HostState } from "@/extension/basecore/state";

/** A mesh whose dark parts have a colour of their own. */
export interface TwoColored {
  readonly dark: number | undefined;
}

const darkOf = (element: object): number | undefined => (element as { renderable: TwoColored }).renderable.dark;

/** The usual shader of batches, which also reads the colour that `packAttributes` adds. */
class TwoColorShader extends Shader {
  constructor(readonly maxTextures: number) {
    const { fragment } = generateTextureBatchBitGl(maxTextures);
    const twoColorsBit = {
      name: "two-colors",
      vertex: {
        header: "in vec2 aTextureIdAndRound; out float vTextureId; out vec3 vDark;",
        main: `
          vTextureId = mod(aTextureIdAndRound.y, 128.0);
          float dark = floor(aTextureIdAndRound.x / 2.0) * 512.0 + floor(aTextureIdAndRound.y / 128.0);
          vDark = mod(floor(vec3(dark / 65536.0, dark / 256.0, dark)), 256.0) / 255.0;`,
        end: `
          vDark *= vColor.a;
          if (mod(aTextureIdAndRound.x, 2.0) == 1.0) gl_Position.xy = roundPixels(gl_Position.xy, uResolution);`,
      },
      fragment: {
        header: `${fragment!.header} in vec3 vDark;`,
        main: fragment!.main,
        end: "finalColor.rgb += vDark * (outColor.a - outColor.rgb);",
      },
    };
    super({
      glProgram: compileHighShaderGlProgram({ name: "two-colors", bits: [colorBitGl, twoColorsBit, roundPixelsBitGl] }),
      resources: { batchSamplers: getBatchSamplersUniformGroup(maxTextures) },
    });
  }
}

/** Made for the first such mesh. */
const shader = new HostState<TwoColorShader | undefined>(() => undefined);

class TwoColorBatcher extends DefaultBatcher {
  private hasDark = false;

  override begin(): void {
    this.hasDark = false;
    super.begin();
  }

  override packAttributes(element: MeshElement, floats: Float32Array, words: Uint32Array, index: number, textureId: number): void {
    super.packAttributes(element, floats, words, index, textureId);
    const dark = darkOf(element);
    if (dark === undefined) return;
    this.hasDark = true;
    // The last word of a vertex needs 7 bits for its texture's number and one for rounding. The other 24 are free.
    const bits = ((dark & 0x1ff) << 23) | ((dark >> 9) << 1);
    const end = index + element.attributeSize * this.vertexSize;
    for (let last = index + this.vertexSize - 1; last < end; last += this.vertexSize) words[last]! |= bits;
  }

  /** Batches without such meshes are drawn by the usual shader. */
  override break(instructions: InstructionSet): void {
    const firstBatch = this.batchIndex;
    super.break(instructions);
    if (!this.hasDark) return;
    for (const batch of this.batches.slice(firstBatch, this.batchIndex)) {
      if (!batch.elements.some((element) => darkOf(element) !== undefined)) continue;
      shader.value ??= new TwoColorShader(this.maxTextures);
      batch.batcher = Object.assign(Object.create(this) as this, { shader: shader.value });
      batch.action = "startBatch";
    }
  }
}

class TwoColorPipe extends BatcherPipe {
  override buildStart(instructions: InstructionSet): void {
    const { maxBatchableTextures: maxTextures } = this.renderer.limits;
    // PixiJS makes a batcher only where there is none.
    this["_batchersByInstructionSet"][instructions.uid] ??= { default: new TwoColorBatcher({ maxTextures }) };
    super.buildStart(instructions);
  }
}

extensions.remove(BatcherPipe);
extensions.add(TwoColorPipe);
