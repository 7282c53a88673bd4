import { type CubeVector, GVGAStarPathCost as Cost, GVGAStarPathFind } from "./GVGAStarPathFind";
import { type Cube, GuildFortressMapUtil as Util } from "./GuildFortressMapUtil";
import type { GuildFortressMapBaseDataVo } from "./mapData";

/** A building and the guild that holds it. */
export interface HeldBuilding {
  readonly buildId: number;
  readonly guildId: number;
}

/** Paths across a map, over open ground and through buildings of one's own guild. */
export class Land {
  private readonly finder: GVGAStarPathFind;

  constructor(readonly map: GuildFortressMapBaseDataVo) {
    const { width, height, grounds, blocks } = map;
    const closed = new Set(blocks);
    const tiles = Array.from({ length: width * height }, (_, index) => index);
    const cost = (index: number): Cost => (!closed.has(index) && grounds.contains(index) ? Cost.Normal : Cost.Obstacle);
    this.finder = new GVGAStarPathFind(tiles.map((index) => [GVGAStarPathFind.getTileKey(this.vectorOf(index)), cost(index)]));
  }

  cubeOf(index: number): Cube {
    const { width, height } = this.map;
    return Util.offset2CubeCoordinateFlat(...Util.index2Offset(index, width, height));
  }

  indexOf(q: number, r: number, s: number): number {
    const { width, height } = this.map;
    return Util.offset2Index(...Util.cube2OffsetCoordinateFlat(q, r, s), width, height);
  }

  /** Returns the path without the start; empty if there is none. */
  findPath(guildId: number | undefined, builds: Iterable<HeldBuilding>, from: number, to: number): number[] {
    this.updateCosts(guildId, builds);
    return this.pathBetween(from, to);
  }

  /** Returns all tiles on the paths between a guild's buildings. */
  territoryOf(guildId: number, builds: Iterable<HeldBuilding>): Set<number> {
    const buildings = [...builds];
    this.updateCosts(guildId, buildings);
    const heldIds = buildings.filter((build) => build.guildId === guildId).map(({ buildId }) => buildId);
    const territory = new Set<number>();
    heldIds.forEach((from, i) => {
      for (const to of heldIds.slice(i + 1)) {
        territory.add(from);
        for (const tile of this.pathBetween(from, to)) territory.add(tile);
      }
    });
    return territory;
  }

  private updateCosts(guildId: number | undefined, builds: Iterable<HeldBuilding>): void {
    const { tileMpa } = this.finder;
    for (const { buildId, guildId: holder } of builds) {
      const key = GVGAStarPathFind.getTileKey(this.vectorOf(buildId));
      if (tileMpa.contains(key)) tileMpa.add(key, guildId && holder === guildId ? Cost.Normal : Cost.Obstacle);
    }
  }

  private pathBetween(from: number, to: number): number[] {
    if (from < 0 || to < 0) return [];
    return this.finder.FindPath(this.vectorOf(from), this.vectorOf(to)).map(({ x, y, z }) => this.indexOf(x, y, z));
  }

  private vectorOf(index: number): CubeVector {
    const [x, y, z] = this.cubeOf(index);
    return { x, y, z };
  }
}
