import { RefClass } from "@/extension/basecore/ClassUtils";
import { Dictionary } from "@/extension/basecore/Dictionary";
import { List } from "@/extension/basecore/List";
import { StreamMgr } from "@/extension/stream/StreamMgr";
import { QuickLZ } from "@/extension/zlib/QuickLZ";
import { EMapGridType_GuildFortress_Enum as Kind } from "@/proxy/proto/GuildFortressProto";

/** A tile's coordinates, and the brush that draws it. */
@RefClass
export class GuildFortressMapBaseTileVo {
  q = 0;
  r = 0;
  s = 0;
  brushName = "";
}

@RefClass
export class GuildFortressMapBuildTileVo extends GuildFortressMapBaseTileVo {
  buildType: Kind = Kind.Empty;
}

/** A map, as stored in its file. */
@RefClass
export class GuildFortressMapBaseDataVo {
  mapName = "";
  width = 0;
  height = 0;
  /** Width from corner to corner. */
  tileSize = 0;
  grounds = new Dictionary<number, GuildFortressMapBaseTileVo>();
  builds = new Dictionary<number, GuildFortressMapBuildTileVo>();
  /** Indexes of tiles that can't be crossed. */
  blocks = new List<number>();
  /** Prefab paths by brush name. */
  resStore = new Dictionary<string, string>();
}

export const writeMap = (map: GuildFortressMapBaseDataVo): Uint8Array => QuickLZ.compress(StreamMgr.Ins.getBytes(map));

/** Reads a map file. Returns undefined if it's damaged or contains something else. */
export function readMap(bytes: Uint8Array): GuildFortressMapBaseDataVo | undefined {
  try {
    const map = StreamMgr.Ins.getVo(QuickLZ.decompress(bytes));
    return map instanceof GuildFortressMapBaseDataVo ? map : undefined;
  } catch {
    return undefined;
  }
}
