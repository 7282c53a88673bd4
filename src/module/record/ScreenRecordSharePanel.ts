import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { bind } from "@/extension/view/ResBase";
import { SceenRecordMgr } from "./SceenRecordMgr";

/** Asks whether to share a recording. */
@RefClass
export class ScreenRecordSharePanel extends bind(BasePanel, { btn_cancle: CommonButtonComponent, btn_confirm: CommonButtonComponent }) {
  override skinName = "main/prefabs/scene_share_panel";

  override addEvents(): void {
    this.onPress(this.ui.btn_cancle, this.close);
    this.onPress(this.ui.btn_confirm, () => {
      SceenRecordMgr.Ins.share();
      this.close();
    });
  }
}
