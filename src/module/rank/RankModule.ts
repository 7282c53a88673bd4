import { BaseModule } from "@/core/manager/BaseModule";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { ins } from "@/extension/basecore/state";
import type { CommonRankItem_GameDef_S2C } from "@/proxy/proto/GameDefProto";

/** The leaderboards as last seen. */
@MVCRegister
export class RankModule extends BaseModule {
  static get Ins(): RankModule {
    return ins(RankModule);
  }

  private readonly lists = new Map<number, CommonRankItem_GameDef_S2C[]>();

  /** The next display asks the server again. */
  clearRankListData(): void {
    this.lists.clear();
  }

  override onExitGame(): void {
    this.clearRankListData();
  }
}
