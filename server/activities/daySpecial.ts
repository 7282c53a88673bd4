import { daySpecial } from "@/rules/activity/daySpecial";
import { operations } from "../activity/operations";

export default operations(daySpecial)({
  onClaim({ data, config }, { id }) {
    if (id === config.t_const.specialIdFree) data.specialNum++;
    data.giftMap.push(id);
  },
});
