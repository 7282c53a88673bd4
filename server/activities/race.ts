import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import type { DataOf } from "@/rules/activity";
import { race } from "@/rules/activity/race";
import { contributions } from "../activity/contributions";
import { operations } from "../activity/operations";
import { hangUp } from "../modes/hangUp";
import type { Player } from "../Player";
import type { World } from "../World";

/** Miles for a piece of energy. */
const STRIDE = 10;

/** Miles of a resident for each stage that they have passed. */
const PACE = 12;
const milesOf = (data: DataOf<typeof race> | undefined, player: Player, world: World): number =>
  data?.mileage ?? (world.isResident(player) ? PACE * hangUp(player).record : 0);

export default operations(race)({
  ranked: { figure: ({ mileage }) => mileage, residentPace: PACE },
  onDeed({ data }, kind, num) {
    if (kind === When.ActivityCommonStandard) data.mileage += STRIDE * num;
  },
  detail: (activity) => contributions(activity, (data, member) => milesOf(data, member, activity.world)),
});
