import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { careerGift } from "@/rules/activity/careerGift";
import { firstRecharge } from "@/rules/activity/firstRecharge";
import { dataAt } from "../activity/activities";
import { operations } from "../activity/operations";

export default operations(careerGift)({
  refresh({ data, player, world }) {
    data.isLocked = !dataAt(firstRecharge, Act.Newfirstrecharge, player, world)?.lDt;
  },
  /** Each id once: the page closes by their number. */
  took: ({ data }, { id }) => void (data.targeted = [...new Set([...data.targeted, id])]),
});
