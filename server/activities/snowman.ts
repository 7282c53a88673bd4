import { fieldOf, FULL, landOf, LANDS, snowman } from "@/rules/activity/snowman";
import { contributions } from "../activity/contributions";
import { operations } from "../activity/operations";
import { pick } from "../chance";
import { ErrorCode, refuse } from "../errors";
import { hangUp } from "../modes/hangUp";
import { settle } from "../settle";

const PACE = 1;

export default operations(snowman)({
  ranked: { figure: ({ throws }) => throws, perStage: PACE },
  detail: (activity) => contributions(activity, (data, member) =>
    data?.throws ?? (activity.world.isResident(member) ? PACE * hangUp(member).record : 0)),
  operate({ config, data, player, rows }, { id, land }) {
    if (land === undefined) return undefined;
    if (!Number.isInteger(land) || Number(land) < 1 || Number(land) > LANDS) return refuse(ErrorCode.BadRequest);
    const [number, pile, level] = landOf(data, Number(land));
    const isFull = pile >= FULL;
    if (![1, 2].includes(Number(id)) || isFull !== (id === 2)) return refuse(ErrorCode.BadRequest);
    const { rewards: prize, target } = fieldOf(config, data);
    const isReached = isFull && level + 1 >= target;
    const price = isFull ? [] : rows.find(({ isTry }) => isTry)!.costs!;
    const found = isFull ? [] : pick(config.finds, ({ weight }) => weight).rewards;
    const settled = settle(player, price, isReached ? prize : found);
    const next = isReached ? [number, 0, 0] as const : isFull ? [number, 0, level + 1] as const : [number, pile + 1, level] as const;
    data.landInfo = [...data.landInfo.filter(([one]) => one !== number), next];
    if (isFull) data.maxLevel = Math.max(data.maxLevel, level + 1);
    else data.throws++;
    if (isReached) data.placeLevel++;
    return settled;
  },
});
