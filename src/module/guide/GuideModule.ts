import { BaseModule } from "@/core/manager/BaseModule";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { ins } from "@/extension/basecore/state";

export enum GuideModuleEventType {
  /** The progress has arrived. */
  Inited = 0,
}

/** The player's way through the tutorial. */
@MVCRegister
export class GuideModule extends BaseModule {
  static get Ins(): GuideModule {
    return ins(GuideModule);
  }

  /** The progress as the server keeps it. */
  guideInfo = "";

  updateGuideInfo(info = ""): void {
    this.guideInfo = info;
    this.dispatchEvent(GuideModuleEventType.Inited);
  }

  override onExitGame(): void {
    this.guideInfo = "";
  }
}
