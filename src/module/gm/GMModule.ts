import { BaseModule } from "@/core/manager/BaseModule";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { ins } from "@/extension/basecore/state";

/** The developer console. */
@MVCRegister
export class GMModule extends BaseModule {
  static get Ins(): GMModule {
    return ins(GMModule);
  }

  checkOpen(): boolean {
    return false;
  }
}
