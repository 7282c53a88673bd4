import { fieldOf, FULL, landOf, LANDS, Operation, snowman } from "@/rules/activity/snowman";
import { contributions } from "../activity/contributions";
import { LEFT_TO_ROWS, operations } from "../activity/operations";
import { pick } from "../chance";
import { ErrorCode, refuse } from "../errors";
import { hangUp } from "../modes/hangUp";
import { settle } from "../settle";

/** Throws of a resident for each stage that they have passed. */
const PACE = 1;

export default operations(snowman)({
  ranked: { figure: ({ throws }) => throws, residentPace: PACE },
  detail: (activity) => contributions(activity, (data, member) =>
    data?.throws ?? (activity.world.isResident(member) ? PACE * hangUp(member).record : 0)),
  operate({ config, data, player, rows }, { id, land }) {
    if (land === undefined) return LEFT_TO_ROWS;
    if (!Number.isInteger(land) || Number(land) < 1 || Number(land) > LANDS) return refuse(ErrorCode.BadRequest);
    const { id: landId, snow, level } = landOf(data, Number(land));
    const isFull = snow >= FULL;
    if (id !== (isFull ? Operation.Build : Operation.Throw)) return refuse(ErrorCode.BadRequest);
    const { rewards: prize, target } = fieldOf(config, data);
    const newLevel = isFull ? level + 1 : level;
    const isTargetReached = isFull && newLevel >= target;
    const price = isFull ? [] : rows.find(({ isTry }) => isTry)!.costs!;
    const finds = isFull ? [] : pick(config.finds, ({ weight }) => weight).rewards;
    const settled = settle(player, price, isTargetReached ? prize : finds);
    const otherLands = data.landInfo.filter(([otherId]) => otherId !== landId);
    // A snowman that reaches the target is given away.
    data.landInfo = [...otherLands, [landId, isFull ? 0 : snow + 1, isTargetReached ? 0 : newLevel]];
    if (isFull) data.maxLevel = Math.max(data.maxLevel, newLevel);
    else data.throws++;
    if (isTargetReached) data.placeLevel++;
    return settled;
  },
});
