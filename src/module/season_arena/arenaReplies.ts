import type { EventArgs } from "@/extension/eventListener/Listener";
import type * as Proto from "@/proxy/proto/SeasonArenaProto";
import { callBack } from "@/proxy/proxy";
import { settleAnswer } from "../common/entites/EntityDataParser";
import { ArenaEventType, type PointsArena } from "./PointsArena";

/** What both arenas do on the replies that they share. */
export const arenaReplies = (arena: () => PointsArena) => ({
  ChallengeRResponse: (reply: Proto.ChallengeR_SeasonArena_S2C) =>
    settleAnswer(reply, () => {
      const { grade = 0, tGrade = 0, info, chalList } = reply;
      arena().extInfo = { grade, tGrade };
      arena().updateInfo(info);
      arena().updateRivals(chalList);
    }),
  RefreshRResponse({ chalList }: Proto.RefreshR_SeasonArena_S2C): void {
    arena().updateRivals(chalList);
    arena().dispatchEvent(ArenaEventType.RefreshRResponse);
  },
  BuyChallengeCountRResponse: (reply: Proto.BuyChallengeCountR_SeasonArena_S2C, args: EventArgs) =>
    settleAnswer(reply, () => {
      arena().updateInfo(reply.info);
      callBack(reply, args);
    }),
  GetBattleRecordRResponse: ({ records }: Proto.GetBattleRecordR_SeasonArena_S2C) => arena().updateRecords(records),
});
