import { BaseModule } from "@/core/manager/BaseModule";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { ins } from "@/extension/basecore/state";

export enum DecomposeModuleEventType {
  DecomposeRResponse = 0,
  DecomposePreviewResponse = 1,
}

/** Tells screens what became of things that were taken apart. */
@MVCRegister
export class DecomposeModule extends BaseModule {
  static get Ins(): DecomposeModule {
    return ins(DecomposeModule);
  }
}
