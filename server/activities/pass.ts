import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { isClaimable } from "@/rules/activity";
import { levelOf, orderOf, pass, type PassData, type PassRow, type PassState } from "@/rules/activity/pass";
import { taskPass } from "@/rules/activity/taskPass";
import { LEFT_TO_ROWS, operations, type PlayerActivity } from "../activity/operations";
import { figureOf } from "../deeds";
import type { Player } from "../Player";

interface SavedPass extends PassData {
  /** The player's experience that the pass already has. */
  counted: number;
}

/** Returns all experience that a player has gained of the kind that advances an order. */
const expOf = (player: Player, { exp: kind }: { exp: number }): number => player.holdings.exps?.[kind] ?? 0;

const newestCode = ({ orders }: PassState["config"]): number => orders.at(-1)!.code;

/** Returns the record of what has been claimed of a level, which is added if it's missing. */
function claimOf({ code, data: { targeted } }: PlayerActivity<typeof pass>, level: number): PassData["targeted"][number] {
  const known = targeted.find((claim) => levelOf(claim) === level);
  if (known) return known;
  // The canyon's pass calls a level `code`.
  const claim = code === Number(Act.CanyonWarOrder) ? { code: level } : { level };
  targeted.push(claim);
  return claim;
}

const hooks = {
  firstData(run: Pick<PlayerActivity<typeof pass>, "code" | "config" | "now" | "player">): Partial<SavedPass> {
    const { code, config, now: triggerDt, player } = run;
    const orderCode = newestCode(config);
    const order = orderOf({ code, config, data: { ...pass.initialData, orderCode } })!;
    return { triggerDt, orderCode, counted: expOf(player, order) };
  },

  refresh(activity: PlayerActivity<typeof pass>): void {
    const data = activity.data as SavedPass;
    // Players who have paid keep their order; others get the newest.
    if (!data.isPurchase) data.orderCode = newestCode(activity.config);
    // This pass sends its levels with its data.
    if (activity.code === Number(Act.HangUpSystemWarOrder)) {
      const { levels } = activity.config.orders[data.orderCode - 1]!;
      data.rewardsConfs = levels.map(({ level, free, paid, isBig }) => [level, free, paid, isBig]);
    }
    const order = orderOf(activity)!;
    data.rechargeLevel = order.goods;
    if (order.reached) {
      data.level = Math.min(figureOf(activity.player, order.reached) ?? 0, order.last);
      return;
    }
    const exp = expOf(activity.player, order);
    data.exp += exp - data.counted;
    data.counted = exp;
    let neededExp = order.expAfter(data.level);
    while (neededExp && data.exp >= neededExp) {
      data.exp -= neededExp;
      data.level++;
      neededExp = order.expAfter(data.level);
    }
  },

  onClaim(activity: PlayerActivity<typeof pass>, { id, kind }: PassRow, num: number): void {
    const { data } = activity;
    if (kind === "track") {
      if (!data.isPurchase) addLevels(activity, orderOf(activity)!.granted);
      data.isPurchase = true;
    } else if (kind === "levels") addLevels(activity, num);
    else {
      const claim = claimOf(activity, id);
      const hasFreeReward = activity.rows.some((row) => row.id === id && row.kind === "free");
      if (kind === "paid") claim.isBuyTarget = true;
      // Without a free reward, that counts as claimed, too.
      if (kind === "free" || !hasFreeReward) claim.isFreeTarget = true;
    }
  },
};

export default [
  operations(pass)(hooks),
  operations(taskPass)({
    ...hooks,
    tasks: ({ config: { tasks } }) => tasks.map(({ code, when }) => [code, when]),
    /** Code 0 claims all levels; tasks are claimed one by one. */
    operate: ({ rows }, { code }) => (code === 0 ? rows.filter((row) => row.kind !== "task" && isClaimable(row)) : LEFT_TO_ROWS),
    onClaim(activity, row, num) {
      if (row.kind === "task") activity.data.tasks.find(({ code }) => code === row.id)!.targeted = true;
      else hooks.onClaim(activity, row, num);
    },
  }),
];

function addLevels(activity: PlayerActivity<typeof pass>, levels: number): void {
  activity.data.level = Math.min(activity.data.level + levels, orderOf(activity)!.last);
}
