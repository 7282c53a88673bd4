import type { Matrix } from "../geometry";
import type { Pose } from "./Pose";
import type { Vertices } from "./Rig";

/** Moves the places of some vertices, from one number on, by a share of these numbers. */
export interface Deform {
  from: number;
  numbers: Float32Array;
  share: number;
}

/** Returns x and y of each point: below the slot's bone, or from the skeleton's origin if the points have bones of their own. */
export function positionsOf(vertices: Vertices, pose: Pose, matrices: readonly Matrix[]): Float32Array {
  const { count, weights } = vertices;
  const places = deformed(vertices.places, pose.deforms.get(vertices));
  if (!weights) return places;
  const positions = new Float32Array(count * 2);
  let at = 0;
  let place = 0;
  for (let i = 0; i < count; i++) {
    let x = 0;
    let y = 0;
    for (let bones = weights[at++]!; bones > 0; bones--) {
      // Taken apart into variables, as elsewhere, it would double the time that a model's pose takes.
      const matrix = matrices[weights[at++]!]!;
      const weight = weights[at++]!;
      const ownX = places[place++]!;
      const ownY = places[place++]!;
      x += (matrix[0] * ownX + matrix[2] * ownY + matrix[4]) * weight;
      y += (matrix[1] * ownX + matrix[3] * ownY + matrix[5]) * weight;
    }
    positions[i * 2] = x;
    positions[i * 2 + 1] = y;
  }
  return positions;
}

/** Returns x and y of each point, from the skeleton's origin. */
export function worldPositions(vertices: Vertices, slot: number, pose: Pose, matrices: readonly Matrix[]): Float32Array {
  const positions = positionsOf(vertices, pose, matrices);
  return vertices.weights ? positions : transformed(positions, matrices[pose.rig.slots[slot]!.bone]!);
}

export function transformed(positions: Float32Array, [a, b, c, d, originX, originY]: Matrix): Float32Array {
  const result = new Float32Array(positions.length);
  for (let i = 0; i < positions.length; i += 2) {
    const x = positions[i]!;
    const y = positions[i + 1]!;
    result[i] = a * x + c * y + originX;
    result[i + 1] = b * x + d * y + originY;
  }
  return result;
}

function deformed(places: Float32Array, deforms: readonly Deform[] | undefined): Float32Array {
  if (!deforms?.length) return places;
  const result = places.slice();
  for (const { from, numbers, share } of deforms) {
    for (let i = 0; i < numbers.length; i++) result[from + i]! += numbers[i]! * share;
  }
  return result;
}
