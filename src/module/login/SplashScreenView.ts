import { UIMgr } from "@/core/manager/UIMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { BaseView } from "@/core/view/BaseView";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { TimeMgr } from "@/extension/time/TimeMgr";

const SECONDS = 1.2;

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
    let left = SECONDS;
    const check = TimeMgr.Ins.callInterval(0.1, () => {
      left -= 0.1;
      if (left <= 0 && UIMgr.Ins.isOpenAndShowed("LoginView")) this.close();
    });
    this.undo(() => TimeMgr.Ins.remove(check));
  }
}
