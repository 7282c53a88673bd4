import { BaseView } from "@/core/view/BaseView";
import type { GameLabel } from "@/extension/game/GameLabel";
import type { AnyRule } from "@/rules/activity";
import { ActivityModule, ActivityModuleEventType } from "../ActivityModule";
import { ActEntranceBgColor } from "../ActEntranceBgColor";
import { activityPage } from "./ActivityPage";

/** A page in the window of an entrance. */
export abstract class ActivityBaseView<R extends AnyRule> extends activityPage(BaseView)<R> {
  override addEvents(): void {
    super.addEvents();
    ActivityModule.Ins.dispatchEvent(ActivityModuleEventType.CHANGE_ENTR_BG_COLOR, ActEntranceBgColor.LightBrown);
    ActivityModule.Ins.dispatchEvent(ActivityModuleEventType.CHANGECOST, this.code);
  }

  override decorateTitle(label: GameLabel): void {
    label.string = "";
    super.decorateTitle(label);
    label.node.setPosition(129, 20);
  }
}
