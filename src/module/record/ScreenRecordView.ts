import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { BaseView } from "@/core/view/BaseView";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { bind } from "@/extension/view/ResBase";
import { SceenRecordMgr } from "./SceenRecordMgr";

/** Shown during a recording, with a button to stop it. */
@RefClass
export class ScreenRecordView extends bind(BaseView, { btn_stop: CommonButtonComponent }) {
  override skinName = "main/prefabs/scene_record_view";
  override isBlockInputEvents = false;

  override addEvents(): void {
    this.onPress(this.ui.btn_stop, () => SceenRecordMgr.Ins.stop());
  }
}
