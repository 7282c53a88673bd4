import { type Matrix, multiply } from "../../geometry";
import { angleOf, shortAngle } from "../places";
import type { Constraint } from "../Rig";
import { worldPositions } from "../vertices";
import { Curves } from "./Curves";

interface Path {
  bones: readonly number[];
  /** The slot that shows the path. */
  slot: number;
  positionMode: "fixed" | "percent";
  spacingMode: "length" | "fixed" | "percent";
  rotateMode: "tangent" | "chain" | "chainScale";
  /** Added to the angles. */
  rotation: number;
  /** Where its position, its spacing and the mixes of rotation and position stand in a pose's values. */
  at: number;
}

/** Puts bones on a path, one after another. */
export const pathConstraint = ({ bones: constrained, slot, positionMode, spacingMode, rotateMode, rotation, at }: Path): Constraint =>
  (bones) => {
    const { pose } = bones;
    const [position, spacing, rotateMix, translateMix] = pose.values.subarray(at, at + 4) as unknown as [number, number, number, number];
    const path = pose.attachment(slot, bones.skin)?.path;
    if (!path || !(rotateMix || translateMix)) return;
    const curves = new Curves(worldPositions(path.vertices, slot, pose, bones.matrices), path.isClosed);
    if (!curves.length) return;

    const stepFor = (bone: number): number => {
      if (spacingMode === "length") return bones.lengthOf(bone) + spacing;
      return spacingMode === "fixed" ? spacing : spacing * curves.length;
    };
    let distance = position * (positionMode === "percent" ? curves.length : 1);
    let point = curves.at(distance);
    for (const bone of constrained) {
      const step = stepFor(bone);
      distance += step;
      const next = curves.at(distance);
      const gap = Math.hypot(next.x - point.x, next.y - point.y);
      // A bone without length has no next point to turn to.
      const isChain = rotateMode !== "tangent" && step && gap;
      const angle = isChain ? angleOf(next.x - point.x, next.y - point.y) : point.angle;
      const length = bones.lengthOf(bone);
      const stretch = rotateMode === "chainScale" && length ? 1 + (gap / length - 1) * rotateMix : 1;
      const matrix = bones.matrices[bone]!;
      const turn = shortAngle(angle + rotation - angleOf(matrix[0], matrix[1])) * rotateMix;
      bones.matrices[bone] = moved(matrix, turn, stretch, (point.x - matrix[4]) * translateMix, (point.y - matrix[5]) * translateMix);
      // On a tight bend, the way between two points is shorter than a bone: the links of a chain still hold together.
      const isLinked = rotateMode === "chain" && spacingMode === "length" && gap;
      point = isLinked ? { ...next, x: point.x + ((next.x - point.x) * step) / gap, y: point.y + ((next.y - point.y) * step) / gap } : next;
    }
    bones.applyMatrices(constrained);
  };

/** Turns a matrix's axes, stretches the first one, and moves the origin. */
function moved([a, b, c, d, x, y]: Matrix, turn: number, stretch: number, byX: number, byY: number): Matrix {
  const cos = Math.cos((turn * Math.PI) / 180);
  const sin = Math.sin((turn * Math.PI) / 180);
  const [ta, tb, tc, td] = multiply([cos, sin, -sin, cos, 0, 0], [a * stretch, b * stretch, c, d, 0, 0]);
  return [ta, tb, tc, td, x + byX, y + byY];
}
