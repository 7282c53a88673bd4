import { EMapGridType_GuildFortress_Enum as Kind } from "@/proxy/proto/GuildFortressProto";
import type { GuildFortressMapBaseDataVo, GuildFortressMapBaseTileVo } from "./mapData";

interface Cell {
  location: string;
  type: Kind;
  hp: number;
  score: number;
}
type Worth = Pick<Cell, "hp" | "score">;

/** Converts a map to the server's format, by tile index, and lists its faults. */
export function serverGrid(
  { grounds, builds, blocks }: GuildFortressMapBaseDataVo, worthOf: (kind: Kind) => Worth | null | undefined,
): { cells: Record<number, Cell>; faults: string[] } {
  const cells: Record<number, Cell> = {};
  const faults: string[] = [];
  const put = (index: number, { q, r, s }: GuildFortressMapBaseTileVo, type: Kind, { hp, score }: Worth): void => {
    cells[index] = { location: `[${q},${r},${s}]`, type, hp, score };
  };
  for (const [index, tile] of grounds) put(index, tile, Kind.Empty, { hp: 0, score: 0 });
  for (const [index, build] of builds) {
    const worth = worthOf(build.buildType);
    if (worth) put(index, build, build.buildType, worth);
    else faults.push(`找不到对应类型建筑信息${build.buildType}`);
  }
  for (const index of blocks) {
    const cell = cells[index];
    if (!cell) continue;
    if (cell.type === Kind.Empty || cell.type === Kind.Obstacle) cell.type = Kind.Obstacle;
    else faults.push(`地图障碍信息冲突，ID：${index}，type：${cell.type}`);
  }
  return { cells, faults };
}
