import { BaseModule } from "@/core/manager/BaseModule";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { ins } from "@/extension/basecore/state";

/** The defence of the canyon. */
@MVCRegister
export class CanyonModule extends BaseModule {
  static get Ins(): CanyonModule {
    return ins(CanyonModule);
  }

  stageInfo: { stageId?: number } | undefined;

  override onExitGame(): void {
    this.stageInfo = undefined;
  }
}
