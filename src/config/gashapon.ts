import { costs, int, lang, rewards, table, triples } from "./table";

/** Ways to draw: single or ten, and what they cost. */
export class GashaponEntryLO extends table({
  code: int, type: int, subType: int, times: int, name: lang, itemCosts: costs, moneyCosts: costs, oridinaryPoolCode: int,
  tenPoolCode: int,
}) {}

/** Contents of the pools. An entry's chance is its share of the pool's weights. */
export class GashaponItemsLO extends table({ id: int, pool: int, type: int, code: int, num: int, weight: int }) {}

/** Rewards for the total number of draws of a `type`. */
export class GashaponTimesLO extends table({ code: int, type: int, times: int, rewards: triples }) {}

/** Claw machines: 1 normal, 2 advanced. */
export class ToyMakerEntryLO extends table({ type: int, itemCosts: costs, rewards }) {}

/** Rewards for the total number of grabs, claimed in order. */
export class ToyMakerGradeLO extends table({ id: int, times: int, rewards }) {}

/** Contents of the machines. An entry's chance is its share of the machine's weights. */
export class ToyMakerPoolLO extends table({ id: int, machine: int, type: int, code: int, num: int, weight: int }) {}
