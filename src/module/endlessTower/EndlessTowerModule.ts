import { BaseModule } from "@/core/manager/BaseModule";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { ins } from "@/extension/basecore/state";

/** The endless tower. */
@MVCRegister
export class EndlessTowerModule extends BaseModule {
  static get Ins(): EndlessTowerModule {
    return ins(EndlessTowerModule);
  }

  /** With the floors cleared. */
  challengeInfo: { level?: number } | undefined;
}
