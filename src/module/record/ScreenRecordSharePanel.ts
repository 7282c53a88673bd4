import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BtnEventType } from "@/extension/components/BtnEventType";
import { bind } from "@/extension/view/ResBase";
import { SceenRecordMgr } from "./SceenRecordMgr";

/** Asks whether to share a recording. */
@RefClass
export class ScreenRecordSharePanel extends bind(BasePanel, { btn_cancle: CommonButtonComponent, btn_confirm: CommonButtonComponent }) {
  override skinName = "main/prefabs/scene_share_panel";

  override addEvents(): void {
    this.listen(this.ui.btn_cancle, BtnEventType.OnTouchTap, this.close);
    this.listen(this.ui.btn_confirm, BtnEventType.OnTouchTap, () => {
      SceenRecordMgr.Ins.share();
      this.close();
    });
  }
}
