import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { UIMgr } from "@/core/manager/UIMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { bind } from "@/extension/view/ResBase";
import { orderOf, pass } from "@/rules/activity/pass";
import { openScreen } from "../../common/openScreen";
import { activity } from "../ActivityConfig";
import { ActivityModule, ActivityModuleEventType } from "../ActivityModule";
import { ActEntranceBgColor } from "../ActEntranceBgColor";
import { ActivityBaseView } from "../base/ActivityBaseView";
import { PassBoard } from "./PassBoard";
import { passEntry, showLevelUp } from "./passEntry";
import { ActView123RewardView } from "./PassOffer";

/** The experience pass, whose level rises by daily tasks. */
@RefClass
export class ActView123 extends bind(ActivityBaseView<typeof pass>, { board: PassBoard, btn_task: CommonButtonComponent }) {
  override addEvents(): void {
    super.addEvents();
    ActivityModule.Ins.dispatchEvent(ActivityModuleEventType.CHANGE_ENTR_BG_COLOR, ActEntranceBgColor.Red);
    this.onPress(this.ui.btn_task, this.openTaskView);
  }

  override draw(): void {
    this.ui.btn_task.node.active = !orderOf(this)!.hidesTasks;
    this.ui.board.data = this;
  }

  openTaskView(): void {
    UIMgr.Ins.close("ActEntranceView");
    openScreen("TaskView", this.code);
  }
}

activity(pass)([123, 124, 125, 50125, 51125, 54125], { ...passEntry(ActView123, ActView123RewardView), onDataUpdate: showLevelUp });
