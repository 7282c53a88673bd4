import { EMapGridType_GuildFortress_Enum as Kind } from "@/proxy/proto/GuildFortressProto";
import { MapEditorTileType as TileType, MapEditorTouchType as Touch } from "./MapEditorModuleEnum";

const tileTypes = { tile_: TileType.Ground, build_: TileType.Build, editor_: TileType.Editor };
const tools = [
  { brushPart: "add_block", touchType: Touch.AddBlock, title: "添加阻挡" },
  { brushPart: "remove_block", touchType: Touch.RemoveBlock, title: "删除阻挡" },
  { brushPart: "dig_ground", touchType: Touch.DigGround, title: "删除地表" },
  { brushPart: "dig_build", touchType: Touch.DigBuild, title: "删除建筑" },
];
const buildNames: Partial<Record<Kind, string>> = {
  [Kind.Empty]: "无", [Kind.Obstacle]: "障碍物", [Kind.BigBase]: "大据点", [Kind.MidBase]: "中据点", [Kind.SmlBase]: "小据点",
  [Kind.Crystal]: "水晶", [Kind.Core]: "核心", [Kind.Fortress]: "堡垒",
};

const toolOf = (brushName: string) => tools.find(({ brushPart }) => brushName.includes(brushPart));

/** Derives types from the names of brushes, and names things in the editor. */
export const MapEditoUtils = {
  getBrushType: (name: string): TileType => Object.entries(tileTypes).find(([part]) => name.includes(part))?.[1] ?? TileType.Info,

  getEditorTouchType: (name: string): Touch => toolOf(name)?.touchType ?? Touch.Common,

  getTouchType({ brushName }: { brushName: string }): Touch {
    const type = MapEditoUtils.getBrushType(brushName);
    if (type === TileType.Ground) return Touch.Ground;
    return type === TileType.Build ? Touch.Build : MapEditoUtils.getEditorTouchType(brushName);
  },

  filterEditorName: (name: string): string => (name.includes("editor") && toolOf(name)?.title) || name,

  getTileTypeName(type: TileType): string {
    if (type === TileType.Ground) return "地表";
    return type === TileType.Build ? "建筑" : "其他";
  },

  getBuildName: (kind?: Kind): string => (kind !== undefined && buildNames[kind]) || "未定义",
};
