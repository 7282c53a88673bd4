import { apply, IDENTITY, invert, type Matrix, multiply } from "../geometry";
import type { Inherit, Place } from "./Rig";

/** Returns an angle between -180 and 180 degrees. */
export const shortAngle = (angle: number): number => angle - 360 * Math.round(angle / 360);

/** Returns the direction of a vector in degrees. */
export const angleOf = (x: number, y: number): number => (Math.atan2(y, x) * 180) / Math.PI;

/** Returns the matrix of the `Place` at index `at` of a row of numbers. */
export function matrixOf(row: ArrayLike<number>, at = 0): Matrix {
  const angle = row[at + 2]!;
  const scaleX = row[at + 3]!;
  const scaleY = row[at + 4]!;
  const shearX = row[at + 5]!;
  const shearY = row[at + 6]!;
  const xAngle = ((angle + shearX) * Math.PI) / 180;
  const cos = Math.cos(xAngle);
  const sin = Math.sin(xAngle);
  // Without shear, as in most bones, both axes need the same sine and cosine.
  const isSheared = shearX !== shearY;
  const yAngle = xAngle + ((shearY - shearX) * Math.PI) / 180;
  return [
    cos * scaleX,
    sin * scaleX,
    -(isSheared ? Math.sin(yAngle) : sin) * scaleY,
    (isSheared ? Math.cos(yAngle) : cos) * scaleY,
    row[at]!,
    row[at + 1]!,
  ];
}

/** Returns the matrix of the place at index `at` below a parent, which may pass on only a part of its rotation and scale. */
export function matrixBelow(parent: Matrix, inherit: Inherit, row: ArrayLike<number>, at: number): Matrix {
  const local = matrixOf(row, at) as Matrix & number[];
  if (inherit === "normal") return multiply(parent, local, local);
  const { x, y } = apply(parent, { x: local[4], y: local[5] });
  const [a, b, c, d] = axesBelow(parent, inherit, row, at, local);
  return [a, b, c, d, x, y];
}

function axesBelow(parent: Matrix, inherit: Inherit, row: ArrayLike<number>, at: number, local: Matrix): Matrix {
  if (inherit === "onlyTranslation" || inherit === "noRotationOrReflection") return multiply(frameOf(parent, inherit), local);
  // Without its parent's scale, a bone still points to where it would with it.
  const [a, b, c, d] = parent;
  const angle = (row[at + 2]! * Math.PI) / 180;
  const x = a * Math.cos(angle) + c * Math.sin(angle);
  const y = b * Math.cos(angle) + d * Math.sin(angle);
  const length = Math.hypot(x, y) || 1;
  const side = inherit === "noScale" && isMirrored(parent) ? -1 : 1;
  const unturned = matrixOf([0, 0, 0, row[at + 3]!, row[at + 4]!, row[at + 5]!, row[at + 6]!]);
  return multiply([x / length, y / length, (-y / length) * side, (x / length) * side, 0, 0], unturned);
}

export const isMirrored = ([a, b, c, d]: Matrix): boolean => a * d - b * c < 0;

/** Returns the frame in which a bone turns: what it takes over of its parent. */
export function frameOf(parent: Matrix, inherit: Inherit): Matrix {
  if (inherit === "onlyTranslation") return IDENTITY;
  return inherit === "noRotationOrReflection" ? stretchOf(parent) : parent;
}

/** Returns how a matrix stretches, without its turning. */
function stretchOf([a, b, c, d]: Matrix): Matrix {
  const length = Math.hypot(a, b) || 1;
  const width = Math.abs(a * d - b * c) / length;
  const cos = a / length;
  const sin = b / length;
  const skew = (length - width) * cos * sin;
  return [length * cos * cos + width * sin * sin, skew, skew, length * sin * sin + width * cos * cos, 0, 0];
}

/** Returns the place below a parent that leads to a matrix. */
export function placeBelow(parent: Matrix, matrix: Matrix, inherit: Inherit = "normal"): Place {
  const [belowX, belowY, , , x, y] = multiply(invert(parent), matrix);
  // How much of its parent a bone takes over may depend on where it points.
  const turn = [0, 0, angleOf(belowX, belowY), 1, 1, 0, 0];
  const local = multiply(multiply(matrixOf(turn), invert(matrixBelow(parent, inherit, turn, 0))), matrix);
  const [a, b, c, d] = local;
  const angle = angleOf(a, b);
  const side = isMirrored(local) ? -1 : 1;
  return [x, y, angle, Math.hypot(a, b), Math.hypot(c, d) * side, 0, shortAngle(angleOf(c * side, d * side) - angle - 90)];
}
