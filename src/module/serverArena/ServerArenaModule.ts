import { BaseModule } from "@/core/manager/BaseModule";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { ins } from "@/extension/basecore/state";
import type { SeasonBattleExtInfo } from "../season_arena/SeasonArenaModule";

/** The arena across servers. */
@MVCRegister
export class ServerArenaModule extends BaseModule {
  static get Ins(): ServerArenaModule {
    return ins(ServerArenaModule);
  }

  extInfo: SeasonBattleExtInfo | undefined;
}
