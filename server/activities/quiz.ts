import { quiz, votingTimeOf } from "@/rules/activity/quiz";
import { LEFT_TO_ROWS, operations } from "../activity/operations";
import { ErrorCode, refuse } from "../errors";
import { randomInt } from "../random";

export default operations(quiz)({
  refresh(activity) {
    const { winners } = activity.data;
    for (const [group, teams] of activity.config.groups.entries()) {
      if (activity.now >= votingTimeOf(group, activity).to) winners[group] ??= randomInt(teams.length);
    }
  },
  operate(activity, { group, team }) {
    if (group === undefined) return LEFT_TO_ROWS;
    const { config: { groups }, data: { votes }, now } = activity;
    if (typeof group !== "number" || typeof team !== "number" || !groups[group]?.[team]) return refuse(ErrorCode.BadRequest);
    const { from, to } = votingTimeOf(group, activity);
    if (now < from || now >= to || votes[group] !== undefined) refuse(ErrorCode.NotReached);
    votes[group] = team;
    return {};
  },
});
