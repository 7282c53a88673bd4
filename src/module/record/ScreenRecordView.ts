import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { BaseView } from "@/core/view/BaseView";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { bind } from "@/extension/view/ResBase";
import { SceenRecordMgr } from "./SceenRecordMgr";

/** Says that the screen is being recorded, and ends that. */
@RefClass
export class ScreenRecordView extends bind(BaseView, { btn_stop: CommonButtonComponent }) {
  override skinName = "main/prefabs/scene_record_view";
  override isBlockInputEvents = false;

  override addEvents(): void {
    this.onPress(this.ui.btn_stop, () => SceenRecordMgr.Ins.stop());
  }
}
