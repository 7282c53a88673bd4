import { Dictionary } from "@/extension/basecore/Dictionary";

/** Cost of a step onto a tile. Tiles with a cost of 0 or less can't be entered. */
export enum GVGAStarPathCost {
  Obstacle = -1,
  Normal = 1,
}

/** Cube coordinates: q, r and s. */
export interface CubeVector {
  x: number;
  y: number;
  z: number;
}

interface Step {
  position: CubeVector;
  /** Cost so far, and the estimated minimum for the rest. */
  g: number;
  h: number;
  connection?: Step;
  isOpen?: boolean;
}

/** The order decides between routes of equal length. */
const NEIGHBOURS = [[1, -1, 0], [-1, 1, 0], [1, 0, -1], [-1, 0, 1], [0, 1, -1], [0, -1, 1]] as const;

const distance = (a: CubeVector, b: CubeVector): number => Math.max(Math.abs(a.x - b.x), Math.abs(a.y - b.y), Math.abs(a.z - b.z));

/** Finds the cheapest path between two tiles (A*). */
export class GVGAStarPathFind {
  /** Cost of each tile by key. It may change between searches. */
  readonly tileMpa: Dictionary<string, number>;

  constructor(costs: Iterable<readonly [key: string, cost: number]>) {
    this.tileMpa = Dictionary.of(costs);
  }

  static getTileKey({ x, y, z }: CubeVector): string {
    return `${x}_${y}_${z}`;
  }

  /** Returns the path without the start. The goal can always be entered. Empty if there is no path. */
  FindPath(start: CubeVector, goal: CubeVector): CubeVector[] {
    const { getTileKey } = GVGAStarPathFind;
    const goalKey = getTileKey(goal);
    if (!this.tileMpa.contains(getTileKey(start)) || !this.tileMpa.contains(goalKey)) return [];
    const firstStep: Step = { position: { ...start }, g: 0, h: distance(start, goal) };
    const steps = new Map([[getTileKey(start), firstStep]]);
    const closed = new Set<Step>();
    const open = [firstStep];
    while (open.length) {
      open.sort((a, b) => a.g + a.h - b.g - b.h || b.g - a.g);
      const current = open.shift()!;
      current.isOpen = false;
      closed.add(current);
      if (getTileKey(current.position) === goalKey) return pathBetween(firstStep, current);
      for (const [q, r, s] of NEIGHBOURS) {
        const position = { x: current.position.x + q, y: current.position.y + r, z: current.position.z + s };
        const key = getTileKey(position);
        const weight = key === goalKey ? 1 : (this.tileMpa.getValue(key) ?? 0);
        const step = steps.get(key) ?? { position, g: 0, h: 0 };
        if (weight <= 0 || closed.has(step)) continue;
        const cost = current.g + weight;
        if (step.isOpen && cost >= step.g) continue;
        step.g = cost;
        step.connection = current;
        if (step.isOpen) continue;
        step.isOpen = true;
        step.h = distance(position, goal);
        steps.set(key, step);
        open.push(step);
      }
    }
    return [];
  }
}

/** Returns the tiles from one step to a later one, without the first. */
function pathBetween(firstStep: Step, lastStep: Step): CubeVector[] {
  const path: CubeVector[] = [];
  for (let step = lastStep; step !== firstStep; step = step.connection!) path.unshift({ ...step.position });
  return path;
}
