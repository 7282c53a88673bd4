import { ListView } from "@/component/ui/list/ListView";
import { UIMgr } from "@/core/manager/UIMgr";
import { BaseView } from "@/core/view/BaseView";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { bind } from "@/extension/view/ResBase";
import { UILayerType } from "@/extension/view/ViewEnums";
import type { GuildFortressMapBaseTileBrushVo as Brush } from "@/module/guildFortress/map/base/GuildFortressMapBase";
import { editorDesk } from "@/platform/editorDesk";
import { EMapGridType_GuildFortress_Enum as Kind } from "@/proxy/proto/GuildFortressProto";
import { MapEditorModule } from "../MapEditorModule";
import { MapEditorEventType as Event, MapEditorTileType as TileType } from "../MapEditorModuleEnum";
import { MapEditoUtils } from "../MapEditoUtils";
import { MapEditorMenuListView } from "./MapEditorMenuListView";

interface TypeRow {
  type: TileType;
  selected: boolean;
  onClick(type: TileType): void;
}

/** A button for a kind of brushes. */
@RefClass
export class MapEditorTileTypeItem extends bind(BaseComponent<TypeRow>, { btn: GameButton, label: GameLabel }) {
  override onEnable(): void {
    this.onPress(this.ui.btn, () => this.data.onClick(this.data.type));
  }

  override setData(row: TypeRow): void {
    super.setData(row);
    this.ui.label.string = MapEditoUtils.getTileTypeName(row.type);
    this.ui.btn.node.color = row.selected ? 0xffffff : 0x8c8c8c;
  }
}

interface BrushRow {
  brushVo: Brush;
  selected: boolean;
  onClick(brush: Brush): void;
}

/** A button for a brush. */
@RefClass
export class MapEditorTileBrushItem extends bind(BaseComponent<BrushRow>, {
  btn: GameButton, tileSrc: GameSprite, tileName: GameLabel, buildName: GameLabel,
}) {
  override onEnable(): void {
    this.onPress(this.ui.btn, () => this.data.onClick(this.data.brushVo));
  }

  override setData(row: BrushRow): void {
    super.setData(row);
    const { btn, tileSrc, tileName, buildName } = this.ui;
    const { spriteFrame, spriteColor, spriteOpacity, spritRotate, brushName, buildType } = row.brushVo;
    tileSrc.updateSpriteFrameAndRefCount(spriteFrame);
    Object.assign(tileSrc.node, { color: spriteColor, opacity: spriteOpacity, angle: spritRotate });
    tileName.string = `名字：${MapEditoUtils.filterEditorName(brushName)}`;
    buildName.string = `建筑类型：${MapEditoUtils.getBuildName(buildType)}`;
    btn.node.color = row.selected ? 0xa6d29a : 0xdadada;
  }
}

/** The controls over the map: its name, the tile under the mouse, and the brushes. */
@RefClass
export class MapEditorView extends bind(BaseView, {
  menuBtn: GameButton, MapNameText: GameLabel, cubePositionText: GameLabel, BlockInfoBtn: GameButton, BlockSelected: Node,
  tileTypeList: ListView, tileBrushList: ListView, curCrystalNumText: GameLabel,
}) {
  override skinName = "guildFortress/mapEditor/mapEditorView";
  override isBlockInputEvents = false;
  private type = TileType.Ground;

  override addEvents(): void {
    const module = MapEditorModule.Ins;
    const toggleBlocks = (): void => {
      module.isBlockVisible = !module.isBlockVisible;
    };
    const stopKeys = editorDesk.now.watchKeys((key, isDown) => {
      if (isDown && key === "H") toggleBlocks();
    });
    this.undo(stopKeys);
    this.onPress(this.ui.menuBtn, () => UIMgr.Ins.open(MapEditorMenuListView, UILayerType.View));
    this.onPress(this.ui.BlockInfoBtn, toggleBlocks);
    this.listen(module, Event.MapLoadComplete, this.updateView);
    for (const event of [Event.BlockVisibleUpdate, Event.MapNameUpdate, Event.TilePositionUpdate, Event.AddOrDeleteBuild] as const) {
      this.listen(module, event, this.showInfo);
    }
    this.listen(module, Event.BurshUpdate, this.showBrushes);
  }

  override updateView(): void {
    this.type = TileType.Ground;
    this.showInfo();
    this.showBrushes();
  }

  private showInfo(): void {
    const { MapNameText, cubePositionText, BlockInfoBtn, BlockSelected, curCrystalNumText } = this.ui;
    const { isEditing, isBlockVisible, curTileCube: [q, r, s], curTileIndex, gameMap } = MapEditorModule.Ins;
    for (const { node } of [cubePositionText, BlockInfoBtn, curCrystalNumText]) node.active = isEditing;
    const crystals = [...(gameMap.mapVo?.builds.getValues() ?? [])].filter(({ buildType }) => buildType === Kind.Crystal);
    MapNameText.string = `地图名:${gameMap.mapVo?.mapName ?? "无"}`;
    cubePositionText.string = `q:${q} r:${r} s:${s} index:${curTileIndex}`;
    curCrystalNumText.string = `当前水晶数量：${crystals.length}`;
    BlockSelected.active = isBlockVisible;
  }

  private showBrushes(): void {
    const { gameMap, isEditing } = MapEditorModule.Ins;
    const { tileTypeList, tileBrushList } = this.ui;
    const types = isEditing ? [TileType.Ground, TileType.Build, TileType.Editor] : [];
    const brushes = [...gameMap.brushStore.values()].filter(({ brushName }) => MapEditoUtils.getBrushType(brushName) === this.type);
    tileTypeList.dataProvider = types.map((type): TypeRow => ({
      type, selected: type === this.type,
      onClick: () => {
        this.type = type;
        this.showBrushes();
      },
    }));
    tileBrushList.dataProvider = brushes.map((brushVo): BrushRow => ({
      brushVo, selected: brushVo.brushName === gameMap.curBurshVo?.brushName, onClick: () => gameMap.changeBursh(brushVo),
    }));
  }
}
