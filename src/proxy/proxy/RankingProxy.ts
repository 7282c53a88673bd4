import { RankModule } from "@/module/rank/RankModule";
import * as RankingProto from "../proto/RankingProto";
import { proxy } from "../proxy";

export class RankingProxy extends proxy("Ranking", RankingProto, {
  GetCommonRankRResponse: (reply, args) => RankModule.Ins.onGetRankListR(reply, args),
  /** Whoever looks again asks again. */
  CommonRankPPush: ({ rankType = 0, rankSubType }) => void RankModule.Ins.clearLocalRankList(rankType, rankSubType),
}, ["GetCommonRankR"]) {}
