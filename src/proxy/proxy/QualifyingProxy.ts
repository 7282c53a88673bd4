import { QualifyingModule } from "@/module/qualifying/QualifyingModule";
import * as QualifyingProto from "../proto/QualifyingProto";
import { proxy } from "../proxy";

const update = ({ player }: { player?: QualifyingProto.SPlayer_Qualifying_S2C }): void => QualifyingModule.Ins.updateInfo(player);

export class QualifyingProxy extends proxy("Qualifying", QualifyingProto, {
  GetClientInfoRResponse({ player, areaId, areas, thumbsUpRecord }) {
    const season = QualifyingModule.Ins;
    season.updateInfo(player);
    season.updateArea(areaId);
    season.updateAreaTotalNum(areas);
    season.updateAddHistoryList(thumbsUpRecord);
  },

  StartMatchRResponse: ({ rival, player }) => QualifyingModule.Ins.onMatched(rival, player),
  BuyBattleTimesRResponse: update,
  ReceiveBattleTimesRewardRResponse: update,
  ReceiveHLevelRewardRResponse: update,
  ReceiveHangUpRewardsRResponse: update,
  GetRankByAreaIdRResponse: (ranks, [area]) => QualifyingModule.Ins.onAreaRanks(area, ranks),

  ThumbsUpPlayerRResponse: ({ thumbsUpRecord, rankThumbsUpRecordMap }, args) =>
    QualifyingModule.Ins.updateAddInfo(thumbsUpRecord, rankThumbsUpRecordMap, args),
}) {}
