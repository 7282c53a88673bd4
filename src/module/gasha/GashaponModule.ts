import { BaseModule } from "@/core/manager/BaseModule";
import { JumpMgr } from "@/core/manager/JumpMgr";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { ins } from "@/extension/basecore/state";
import { MODULE_Common_Enum as Module } from "@/proxy/proto/CommonProto";
import { openScreen } from "../common/openScreen";

const jumpToGashaponView = (): void => openScreen("GashaponMainView");

/** The pet shop, where heroes are recruited. */
@MVCRegister
export class GashaponModule extends BaseModule {
  static get Ins(): GashaponModule {
    return ins(GashaponModule);
  }

  override onEnterGame(): void {
    JumpMgr.Ins.addModuleJumpConfig(Module.HeroGaCha, jumpToGashaponView);
  }
}
