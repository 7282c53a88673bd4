import { UIMgr } from "@/core/manager/UIMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { BaseView } from "@/core/view/BaseView";
import { whenWhole } from "@/core/view/whenWhole";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { TimeMgr } from "@/extension/time/TimeMgr";

const SECONDS = 1;
/** Seconds for its picture to come. */
const PATIENCE = 3;

/** The first thing to see, until the login screen stands behind it. */
@RefClass
export class SplashScreenView extends BaseView {
  override skinName = "login/prefabs/view/login/splashScreenView";
  override isPlayDefaultCloseSound = false;
  override ignoreWidgetTopAdjust = true;
  override ignoreWidgetBottomAdjust = true;

  override addEvents(): void {
    PopMgr.Ins.hold();
    this.undo(() => PopMgr.Ins.release());
    this.undo(whenWhole([this.root], () => {
      const { timestamp, realTime } = TimeMgr.Ins;
      this.every(0, () => {
        // Slow frames count for less than they last.
        const shown = Math.max(TimeMgr.Ins.timestamp - timestamp, TimeMgr.Ins.realTime - realTime);
        if (shown >= SECONDS && UIMgr.Ins.isOpenAndShowed("LoginView")) this.close();
      });
    }, PATIENCE));
  }
}
