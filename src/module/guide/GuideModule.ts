import { BaseModule } from "@/core/manager/BaseModule";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { ins } from "@/extension/basecore/state";

/** The tutorial's progress. */
@RefClass
@MVCRegister
export class GuideModule extends BaseModule {
  static get Ins(): GuideModule {
    return ins(GuideModule);
  }

  private info: string | undefined;

  updateGuideInfo(info: string | undefined): void {
    this.info = info;
  }
}
