import { ListView } from "@/component/ui/list/ListView";
import { UIMgr } from "@/core/manager/UIMgr";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { bind } from "@/extension/view/ResBase";
import { UILayerType } from "@/extension/view/ViewEnums";
import { MapEditorModule } from "../MapEditorModule";
import { MapEditorCreateView, MapEditorLoadView } from "./MapEditorInputViews";

interface Entry {
  btnName: string;
  onClick(): void;
}

@RefClass
export class MapEditorMenuListItem extends bind(BaseComponent<Entry>, { btn: GameButton, btnName: GameLabel }) {
  override onEnable(): void {
    this.onPress(this.ui.btn, () => this.data.onClick());
  }

  override setData(entry: Entry): void {
    super.setData(entry);
    this.ui.btnName.string = entry.btnName;
  }
}

/** Menu to create, open and save maps. */
@RefClass
export class MapEditorMenuListView extends bind(BasePanel, { ExBtnMenus: ListView }) {
  override skinName = "guildFortress/mapEditor/mapEditorMenuListView";

  override updateView(): void {
    const openOnly = (view: new () => BasePanel) => (): void => {
      UIMgr.Ins.closeByLayerType(UILayerType.View);
      UIMgr.Ins.open(view, UILayerType.View);
    };
    const entries: Entry[] = [
      { btnName: "创建新地图", onClick: openOnly(MapEditorCreateView) },
      { btnName: "读取地图", onClick: openOnly(MapEditorLoadView) },
    ];
    if (MapEditorModule.Ins.isEditing) entries.push({ btnName: "保存数据", onClick: () => MapEditorModule.Ins.uploadMapData() });
    this.ui.ExBtnMenus.dataProvider = entries;
  }
}
