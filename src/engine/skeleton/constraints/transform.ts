import { apply, type Matrix } from "../../geometry";
import { angleOf, isMirrored, shortAngle } from "../places";
import type { Constraint, Place } from "../Rig";

interface Transform {
  bones: readonly number[];
  /** The bone to follow. */
  target: number;
  isLocal: boolean;
  isRelative: boolean;
  /** What is added to the target's place. Its first shear isn't used. */
  offset: Place;
  /** Where the mixes of rotation, position, scale and shear stand in a pose's values. */
  at: number;
}

/** Lets bones take over where another one is, and how it's turned and scaled. */
export const transformConstraint = (constraint: Transform): Constraint =>
  (bones) => {
    const mixes = bones.pose.values.subarray(constraint.at, constraint.at + 4);
    if (!mixes.some(Boolean)) return;
    if (constraint.isLocal) {
      const target: Place = [...bones.placeOf(constraint.target)];
      for (const bone of constraint.bones) followPlace(bones.placeOf(bone), target, mixes, constraint);
      bones.applyPlaces(constraint.bones);
    } else {
      const target = bones.matrices[constraint.target]!;
      for (const bone of constraint.bones) bones.matrices[bone] = followMatrix(bones.matrices[bone]!, target, mixes, constraint);
      bones.applyMatrices(constraint.bones);
    }
  };

/** The mix for each number of a place. */
const MIX_OF = [1, 1, 0, 2, 2, undefined, 3];

function followPlace(place: Place, target: Place, mixes: Float32Array, { offset, isRelative }: Transform): void {
  MIX_OF.forEach((mix, i) => {
    if (mix === undefined) return;
    const wanted = target[i]! + offset[i]!;
    const isScale = mix === 2;
    const isAngle = mix === 0 || mix === 3;
    if (isRelative) place[i] = isScale ? place[i]! * (1 + (wanted - 1) * mixes[mix]!) : place[i]! + wanted * mixes[mix]!;
    else place[i]! += (isAngle ? shortAngle(wanted - place[i]!) : wanted - place[i]!) * mixes[mix]!;
  });
}

function followMatrix(matrix: Matrix, target: Matrix, mixes: Float32Array, { offset, isRelative }: Transform): Matrix {
  const [rotateMix, translateMix, scaleMix, shearMix] = mixes as unknown as [number, number, number, number];
  const [offsetX, offsetY, rotation, scaleX, scaleY, , shearY] = offset;
  const own = axesOf(matrix);
  const other = axesOf(target);
  const place = apply(target, { x: offsetX, y: offsetY });
  const angle = other.angle + (isMirrored(target) ? -rotation : rotation);
  const follow = (value: number, wanted: number, mix: number): number => value + (wanted - value) * mix;
  const followScale = (value: number, wanted: number): number =>
    isRelative ? value * (1 + (wanted - 1) * scaleMix) : follow(value, wanted, scaleMix);

  const turned = own.angle + (isRelative ? angle : shortAngle(angle - own.angle)) * rotateMix;
  const corner = own.corner + (isRelative ? other.corner + shearY - 90 : shortAngle(other.corner + shearY - own.corner)) * shearMix;
  const lengthX = followScale(own.lengthX, other.lengthX + scaleX);
  const lengthY = followScale(own.lengthY, other.lengthY + scaleY);
  const [cosX, sinX] = direction(turned);
  const [cosY, sinY] = direction(turned + corner);
  const x = isRelative ? matrix[4] + place.x * translateMix : follow(matrix[4], place.x, translateMix);
  const y = isRelative ? matrix[5] + place.y * translateMix : follow(matrix[5], place.y, translateMix);
  return [cosX * lengthX, sinX * lengthX, cosY * lengthY, sinY * lengthY, x, y];
}

/** Returns the lengths of a matrix's axes, the first one's angle and the one between both. */
function axesOf([a, b, c, d]: Matrix) {
  const angle = angleOf(a, b);
  return { angle, corner: shortAngle(angleOf(c, d) - angle), lengthX: Math.hypot(a, b), lengthY: Math.hypot(c, d) };
}

const direction = (angle: number): [cos: number, sin: number] => [Math.cos((angle * Math.PI) / 180), Math.sin((angle * Math.PI) / 180)];
