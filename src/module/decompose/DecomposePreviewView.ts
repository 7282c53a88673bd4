import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ListView } from "@/component/ui/list/ListView";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameRichText } from "@/extension/game/GameRichText";
import { bind } from "@/extension/view/ResBase";
import { DecomposeProxy } from "@/proxy/proxy/DecomposeProxy";
import { DecomposeModule, DecomposeModuleEventType } from "./DecomposeModule";

interface PreviewData {
  /** Entity type of the things. */
  type: number;
  list: readonly { uuid: string; num: number }[];
  tip?: string;
}

/** Previews what taking things apart will give. */
@RefClass
export class DecomposePreviewView extends bind(BasePanel, { list: ListView, lb_tip: GameRichText, btn_sure: CommonButtonComponent }) {
  static override readonly demo: PreviewData = { type: 7, list: [] };
  override skinName = "resources/prefabs/view/common/decomposePreviewView";
  private info!: PreviewData;

  override addEvents(): void {
    const { DecomposeRResponse, DecomposePreviewResponse } = DecomposeModuleEventType;
    this.listen(DecomposeModule.Ins, DecomposePreviewResponse, (_event, [{ rewards }]) => {
      this.ui.list.dataProvider = [...(rewards ?? [])];
    });
    this.listen(DecomposeModule.Ins, DecomposeRResponse, () => this.close());
    this.onPress(this.ui.btn_sure, () => {
      const { type, list } = this.info;
      if (list.length) DecomposeProxy.Ins.DecomposeRequest({ info: { type, list } });
    });
  }

  override updateView(info: PreviewData): void {
    this.info = info;
    const { type, list } = info;
    this.ui.lb_tip.string = info.tip ?? "";
    this.ui.list.dataProvider = [];
    if (list.length) DecomposeProxy.Ins.DecomposePreviewRequest({ info: { type, list } });
  }
}
