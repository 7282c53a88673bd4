import { BaseModule } from "@/core/manager/BaseModule";
import { JumpMgr } from "@/core/manager/JumpMgr";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { ins } from "@/extension/basecore/state";
import { MODULE_Common_Enum as Module } from "@/proxy/proto/CommonProto";
import { openMode } from "../entrance/PveEntranceConfig";

const jumpToCanyonView = (): void => openMode("CanyonMainView");

/** The defence of the canyon. */
@MVCRegister
export class CanyonModule extends BaseModule {
  static get Ins(): CanyonModule {
    return ins(CanyonModule);
  }

  stageInfo: { stageId?: number } | undefined;

  override onEnterGame(): void {
    JumpMgr.Ins.addModuleJumpConfig(Module.Canyon, jumpToCanyonView);
  }
}
