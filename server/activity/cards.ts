import { card, cardOf, isCardOn } from "@/rules/activity/card";
import { runs } from "../../data/activity/runs";
import type { Player } from "../Player";
import type { World } from "../World";
import { dataAt } from "./activities";

const cards = runs.filter(({ rule }) => rule === card);

/** What the running cards of a player add together. */
export function cardsAdd(player: Player, world: World, what: "seconds" | "income" | "challenges"): number {
  return cards.reduce((sum, run) => {
    const data = dataAt(card, run.code, player, world);
    return data && isCardOn({ ...run, data, now: world.now }) ? sum + cardOf(run)[what] : sum;
  }, 0);
}
