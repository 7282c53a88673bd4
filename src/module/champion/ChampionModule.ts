import { BaseModule } from "@/core/manager/BaseModule";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { ins } from "@/extension/basecore/state";

/** The climb of the tower of glory. */
@MVCRegister
export class ChampionModule extends BaseModule {
  static get Ins(): ChampionModule {
    return ins(ChampionModule);
  }

  /** The floor that the player fights for next. */
  championInfo: { id: number } | undefined;

  override onExitGame(): void {
    this.championInfo = undefined;
  }
}
