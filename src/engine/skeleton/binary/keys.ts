import type { IkKey, KeyJson, TransformKey } from "../SkeletonJson";
import type { Bytes } from "./Bytes";

/** Reads a timeline's keys: their times, what `read` returns, and the curves between them. */
export function readKeys<K extends object>(bytes: Bytes, read: () => K, hasCurves = true): (K & KeyJson)[] {
  const count = bytes.natural();
  let lastTime = 0;
  return bytes.list((i) => {
    const time = bytes.float();
    if (time < lastTime) throw new Error("a key comes before the last one");
    lastTime = time;
    return { time, ...read(), ...(hasCurves && i < count - 1 && readCurve(bytes)) };
  }, count);
}

function readCurve(bytes: Bytes): KeyJson {
  const { float } = bytes;
  switch (bytes.byte()) {
    case 0:
      return {};
    case 1:
      return { curve: "stepped" };
    case 2:
      return { curve: float(), c2: float(), c3: float(), c4: float() };
    default:
      throw new Error("a curve is of no known kind");
  }
}

/** What a constraint and its keys both say. */
export const readIkKey = (bytes: Bytes): IkKey => ({
  mix: bytes.float(),
  softness: bytes.float(),
  bendPositive: readBend(bytes),
  compress: bytes.bool(),
  stretch: bytes.bool(),
});

function readBend(bytes: Bytes): boolean {
  const value = bytes.byte();
  if (value !== 1 && value !== 255) throw new Error(`${value} is no side to bend to`);
  return value === 1;
}

export const readTransformKey = ({ float }: Bytes): TransformKey =>
  ({ rotateMix: float(), translateMix: float(), scaleMix: float(), shearMix: float() });
