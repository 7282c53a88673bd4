import { BaseView } from "@/core/view/BaseView";
import { RefClass } from "@/extension/basecore/ClassUtils";

/** The main screen's bottom menu, over the full-screen views. */
@RefClass
export class MainView extends BaseView {
  override skinName = "main/prefabs/mainView";
  override isBlockInputEvents = false;
}
