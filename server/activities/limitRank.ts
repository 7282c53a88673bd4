import { RankingType_Ranking_Enum as RankType } from "@/proxy/proto/RankingProto";
import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { limitRank } from "@/rules/activity/limitRank";
import { operations } from "../activity/operations";

/** What each board counts. */
const COUNTED: Partial<Record<When, RankType>> = {
  [When.HighGashaponTimes]: RankType.RankingTypeRecruit7Day,
  [When.CrystalTowerOpenTowerBox]: RankType.RankingTypeColour7Day,
};

export default operations(limitRank)({
  ranked: {
    figure: ({ counts }, board) => counts[board],
    least: (board, config) => config.find(({ rankType }) => rankType === board)?.threshold,
    residentPace: 2,
  },
  onDeed({ data }, kind, num) {
    const board = COUNTED[kind];
    if (board) data.counts[board] = (data.counts[board] ?? 0) + num;
  },
});
