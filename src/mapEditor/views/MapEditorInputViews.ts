import { ListView } from "@/component/ui/list/ListView";
import { UIMgr } from "@/core/manager/UIMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { BasePanel } from "@/core/view/BasePanel";
import { EditBox } from "@/engine/components/EditBox";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { bind } from "@/extension/view/ResBase";
import { UILayerType } from "@/extension/view/ViewEnums";
import { MapEditorModule } from "../MapEditorModule";

interface Field {
  title: string;
  defaultValue: string;
}

@RefClass
export class MapEditorInputItem extends bind(BaseComponent<Field>, { title: GameLabel, input: EditBox }) {
  override setData(field: Field): void {
    super.setData(field);
    this.ui.title.string = field.title;
    this.ui.input.string = field.defaultValue;
  }
}

/** A dialog with input fields and a confirm button. */
class MapEditorInputView extends bind(BasePanel, {
  ViewTitle: GameLabel, InfoLayout: ListView, confirmBtn: GameButton, confirmBtnTxt: GameLabel,
}) {
  override skinName = "guildFortress/mapEditor/mapEditorBaseInputView";
  protected readonly title: string = "";
  protected readonly buttonText: string = "";
  protected readonly fields: readonly Field[] = [];

  override addEvents(): void {
    this.onPress(this.ui.confirmBtn, () => {
      const inputs = this.ui.InfoLayout.node.getComponentsInChildren(MapEditorInputItem);
      const fault = this.confirm(...inputs.map(({ ui }) => ui.input.string));
      if (fault) PopMgr.Ins.show(fault);
      else UIMgr.Ins.closeByLayerType(UILayerType.View);
    });
  }

  override updateView(): void {
    const { ViewTitle, InfoLayout, confirmBtnTxt } = this.ui;
    ViewTitle.string = this.title;
    confirmBtnTxt.string = this.buttonText;
    InfoLayout.dataProvider = [...this.fields];
  }

  /** Handles the texts. Returns an error message if they are invalid. */
  protected confirm(..._texts: string[]): string | undefined {
    return undefined;
  }
}

const MAX_SIZE = 1000;
const isSize = (size: number): boolean => Number.isInteger(size) && size >= 1 && size <= MAX_SIZE;

@RefClass
export class MapEditorCreateView extends MapEditorInputView {
  protected override readonly title = "创建新地图";
  protected override readonly buttonText = "创建";
  protected override readonly fields = [
    { title: "地图名：", defaultValue: "map_01" }, { title: "地图宽度：", defaultValue: "10" }, { title: "地图高度：", defaultValue: "15" },
  ];

  protected override confirm(name = "", ...sizes: string[]): string | undefined {
    const [width = 0, height = 0] = sizes.map(Number);
    if (!name) return "请输入地图名";
    if (!isSize(width)) return "请输入地图宽度";
    if (!isSize(height)) return "请输入地图高度";
    void MapEditorModule.Ins.createNewMap(name, width, height);
    return undefined;
  }
}

@RefClass
export class MapEditorLoadView extends MapEditorInputView {
  protected override readonly title = "加载地图";
  protected override readonly buttonText = "加载";
  protected override readonly fields = [{ title: "地图路径：", defaultValue: "guildFortress/maps/map_01" }];

  protected override confirm(path = ""): string | undefined {
    if (!path) return "请输入地图名";
    MapEditorModule.Ins.loadMap(path);
    return undefined;
  }
}
