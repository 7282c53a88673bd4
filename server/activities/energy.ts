import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { energy } from "@/rules/activity/race";
import { LEFT_TO_ROWS, operations } from "../activity/operations";
import { countDeed } from "../deeds";
import { ErrorCode, refuse } from "../errors";
import { settle } from "../settle";

/** Energy for what players do. */
const ENERGY: Partial<Record<When, number>> = { [When.LoginDay]: 5, [When.ReceiveHangUpRewardTimes]: 1, [When.HangUpChallengeTimes]: 1 };
/** Unclaimed energy doesn't grow beyond this. */
const MAX_DUE = 20;

export default operations(energy)({
  onDeed({ data }, kind, num) {
    data.due = Math.min(data.due + num * (ENERGY[kind] ?? 0), MAX_DUE);
  },
  onClaim({ data }) {
    data.due = 0;
  },
  operate({ config: { item }, player, world }, { num, code }) {
    if (code !== undefined) return LEFT_TO_ROWS;
    if (typeof num !== "number" || !Number.isSafeInteger(num) || num < 1) return refuse(ErrorCode.BadRequest);
    const settled = settle(player, [[Entity.EEntityTypeItem, item, num]]);
    countDeed({ player, world }, When.ActivityCommonStandard, num);
    return settled;
  },
});
