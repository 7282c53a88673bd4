import { BaseModule } from "@/core/manager/BaseModule";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { ins } from "@/extension/basecore/state";

/** The ruins with their new challenges every day. */
@MVCRegister
export class DailyFortressModule extends BaseModule {
  static get Ins(): DailyFortressModule {
    return ins(DailyFortressModule);
  }

  /** Challenges left today. */
  cTimes = 0;
}
