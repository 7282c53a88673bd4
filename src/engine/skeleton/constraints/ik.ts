import { apply, invert, type Matrix, type Point } from "../../geometry";
import type { Bones } from "../Bones";
import { angleOf, frameOf, matrixOf, shortAngle } from "../places";
import type { Constraint } from "../Rig";

interface Ik {
  bones: readonly number[];
  /** The bone to reach. */
  target: number;
  /** Whether a single bone that is stretched also gets wider. */
  isUniform: boolean;
  /** Where its mix and its softness stand in a pose's values. */
  at: number;
  /** Its place in a pose's `bends`. */
  index: number;
}

/** Halvings of the angle between a limb's bones. */
const STEPS = 32;

/** Turns a bone towards another one, or bends two so that their tip is there. */
export const ikConstraint = ({ bones: [upper = 0, lower], target, isUniform, at, index }: Ik): Constraint =>
  (bones) => {
    const { values, bends } = bones.pose;
    const mix = values[at]!;
    if (!mix) return;
    const goal = goalOf(bones, upper, target);
    if (lower === undefined) aim(bones, upper, goal, mix, { ...bends[index]!, isUniform });
    else bend(bones, upper, lower, goal, mix, { ...bends[index]!, softness: values[at + 1]! });
    bones.applyPlaces(lower === undefined ? [upper] : [upper, lower]);
  };

interface Goal extends Point {
  /** Its distance in the units that the bone is drawn in. */
  distance: number;
}

/** Returns where the target is from a bone's joint, as seen in the frame in which the bone turns. */
function goalOf(bones: Bones, bone: number, target: number): Goal {
  const { inherit } = bones.pose.rig.bones[bone]!;
  const [, , , , x, y] = bones.matrices[target]!;
  const [, , , , jointX, jointY] = bones.matrices[bone]!;
  const [a, b, c, d] = invert(frameOf(bones.parentMatrix(bone), inherit));
  const way = { x: x - jointX, y: y - jointY };
  const goal = apply([a, b, c, d, 0, 0], way);
  const isScaled = inherit !== "noScale" && inherit !== "noScaleOrReflection";
  return { ...goal, distance: isScaled ? Math.hypot(goal.x, goal.y) : Math.hypot(way.x, way.y) };
}

function aim(
  bones: Bones,
  bone: number,
  { x, y, distance }: Goal,
  mix: number,
  { compress, stretch, isUniform }: { compress: boolean; stretch: boolean; isUniform: boolean },
): void {
  const place = bones.placeOf(bone);
  const [, , angle, scaleX, , shearX] = place;
  place[2] += shortAngle(angleOf(x, y) - shearX + (scaleX < 0 ? 180 : 0) - angle) * mix;
  const length = bones.pose.rig.bones[bone]!.length * Math.abs(scaleX);
  if (!length || !(distance < length ? compress : stretch)) return;
  const factor = 1 + (distance / length - 1) * mix;
  place[3] *= factor;
  if (isUniform) place[4] *= factor;
}

function bend(
  bones: Bones,
  upper: number,
  lower: number,
  { x, y, distance }: Goal,
  mix: number,
  { bendPositive, stretch, softness }: { bendPositive: boolean; stretch: boolean; softness: number },
): void {
  const upperPlace = bones.placeOf(upper);
  const lowerPlace = bones.placeOf(lower);
  // Earlier constraints leave rounding errors, and mirrored bones a minus.
  const isEven = Math.abs(Math.abs(upperPlace[3]) - Math.abs(upperPlace[4])) < 0.0001;
  if (!isEven || stretch) lowerPlace[1] = 0;
  const frame = unturned(upperPlace);
  const toFrame = invert(frame);
  const joint = apply(frame, { x: lowerPlace[0], y: lowerPlace[1] });
  const [lowerX, lowerY] = unturned(lowerPlace);
  const lowerLength = bones.pose.rig.bones[lower]!.length * Math.hypot(lowerX, lowerY);
  const jointAngle = angleOf(joint.x, joint.y);

  /** Returns the lower bone's angle, and the tip, when it turns off the upper one's line. */
  const turn = (angle: number): { angle: number; tip: Point; distance: number } => {
    const direction = ((jointAngle + angle) * Math.PI) / 180;
    const cos = Math.cos(direction);
    const sin = Math.sin(direction);
    const own = apply(toFrame, { x: cos, y: sin });
    const length = lowerLength / (Math.hypot(own.x, own.y) || 1);
    const tip = { x: joint.x + cos * length, y: joint.y + sin * length };
    return { angle: angleOf(own.x, own.y) - angleOf(lowerX, lowerY), tip, distance: Math.hypot(tip.x, tip.y) };
  };
  const reach = turn(0).distance;
  const softDistance = soften(distance, reach, softness);
  const side = bendPositive ? 1 : -1;
  const distanceAt = (angle: number): number => turn(angle * side).distance;
  // Below an upper bone that is stretched sideways, a limb reaches farthest while it's bent.
  const farthest = softDistance > reach ? lastAngle(0, (angle) => distanceAt(angle + 0.01) > distanceAt(angle)) : 0;
  const { angle, tip } = turn(lastAngle(farthest, (angle) => distanceAt(angle) > softDistance) * side);
  upperPlace[2] += shortAngle(angleOf(x, y) - angleOf(tip.x, tip.y) - upperPlace[2]) * mix;
  lowerPlace[2] += shortAngle(angle - lowerPlace[2]) * mix;
  if (stretch && isEven && !softness && reach && distance > reach) upperPlace[3] *= 1 + (distance / reach - 1) * mix;
}

/** Returns up to which angle, from one on, something holds. */
function lastAngle(from: number, holds: (angle: number) => boolean): number {
  let low = from;
  let high = 180;
  for (let i = 0; i < STEPS; i++) {
    const middle = (low + high) / 2;
    if (holds(middle)) low = middle;
    else high = middle;
  }
  return low;
}

const unturned = ([, , , ...stretching]: readonly number[]): Matrix => matrixOf([0, 0, 0, ...stretching]);

/** Lets a limb slow down before it's straight. */
function soften(distance: number, reach: number, softness: number): number {
  const excess = distance - (reach - softness);
  if (excess <= 0 || !softness) return distance;
  return excess < 2 * softness ? distance - excess ** 2 / (4 * softness) : reach;
}
