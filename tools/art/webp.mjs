import { readFileSync } from "node:fs";
import { createRequire } from "node:module";
import encode, { init } from "@jsquash/webp/encode.js";

const codec = createRequire(import.meta.url).resolve("@jsquash/webp/codec/enc/webp_enc_simd.wasm");
await /** @type {(module: WebAssembly.Module) => Promise<unknown>} */ (init)(new WebAssembly.Module(readFileSync(codec)));

/**
 * Writes a WebP without loss, half as large as a PNG.
 * @param {{ pixels: Uint8Array, width: number, height: number }} image
 * @param {import("./painters").Box[]} boxes of the pictures on it
 */
export async function webp({ pixels, width, height }, boxes) {
  const data = new Uint8ClampedArray(pixels);
  for (let i = 0; i < data.length; i += 4) {
    const alpha = data[i + 3];
    if (alpha && alpha < 255) for (let j = i; j < i + 3; j++) data[j] = (data[j] * 255) / alpha;
  }
  for (const box of boxes) drawEdges(new Uint32Array(data.buffer), width, box);
  return new Uint8Array(await encode(/** @type {ImageData} */ ({ data, width, height }), { lossless: 1 }));
}

/**
 * A stretched picture blends its last pixels with those beside them, so its edges are drawn once more around it.
 * @param {Uint32Array} pixels
 * @param {number} pageWidth
 * @param {import("./painters").Box} box
 */
export function drawEdges(pixels, pageWidth, [left, top, right, bottom]) {
  if (!left || !top) return; // Alone on its page.
  for (let row = top * pageWidth; row < bottom * pageWidth; row += pageWidth) {
    pixels[row + left - 1] = pixels[row + left];
    pixels[row + right] = pixels[row + right - 1];
  }
  /** @type {(to: number, from: number) => unknown} */
  const copy = (to, from) => pixels.copyWithin(to * pageWidth + left - 1, from * pageWidth + left - 1, from * pageWidth + right + 1);
  copy(top - 1, top);
  copy(bottom, bottom - 1);
}
