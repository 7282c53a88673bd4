import { configOf } from "@/rules/activity";
import { card, isCardActive } from "@/rules/activity/card";
import { runs } from "../../data/activity/runs";
import type { Player } from "../Player";
import type { World } from "../World";
import { activityData } from "./activities";

const cards = runs.filter(({ rule }) => rule === card);

/** Returns the sum of what a player's running cards add. */
export function cardsAdd(player: Player, world: World, what: "seconds" | "income" | "challenges"): number {
  return cards.reduce((sum, run) => {
    const [config, data] = [configOf(card, run), activityData(card, run.code, player, world)];
    return data && isCardActive({ code: run.code, config, data, now: world.now }) ? sum + config[what] : sum;
  }, 0);
}
