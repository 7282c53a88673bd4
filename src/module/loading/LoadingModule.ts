import { BaseModule } from "@/core/manager/BaseModule";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { UIMgr } from "@/core/manager/UIMgr";
import { ins } from "@/extension/basecore/state";
import { UILayerType } from "@/extension/view/ViewEnums";

/** Loads that the player waits for together. Each tells when it is done, also when it has failed. */
export interface LoadingRequestGroupInfo {
  requests: readonly ((done: () => void) => void)[];
  complete?(): void;
}

/** Covers the game with the loading screen while something big loads. */
@MVCRegister
export class LoadingModule extends BaseModule {
  static get Ins(): LoadingModule {
    return ins(LoadingModule);
  }

  load(group: LoadingRequestGroupInfo): void {
    UIMgr.Ins.open("LoadingView", UILayerType.SideCover, group);
  }
}
