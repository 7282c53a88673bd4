import { ListView } from "@/component/ui/list/ListView";
import { RuneCombineLO } from "@/config/equip";
import { UIMgr } from "@/core/manager/UIMgr";
import type { Rect } from "@/engine/geometry";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { bind } from "@/extension/view/ResBase";
import { UIEventType } from "@/extension/view/ViewEnums";
import { attrRows } from "../common/attributes";
import { BubblePanel } from "../common/BubblePanel";

/** Attributes to choose from when making a rune. Closes when anything else opens. */
@RefClass
export class RuneCombineCustomAttrPreviewView extends bind(BubblePanel, { attrList: ListView }) {
  static override readonly demo = { code: 70000104, posInfo: { x: 0, y: 0, width: 44, height: 44 } };

  override skinName = "rune/prefabs/runeCombineCustomAttrPreviewView";
  override isPlayDefaultCloseSound = false;

  override addEvents(): void {
    super.addEvents();
    this.listen(UIMgr.Ins, UIEventType.Open, (_event, [name]) => {
      if (!["RuneCombineCustomAttrPreviewView", "PopMsgView"].includes(name as string)) this.close();
    });
  }

  override updateView({ code, posInfo }: { code: number; posInfo: Rect }): void {
    const attrs = RuneCombineLO.get(code)?.attrs ?? [];
    this.ui.attrList.dataProvider = attrRows(attrs.map(([_id, type, value]) => [type, value]));
    this.place(posInfo);
  }
}
