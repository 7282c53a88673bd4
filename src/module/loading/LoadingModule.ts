import { BaseModule } from "@/core/manager/BaseModule";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { ins } from "@/extension/basecore/state";
import { UILayerType } from "@/extension/view/ViewEnums";
import { openScreen } from "../common/openScreen";

/** Loads behind one loading screen. Each calls `done` when it has ended, even if it failed. */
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
    openScreen("LoadingView", group, UILayerType.SideCover);
  }
}
