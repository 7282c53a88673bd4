import { Answers } from "@/core/manager/Answers";
import { BaseModule } from "@/core/manager/BaseModule";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { ins } from "@/extension/basecore/state";
import type { Carries, EventArgs } from "@/extension/eventListener/Listener";
import type { SentRequest } from "@/extension/socket/SentRequest";
import {
  type GetCommonRank_Ranking_C2S as RankRequest, type GetCommonRankR_Ranking_S2C as RankReply, RankingSubType_Ranking_Enum as SubType,
  type RankingType_Ranking_Enum as RankType,
} from "@/proxy/proto/RankingProto";
import { RankingProxy } from "@/proxy/proxy/RankingProxy";

export enum RankEventType {
  /** The request and its reply, which may hold an error. */
  GetRankList = 0,
}

/** A leaderboard, or an error. */
export type RankList = Partial<RankReply>;

const keyOf = (type = 0, subType: number = SubType.Zero): number => type + 10000 * subType;
const seconds = (): number => Math.floor(Date.now() / 1000);

/** Loads leaderboards and caches them. */
@MVCRegister
export class RankModule extends BaseModule {
  static get Ins(): RankModule {
    return ins(RankModule);
  }

  declare readonly events: Carries<RankEventType, { [RankEventType.GetRankList]: [request: RankRequest, reply: RankList] }>;

  /** Cached boards, with the time of their request in seconds. */
  private readonly lists = new Answers<RankList, number>();

  /** Passes a board to the callback: the cached one if it was requested less than `cacheTime` seconds ago, else a new one. */
  getRankList(
    rankType: RankType, rankSubType: number = SubType.Zero, cacheTime = 60, callback?: (list: RankList) => void,
  ): SentRequest | undefined {
    const cachedList = this.lists.get(keyOf(rankType, rankSubType), (time) => time + cacheTime > seconds());
    if (cachedList) {
      callback?.(cachedList);
      return undefined;
    }
    const request = { rankType, rankSubType };
    return RankingProxy.Ins.GetCommonRankRequest(request, [request, seconds(), callback]);
  }

  /** The board as last seen, however old. */
  getLocalRankList(rankType: RankType, rankSubType?: number): RankList | undefined {
    return this.lists.get(keyOf(rankType, rankSubType));
  }

  onGetRankListR(reply: RankList, [request, dt, callback]: EventArgs): void {
    if (!request) return;
    const { rankType, rankSubType } = request as RankRequest;
    const { err, selfRank, ranks, subKey } = reply;
    if (err) this.log("获取排行榜失败 params: ", request, "  s2c: ", reply);
    else this.lists.set(keyOf(rankType, rankSubType), { selfRank, ranks, subKey }, dt as number);
    callback?.(reply);
    this.dispatchEvent(RankEventType.GetRankList, request, reply);
  }

  /** Removes and returns the cached board. */
  clearLocalRankList(rankType: RankType, rankSubType?: number): RankList | undefined {
    const key = keyOf(rankType, rankSubType);
    const cachedList = this.lists.get(key);
    this.lists.delete(key);
    return cachedList;
  }

  clearRankListData(): void {
    this.lists.clear();
  }
}
