import { BaseModule } from "@/core/manager/BaseModule";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { ins } from "@/extension/basecore/state";
import type { Carries } from "@/extension/eventListener/Listener";
import type { DecomposePreviewR_Decompose_S2C, DecomposeR_Decompose_S2C } from "@/proxy/proto/DecomposeProto";

export enum DecomposeModuleEventType {
  DecomposeRResponse = 0,
  DecomposePreviewResponse = 1,
}

/** Tells screens the results of taking things apart. */
@MVCRegister
export class DecomposeModule extends BaseModule {
  static get Ins(): DecomposeModule {
    return ins(DecomposeModule);
  }

  declare readonly events: Carries<DecomposeModuleEventType, {
    [DecomposeModuleEventType.DecomposeRResponse]: [reply: DecomposeR_Decompose_S2C];
    [DecomposeModuleEventType.DecomposePreviewResponse]: [reply: DecomposePreviewR_Decompose_S2C];
  }>;
}
