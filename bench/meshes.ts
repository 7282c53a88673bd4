import type { Mesh, MeshGeometry } from "pixi.js";
import { Stage } from "@/engine/Stage";
import { partsOf, showFight } from "../tools/bench/figures";

const [FIGURES, FRAMES] = [10, 36];
/** Points along each side of a mesh. */
const POINTS = 4;

interface Part {
  type?: string;
  x: number;
  y: number;
  width: number;
  height: number;
}
interface Model {
  bones: { name: string }[];
  slots: { name: string; bone: string; dark?: string }[];
  skins: { attachments: Record<string, Record<string, Part>> }[];
}

/** Makes each part a mesh whose points follow two bones, and gives every third one a second colour. */
function stretchable(json: string): string {
  const model = JSON.parse(json) as Model;
  const { attachments } = model.skins[0]!;
  model.slots.forEach((slot, i) => {
    if (i % 3 === 0) slot.dark = "402010";
    const bone = model.bones.findIndex(({ name }) => name === slot.bone);
    for (const part of Object.values(attachments[slot.name]!)) Object.assign(part, { type: "mesh", ...grid(part, bone) });
  });
  return JSON.stringify(model);
}

function grid({ x, y, width, height }: Part, bone: number): { uvs: number[]; vertices: number[]; triangles: number[] } {
  const share = (index: number): number => index / (POINTS - 1);
  const corners = Array.from({ length: POINTS ** 2 }, (_, i) => [share(i % POINTS), share(Math.floor(i / POINTS))] as const);
  const vertices = corners.flatMap(([u, v]) => {
    const pull = [bone, x + (u - 0.5) * width, y + (0.5 - v) * height, 0.5];
    return [2, ...pull, ...pull];
  });
  const triangles = corners.flatMap(([u, v], i) => (u < 1 && v < 1 ? [i, i + 1, i + POINTS, i + 1, i + POINTS + 1, i + POINTS] : []));
  return { uvs: corners.flat(), vertices, triangles };
}

const { renderer, root } = await showFight(FIGURES, stretchable);
const pixi = await import("pixi.js");

type Piece = Mesh<MeshGeometry>;
const meshes = partsOf(root, pixi.Mesh) as Piece[];
/** Copies of the meshes in as many containers, and the recorded positions of their points. */
const bare = new pixi.Container();
const boxes = new Map([...new Set(meshes.map(({ parent }) => parent))].map((box) => [box, bare.addChild(new pixi.Container())]));
const copies = meshes.map(({ texture, parent, geometry }) => {
  const { positions, uvs, indices } = geometry;
  const copy = new pixi.Mesh({ texture, geometry: new pixi.MeshGeometry({ positions: positions.slice(), uvs, indices }) });
  copy.scale.y = -1;
  return boxes.get(parent)!.addChild(copy);
});
const film = Array.from({ length: FRAMES }, () => {
  Stage.Ins.step(1 / 60);
  return meshes.map(({ geometry }) => geometry.positions);
});
let frame = 0;

export const name = `a frame of ${FIGURES} fighting figures of ${meshes.length} meshes, some in two colours, against bare PixiJS`;
export const maxRatio = 2.5;
export const ours = (): void => Stage.Ins.step(1 / 60);
export const peer = (): void => {
  frame = (frame + 1) % FRAMES;
  film[frame]!.forEach((positions, i) => {
    copies[i]!.geometry.positions = positions;
  });
  renderer.render(bare);
};
