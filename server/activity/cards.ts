import { configOf } from "@/rules/activity";
import { card, isCardActive } from "@/rules/activity/card";
import { runs } from "../../data/activity/runs";
import type { Player } from "../Player";
import type { World } from "../World";
import { activityData } from "./activities";

const cards = runs.filter(({ rule }) => rule === card);

/** Returns the sum of what a player's running cards add. */
export function cardsAdd(player: Player, world: World, benefit: "seconds" | "income" | "challenges"): number {
  let sum = 0;
  for (const run of cards) {
    const config = configOf(card, run);
    const data = activityData(card, run.code, player, world);
    if (data && isCardActive({ code: run.code, config, data, now: world.now })) sum += config[benefit];
  }
  return sum;
}
