import { favours, intimacyOf } from "@/rules/activity/favours";
import { operations } from "../activity/operations";
import { tally } from "../activity/tally";
import { ErrorCode, refuse } from "../errors";
import { settle } from "../settle";

export default operations(favours)({
  operate({ config, data, player }, { id, itemId }) {
    const [hero, gifts, steps] = config.find(([one]) => one === id) ?? refuse(ErrorCode.BadRequest);
    const [gift, liked] = gifts.find(([[, code]]) => code === itemId) ?? refuse(ErrorCode.BadRequest);
    const before = intimacyOf(data, hero);
    const reached = steps.filter(([, intimacy]) => before < intimacy && intimacy <= before + liked);
    const settled = settle(player, [gift], reached.flatMap(([rewards]) => rewards));
    tally(data, { id: hero }, { intimacy: liked });
    return settled;
  },
});
