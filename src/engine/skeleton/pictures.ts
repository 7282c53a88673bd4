import { IDENTITY, type Matrix, multiply } from "../geometry";
import { Clip } from "./Clip";
import type { Pose } from "./Pose";
import type { Color, Look, Picture, Shape } from "./Rig";
import { positionsOf, worldPositions } from "./vertices";

/** What a pose shows, from back to front. Kept small, since thousands of poses are cached. */
export interface Pictures {
  readonly looks: readonly Look[];
  /** A matrix of six numbers per look; y points down. Pictures begin at their upper left corner, shapes at the origin of theirs. */
  readonly matrices: Float32Array;
  /** The shapes of looks that aren't plain pictures, by index. Missing if all are. */
  readonly shapes?: readonly (Shape | undefined)[];
}

export function picturesOf(pose: Pose, skin: string): Pictures {
  const { slots } = pose.rig;
  const { absentBones } = pose.skin(skin);
  const bones = pose.bones(skin).matrices;
  const looks: Look[] = [];
  const matrices = new Float32Array(pose.order.length * 6);
  let shapes: Shape[] | undefined;
  let clip: Clip | undefined;
  for (const slot of pose.order) {
    const { bone } = slots[slot]!;
    const attachment = absentBones.has(bone) ? undefined : pose.attachment(slot, skin);
    const picture = attachment?.picture;
    const placed = picture && (picture.mesh || clip) ? placeShape(picture, bones[bone]!, pose, bones, clip) : undefined;
    const isCutAway = placed?.shape.indices.length === 0;
    if (picture && !isCutAway) {
      if (placed) (shapes ??= [])[looks.length] = placed.shape;
      matrices.set(placed ? upright(placed.matrix) : fromCorner(picture, bones[bone]!), looks.length * 6);
      looks.push(lookOf(pose, slot, picture));
    }
    if (attachment?.clip && !clip) clip = new Clip(worldPositions(attachment.clip.vertices, slot, pose, bones), attachment.clip.end);
    if (clip?.end === slot) clip = undefined;
  }
  return { looks, matrices: looks.length < pose.order.length ? matrices.slice(0, looks.length * 6) : matrices, shapes };
}

const upright = ([a, b, c, d, x, y]: Matrix): Matrix => [a, -b, c, -d, x, -y];

function fromCorner({ frame: { width, height }, place }: Picture, bone: Matrix): Matrix {
  const [a, b, c, d, x, y] = multiply(bone, place);
  return [a, -b, -c, d, x - (a * width - c * height) / 2, -y + (b * width - d * height) / 2];
}

/** A shape and the matrix that places it. */
interface Placed {
  shape: Shape;
  matrix: Matrix;
}

/** Returns the shape of a mesh, or of a picture that is cut. */
function placeShape(picture: Picture, bone: Matrix, pose: Pose, bones: readonly Matrix[], clip?: Clip): Placed | undefined {
  const { mesh, frame, place } = picture;
  const shape = mesh ? { ...mesh, positions: positionsOf(mesh.vertices, pose, bones) } : rectangle(frame.width / 2, frame.height / 2);
  const matrix = mesh ? (mesh.vertices.weights ? IDENTITY : bone) : multiply(bone, place);
  const rest = clip?.cut(shape, matrix);
  if (rest) return { shape: rest, matrix: IDENTITY };
  return mesh && { shape, matrix };
}

const rectangle = (x: number, y: number): Shape => ({
  positions: Float32Array.of(-x, y, x, y, x, -y, -x, -y),
  uvs: Float32Array.of(0, 0, 1, 0, 1, 1, 0, 1),
  indices: Uint32Array.of(0, 1, 2, 0, 2, 3),
});

/** Reuses the picture's last look where it can: most poses show it in the same colours. */
function lookOf({ rig, values }: Pose, slot: number, picture: Picture): Look {
  const [red, green, blue, alpha] = picture.color.map((value, i) => value * values[slot * 4 + i]!) as Color;
  const { blend, darkAt } = rig.slots[slot]!;
  const darkColor = darkAt === undefined ? undefined : values.subarray(darkAt, darkAt + 3);
  const dark = darkColor?.some(Boolean) ? ([...darkColor] as unknown as Look["dark"]) : undefined;
  const { look } = picture;
  const isSameDark = look?.dark === dark || !!dark?.every((value, i) => value === look?.dark?.[i]);
  if (look && look.red === red && look.green === green && look.blue === blue && look.alpha === alpha && isSameDark) return look;
  picture.look = { slot, frame: picture.frame, blend, red, green, blue, alpha, dark };
  return picture.look;
}
