import { BaseModule } from "@/core/manager/BaseModule";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { ins } from "@/extension/basecore/state";
import type { EventArgs } from "@/extension/eventListener/Listener";
import type { CommonRankItem_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import { RankingSubType_Ranking_Enum as SubType, type RankingType_Ranking_Enum as RankType } from "@/proxy/proto/RankingProto";

export enum RankEventType {
  /** The request and its reply, which may hold an error. */
  GetRankList = 0,
}

interface RankList {
  err?: number;
  /** The player's own entry. */
  selfRank?: CommonRankItem_GameDef_S2C;
  ranks?: CommonRankItem_GameDef_S2C[];
}

interface RankRequest {
  rankType: RankType;
  rankSubType: SubType;
}

const keyOf = (type: RankType, subType: SubType): number => type + 10000 * subType;
const seconds = (): number => Math.floor(Date.now() / 1000);

/** The leaderboards as last seen. */
@MVCRegister
export class RankModule extends BaseModule {
  static get Ins(): RankModule {
    return ins(RankModule);
  }

  /** With the second in which each was asked for. */
  private readonly lists = new Map<number, RankList & { dt: number }>();

  /** Gives a list that is young enough to the callback. The server ranks nobody yet, so there is no one to ask for others. */
  getRankList(type: RankType, subType = SubType.Zero, cacheTime = 60, callback?: (list: RankList) => void): void {
    const known = this.lists.get(keyOf(type, subType));
    if (known && known.dt + cacheTime > seconds()) callback?.(known);
  }

  /** The list as last seen, however old. */
  getLocalRankList(type: RankType, subType = SubType.Zero): RankList | undefined {
    return this.lists.get(keyOf(type, subType));
  }

  onGetRankListR(reply: RankList, [request, dt, callback]: EventArgs): void {
    const { rankType, rankSubType } = request as RankRequest;
    if (!reply.err) this.lists.set(keyOf(rankType, rankSubType), { ...reply, dt });
    callback?.(reply);
    this.dispatchEvent(RankEventType.GetRankList, request, reply);
  }

  /** The next display asks the server again. */
  clearRankListData(): void {
    this.lists.clear();
  }
}
