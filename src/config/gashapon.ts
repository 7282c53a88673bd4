import { RefClass } from "@/extension/basecore/ClassUtils";
import { costs, int, lang, rewards, table, triples } from "./table";

/** Ways to draw: single or ten, and what they cost. */
@RefClass
export class GashaponEntryLO extends table({
  code: int, type: int, subType: int, times: int, name: lang, itemCosts: costs, moneyCosts: costs, oridinaryPoolCode: int,
  tenPoolCode: int,
}) {}

@RefClass
export class GashaponItemsLO extends table({ id: int }) {}

@RefClass
export class GashaponTimesLO extends table({ code: int, type: int, times: int, rewards: triples }) {}

/** Claw machines: 1 normal, 2 advanced. */
@RefClass
export class ToyMakerEntryLO extends table({ type: int, itemCosts: costs, rewards }) {}

@RefClass
export class ToyMakerGradeLO extends table({ id: int }) {}

@RefClass
export class ToyMakerPoolLO extends table({ id: int }) {}
