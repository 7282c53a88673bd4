import { BaseModule } from "@/core/manager/BaseModule";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { ins } from "@/extension/basecore/state";
import type { AbyssMazeGameStatus_AbyssMaze_Enum } from "@/proxy/proto/AbyssMazeProto";

/** The maze of the abyss. */
@MVCRegister
export class MineClearanceModule extends BaseModule {
  static get Ins(): MineClearanceModule {
    return ins(MineClearanceModule);
  }

  private moduleData: { status: AbyssMazeGameStatus_AbyssMaze_Enum } | undefined;

  /** None before the server has told. */
  getModuleData(): typeof this.moduleData {
    return this.moduleData;
  }
}
