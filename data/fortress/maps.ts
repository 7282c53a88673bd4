// The land that guilds fight over, a letter a tile, from the top row down. Buildings stand three tiles from each other.
import { GuildFortressMapUtil as Util } from "@/rules/guildFortress/GuildFortressMapUtil";
import { GuildFortressMapBaseDataVo, GuildFortressMapBaseTileVo, GuildFortressMapBuildTileVo } from "@/rules/guildFortress/mapData";
import { EMapGridType_GuildFortress_Enum as Kind } from "@/proxy/proto/GuildFortressProto";

const BRUSHES = "guildFortress/prefabs/mapTile/";

/** What stands on a tile: its brush and kind. */
const BUILDS: Partial<Record<string, readonly [brush: string, kind: Kind]>> = {
  H: ["build_home", Kind.Crystal],
  S: ["build_small", Kind.SmlBase],
  M: ["build_middle", Kind.MidBase],
  B: ["build_big", Kind.BigBase],
  C: ["build_core", Kind.Core],
  F: ["build_fortress", Kind.Fortress],
  t: ["build_trees", Kind.Obstacle],
  m: ["build_rocks", Kind.Obstacle],
};

interface Drawing {
  /** Meadow, flowers and sand. */
  grounds: Readonly<Record<string, string>>;
  /** Blanks are water. */
  rows: readonly string[];
}

export const drawings = {
  map_01: {
    grounds: { ".": "tile_01", ",": "tile_02", ":": "tile_03" },
    rows: [
      "        :::  ",
      "::: mm:t:H: :",
      "H: :m,S...::H",
      "::::,,,.....:",
      ":m,H:t,t.M.t:",
      "S..: :M.....S",
      ":..:::......:",
      ":::M....,M:::",
      "H: :t.B,t: :H",
      "::::...,,::::",
      ":m.C...,,C,t:",
      "H.,...F..,..H",
      ":,,,,.....:::",
      ":,,B,..t.B: :",
      "S,,,,.C...::S",
      ":,,,..:::...:",
      ":..M.m: :H..:",
      "H...m.S::.t.H",
      ":::.:::::t:::",
      "  :H:        ",
    ],
  },
  map_02: {
    grounds: { ".": "tile_04", ",": "tile_05", ":": "tile_06" },
    rows: [
      "  :::        ",
      ":::H:::   m::",
      "H.m...S:tm:.H",
      ":...:::.....:",
      ":t,M: :m.H..:",
      "S,t,::M.....S",
      ":::,:::.....:",
      ": :M: :..M..:",
      "H::,m:B...m.H",
      ":...........:",
      ":t:C.....C..:",
      "H: :..F.....H",
      "::::........:",
      ":t.B...m,B..:",
      "S.....C,,,m.S",
      ":::...,,,,,.:",
      ": :H::,,,M,.:",
      "H:m: :S,t,m.H",
      "::tt:::::.:::",
      "        :H:  ",
    ],
  },
} satisfies Record<string, Drawing>;

export const TILE_SIZE = 256;

/** The map of a drawing. */
export function mapOf(mapName: keyof typeof drawings): GuildFortressMapBaseDataVo {
  const { grounds, rows }: Drawing = drawings[mapName];
  const [width, height] = [rows[0]!.length, rows.length];
  const map = Object.assign(new GuildFortressMapBaseDataVo(), { mapName, width, height, tileSize: TILE_SIZE });
  const use = (brushName: string): string => {
    map.resStore.add(brushName, BRUSHES + brushName);
    return brushName;
  };
  rows.toReversed().forEach((letters, row) =>
    [...letters].forEach((letter, col) => {
      if (letter === " ") return;
      const index = Util.offset2Index(col, row, width, height);
      const [q, r, s] = Util.offset2CubeCoordinateFlat(col, row);
      map.grounds.add(
        index, Object.assign(new GuildFortressMapBaseTileVo(), { q, r, s, brushName: use(grounds[letter] ?? grounds["."]!) }),
      );
      const build = BUILDS[letter];
      if (!build) return;
      const [brushName, buildType] = build;
      map.builds.add(index, Object.assign(new GuildFortressMapBuildTileVo(), { q, r, s, brushName: use(brushName), buildType }));
      if (buildType === Kind.Obstacle) map.blocks.add(index);
    }),
  );
  use("info_build");
  return map;
}
