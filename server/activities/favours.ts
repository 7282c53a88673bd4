import { favours, intimacyOf } from "@/rules/activity/favours";
import { operations } from "../activity/operations";
import { tally } from "../activity/tally";
import { ErrorCode, refuse } from "../errors";
import { settle } from "../settle";

export default operations(favours)({
  operate({ config, data, player }, { id, itemId }) {
    const { hero, gifts, steps } = config.find((goddess) => goddess.hero === id) ?? refuse(ErrorCode.BadRequest);
    const { gift, intimacy } = gifts.find(({ gift: [, code] }) => code === itemId) ?? refuse(ErrorCode.BadRequest);
    const previousIntimacy = intimacyOf(data, hero);
    const reachedSteps = steps.filter((step) => previousIntimacy < step.intimacy && step.intimacy <= previousIntimacy + intimacy);
    const settled = settle(player, [gift], reachedSteps.flatMap(({ rewards }) => rewards));
    tally(data, { id: hero }, { intimacy });
    return settled;
  },
});
