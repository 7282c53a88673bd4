import type * as Proto from "@/proxy/proto/SeasonArenaProto";
import { ArenaEventType, type PointsArena } from "./PointsArena";

/** Handlers for replies that both arenas share. */
export const arenaReplies = (arena: () => PointsArena) => ({
  ChallengeRResponse: (reply: Proto.ChallengeR_SeasonArena_S2C) => {
    const { grade = 0, tGrade = 0, info, chalList } = reply;
    arena().extInfo = { grade, tGrade };
    arena().updateInfo(info);
    arena().updateRivals(chalList);
  },
  RefreshRResponse({ chalList }: Proto.RefreshR_SeasonArena_S2C): void {
    arena().updateRivals(chalList);
    arena().dispatchEvent(ArenaEventType.RefreshRResponse);
  },
  BuyChallengeCountRResponse: ({ info }: Proto.BuyChallengeCountR_SeasonArena_S2C) => arena().updateInfo(info),
  GetBattleRecordRResponse: ({ records }: Proto.GetBattleRecordR_SeasonArena_S2C) => arena().updateRecords(records),
});
