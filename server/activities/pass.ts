import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { isClaimable } from "@/rules/activity";
import { levelOf, orderOf, pass, type PassData, type PassRow, type PassState } from "@/rules/activity/pass";
import { taskPass } from "@/rules/activity/taskPass";
import { operations, type PlayerActivity } from "../activity/operations";
import { figureOf } from "../deeds";
import type { Player } from "../Player";

/** `counted` is the player's experience that the pass already has. */
type Kept = PassData & { counted: number };

const gained = (player: Player, { exp }: { exp: number }): number => player.holdings.exps?.[exp] ?? 0;

const newest = ({ orders }: PassState["config"]): number => orders.at(-1)!.code;

const hooks = {
  firstData(run: Pick<PlayerActivity<typeof pass>, "code" | "config" | "now" | "player">): Partial<Kept> {
    const { code, config, now: triggerDt, player } = run;
    const orderCode = newest(config);
    return { triggerDt, orderCode, counted: gained(player, orderOf({ code, config, data: { ...pass.initialData, orderCode } })!) };
  },

  refresh(activity: PlayerActivity<typeof pass>): void {
    const data = activity.data as Kept;
    // Players who have paid keep their order; others get the newest.
    if (!data.isPurchase) data.orderCode = newest(activity.config);
    if (activity.code === Number(Act.HangUpSystemWarOrder)) {
      const { levels } = activity.config.orders[data.orderCode - 1]!;
      data.rewardsConfs = levels.map(({ level, free, paid, isBig }) => [level, free, paid, isBig]);
    }
    const order = orderOf(activity)!;
    data.rechargeLevel = order.goods;
    if (order.reached) return void (data.level = Math.min(figureOf(activity.player, order.reached) ?? 0, order.last));
    const all = gained(activity.player, order);
    data.exp += all - data.counted;
    data.counted = all;
    for (let need = order.expAfter(data.level); need && data.exp >= need; need = order.expAfter(data.level)) {
      data.exp -= need;
      data.level++;
    }
  },

  onClaim(activity: PlayerActivity<typeof pass>, { id, kind }: PassRow, num: number): void {
    const { data } = activity;
    if (kind === "track") {
      if (!data.isPurchase) rise(activity, orderOf(activity)!.granted);
      data.isPurchase = true;
    } else if (kind === "levels") rise(activity, num);
    else {
      let taken = data.targeted.find((one) => levelOf(one) === id);
      if (!taken) data.targeted.push((taken = activity.code === Number(Act.CanyonWarOrder) ? { code: id } : { level: id }));
      taken[kind === "free" ? "isFreeTarget" : "isBuyTarget"] = true;
      // Without a free reward, that counts as taken, too.
      if (!activity.rows.some((row) => row.id === id && row.kind === "free")) taken.isFreeTarget = true;
    }
  },
};

export default [
  operations(pass)(hooks),
  operations(taskPass)({
    ...hooks,
    tasks: ({ config: { tasks } }) => tasks.map(({ code, when }) => [code, when]),
    /** Code 0 claims all levels; tasks are claimed one by one. */
    operate: ({ rows }, { code }) => (code === 0 ? rows.filter((row) => row.kind !== "task" && isClaimable(row)) : undefined),
    onClaim(activity, row, num) {
      if (row.kind === "task") activity.data.tasks.find(({ code }) => code === row.id)!.targeted = true;
      else hooks.onClaim(activity, row, num);
    },
  }),
];

function rise(activity: PlayerActivity<typeof pass>, levels: number): void {
  activity.data.level = Math.min(activity.data.level + levels, orderOf(activity)!.last);
}
