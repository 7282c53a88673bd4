import { BaseModule } from "@/core/manager/BaseModule";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { ins } from "@/extension/basecore/state";

/** The points that the last battle brought the player and his opponent. */
export interface SeasonBattleExtInfo {
  grade: number;
  tGrade: number;
}

/** The arena of the player's own server. */
@MVCRegister
export class SeasonArenaModule extends BaseModule {
  static get Ins(): SeasonArenaModule {
    return ins(SeasonArenaModule);
  }

  extInfo: SeasonBattleExtInfo | undefined;
}
