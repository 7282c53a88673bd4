import { type Order, orderOf, pass, type PassData } from "@/rules/activity/pass";
import { operations, type Own } from "../activity/operations";
import { reached } from "../deeds";
import type { Player } from "../Player";

/** With how much experience of its kind the pass has counted. */
type Kept = PassData & { counted: number };

const gained = (player: Player, { exp }: Order): number => player.holdings.exps?.[exp] ?? 0;

export default operations(pass)({
  begin({ config, now: triggerDt, player }) {
    const data: PassData = { triggerDt, orderCode: 1, level: 0, exp: 0, isPurchase: false, rechargeLevel: 0, targeted: [] };
    const order = orderOf({ config, data })!;
    return { ...data, rechargeLevel: order.goods, counted: gained(player, order) } as PassData;
  },

  refresh(own) {
    const data = own.data as Kept;
    const order = orderOf(own)!;
    if (order.reached) return void (data.level = Math.min(reached(own.player, order.reached) ?? 0, order.last));
    const all = gained(own.player, order);
    data.exp += all - data.counted;
    data.counted = all;
    for (let need = order.expAfter(data.level); need && data.exp >= need; need = order.expAfter(data.level)) {
      data.exp -= need;
      data.level++;
    }
  },

  took(own, { id, of }, num) {
    const { data } = own;
    if (of === "track") {
      if (!data.isPurchase) rise(own, orderOf(own)!.granted);
      data.isPurchase = true;
    } else if (of === "levels") rise(own, num);
    else {
      let taken = data.targeted.find(({ level }) => level === id);
      if (!taken) data.targeted.push((taken = { level: id }));
      taken[of === "free" ? "isFreeTarget" : "isBuyTarget"] = true;
      // Where nothing is free, that has been had, too.
      if (!own.rows.some((row) => row.id === id && row.of === "free")) taken.isFreeTarget = true;
    }
  },
});

function rise(own: Own<typeof pass>, levels: number): void {
  own.data.level = Math.min(own.data.level + levels, orderOf(own)!.last);
}
