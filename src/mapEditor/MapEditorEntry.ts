import { ConfigParser } from "@/config/parser/ConfigParser";
import { UIMgr } from "@/core/manager/UIMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { TooltipMgr } from "@/core/tooltip/TooltipMgr";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { BytesAsset } from "@/engine/assets";
import { Component } from "@/engine/Component";
import { Node } from "@/engine/Node";
import { Stage } from "@/engine/Stage";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { ResourceManager } from "@/extension/resources/ResourceManager";
import { UpdateMgr } from "@/extension/update/UpdateMgr";
import { UILayerType } from "@/extension/view/ViewEnums";
import { unpack } from "@/module/login/loadTables";
import { PopMsgView } from "@/module/popMessage/PopMsgView";
import { SettingModule } from "@/module/setting/SettingModule";
import { TooltipView } from "@/module/tooltip/TooltipView";
import { MapEditorModule } from "./MapEditorModule";
import { MapEditorView } from "./views/MapEditorView";

const UNUSED_ASSETS = { keptSeconds: 15, checkSeconds: 1 };
/** Number of closed views that are kept for reuse. */
const CLOSED_VIEWS = 5;

/** The scene in which maps are drawn, in place of the game. */
@RefClass
export class MapEditorEntry extends Component {
  override onLoad(): void {
    ResourceManager.sInstance.init(UNUSED_ASSETS.keptSeconds, UNUSED_ASSETS.checkSeconds);
    SettingModule.Ins.loadCacheData();
    ResourceManager.sInstance.load(ResPathUtils.getConfigPath("trunk/config"), BytesAsset, (_error, asset) => {
      if (!asset) return;
      new ConfigParser().writeBinaryDataWhenRead(unpack(asset));
      this.open();
    });
  }

  private open(): void {
    const mapParent = new Node("mapParent");
    const root = new Node("ViewRoot");
    const { width, height } = Stage.Ins.size;
    for (const node of [mapParent, root]) {
      this.node.addChild(node);
      node.setSize(width, height);
    }
    UIMgr.Ins.init(root, "prefabs/view/", width, height, CLOSED_VIEWS);
    PopMgr.Ins.init(PopMsgView, UIMgr.Ins);
    TooltipMgr.Ins.init(TooltipView, UIMgr.Ins);
    MapEditorModule.Ins.init(mapParent);
    UIMgr.Ins.open(MapEditorView, UILayerType.Menu);
  }

  override update(dt: number): void {
    UpdateMgr.Ins.onUpdate(dt);
  }

  override lateUpdate(dt: number): void {
    UpdateMgr.Ins.onLateUpdate(dt);
  }
}
