import { UIMgr } from "@/core/manager/UIMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { BaseView } from "@/core/view/BaseView";
import { whenWhole } from "@/core/view/whenWhole";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { bind } from "@/extension/view/ResBase";
import { learnLanguage } from "./learnLanguage";

const LEAST_SECONDS = 1;
/** Most seconds to wait for the pictures. */
const LOAD_TIMEOUT_SECONDS = 3;

/** The first screen, shown until the login screen is ready behind it. */
@RefClass
export class SplashScreenView extends bind(BaseView, { words: Node }) {
  override skinName = "login/prefabs/view/login/splashScreenView";
  override isPlayDefaultCloseSound = false;
  override ignoreWidgetTopAdjust = true;
  override ignoreWidgetBottomAdjust = true;

  override addEvents(): void {
    // The pictures show at once; words and the login screen wait for the language.
    let hasLanguage = false;
    learnLanguage(() => {
      hasLanguage = true;
      this.ui.words.active = true;
    });
    PopMgr.Ins.hold();
    this.undo(() => PopMgr.Ins.release());
    this.undo(whenWhole([this.root], () => {
      const { timestamp, realTime } = TimeMgr.Ins;
      this.every(0, () => {
        // The game's clock runs late after slow frames.
        const shownSeconds = Math.max(TimeMgr.Ins.timestamp - timestamp, TimeMgr.Ins.realTime - realTime);
        if (hasLanguage && shownSeconds >= LEAST_SECONDS && UIMgr.Ins.isOpenAndShowed("LoginView")) this.close();
      });
    }, LOAD_TIMEOUT_SECONDS));
  }
}
