/** Rows that are looked at together. */
const ROWS = 16;
/** In higher pictures only every fourth of those is looked at, as this takes long. */
const HIGH = 1024;

/** Whether a picture's colours are already multiplied by its opacity. Then none is brighter than that. */
export function isPremultiplied(picture: ImageBitmap): boolean {
  const { width, height } = picture;
  const canvas = Object.assign(document.createElement("canvas"), { width, height: ROWS });
  const context = canvas.getContext("2d", { willReadFrequently: true })!;
  let isSeeThrough = false;
  for (let y = 0; y < height; y += height > HIGH ? ROWS * 4 : ROWS) {
    context.clearRect(0, 0, width, ROWS);
    context.drawImage(picture, 0, -y);
    const { data } = context.getImageData(0, 0, width, ROWS);
    for (let i = 0; i < data.length; i += 4) {
      const opacity = data[i + 3]!;
      if (!opacity || opacity === 255) continue;
      isSeeThrough = true;
      // The canvas rounds colours, the more the less opaque they are.
      if (Math.max(data[i]!, data[i + 1]!, data[i + 2]!) > opacity + 128 / opacity + 1) return false;
    }
  }
  return isSeeThrough;
}
