import { quiz, windowOf } from "@/rules/activity/quiz";
import { operations } from "../activity/operations";
import { ErrorCode, refuse } from "../errors";
import { randomInt } from "../random";

export default operations(quiz)({
  refresh(own) {
    const { winners } = own.data;
    for (const [group, teams] of own.config.groups.entries()) {
      if (own.now >= windowOf(group, own)[1]) winners[group] ??= randomInt(teams.length);
    }
  },
  operate(own, { group, team }) {
    if (group === undefined) return undefined;
    if (typeof group !== "number" || typeof team !== "number" || !own.config.groups[group]?.[team]) return refuse(ErrorCode.BadRequest);
    const [from, to] = windowOf(group, own);
    if (own.now < from || own.now >= to || own.data.votes[group] !== undefined) refuse(ErrorCode.NotReached);
    own.data.votes[group] = team;
    return {};
  },
});
