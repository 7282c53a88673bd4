import { UIMgr } from "@/core/manager/UIMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { BaseView } from "@/core/view/BaseView";
import { whenWhole } from "@/core/view/whenWhole";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { bind } from "@/extension/view/ResBase";
import { learnLanguage } from "./learnLanguage";

const SECONDS = 1;
/** Seconds for its picture to come. */
const PATIENCE = 3;

/** The first thing to see, until the login screen stands behind it. */
@RefClass
export class SplashScreenView extends bind(BaseView, { words: Node }) {
  override skinName = "login/prefabs/view/login/splashScreenView";
  override isPlayDefaultCloseSound = false;
  override ignoreWidgetTopAdjust = true;
  override ignoreWidgetBottomAdjust = true;

  override addEvents(): void {
    // Its pictures don't wait for the player's language. The login screen does, behind it.
    let isLearnt = false;
    learnLanguage(() => (isLearnt = this.ui.words.active = true));
    PopMgr.Ins.hold();
    this.undo(() => PopMgr.Ins.release());
    this.undo(whenWhole([this.root], () => {
      const { timestamp, realTime } = TimeMgr.Ins;
      this.every(0, () => {
        // Slow frames count for less than they last.
        const shown = Math.max(TimeMgr.Ins.timestamp - timestamp, TimeMgr.Ins.realTime - realTime);
        if (isLearnt && shown >= SECONDS && UIMgr.Ins.isOpenAndShowed("LoginView")) this.close();
      });
    }, PATIENCE));
  }
}
