import { RankModule } from "@/module/rank/RankModule";
import * as RankingProto from "../proto/RankingProto";
import { proxy } from "../proxy";

export class RankingProxy extends proxy("Ranking", RankingProto, {
  GetCommonRankRResponse: (reply, args) => RankModule.Ins.onGetRankListR(reply, args),
  /** Clears the cached list, so that the next look requests it again. */
  CommonRankPPush({ rankType = 0, rankSubType }) {
    RankModule.Ins.clearLocalRankList(rankType, rankSubType);
  },
}, { receiveErr: ["GetCommonRankR"] }) {}
