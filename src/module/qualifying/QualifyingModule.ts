import { BaseModule } from "@/core/manager/BaseModule";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { ins } from "@/extension/basecore/state";

/** The ranked season. */
@MVCRegister
export class QualifyingModule extends BaseModule {
  static get Ins(): QualifyingModule {
    return ins(QualifyingModule);
  }

  /** With the challenges left. */
  info: { cBattleTimes: number } | undefined;
  readonly isShowEntrance: boolean = true;
}
