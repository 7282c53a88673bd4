import type { EventArgs } from "@/extension/eventListener/Listener";
import { type Answer, EntityDataParser, settleAnswer } from "@/module/common/entites/EntityDataParser";
import { QualifyingModule } from "@/module/qualifying/QualifyingModule";
import * as QualifyingProto from "../proto/QualifyingProto";
import { callBack, proxy } from "../proxy";

const update = (reply: Answer & { player?: QualifyingProto.SPlayer_Qualifying_S2C }, args: EventArgs): void =>
  settleAnswer(reply, () => {
    QualifyingModule.Ins.updateInfo(reply.player);
    callBack(reply, args);
  });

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

  ThumbsUpPlayerRResponse({ clientReward, thumbsUpRecord, rankThumbsUpRecordMap }, args) {
    EntityDataParser.Ins.handleClientRewardAndCost(clientReward);
    QualifyingModule.Ins.updateAddInfo(thumbsUpRecord, rankThumbsUpRecordMap, args);
  },
}) {}
