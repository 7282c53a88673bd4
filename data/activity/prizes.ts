import type { Triple } from "@/config/table";
import type { DrawSteps } from "@/rules/activity/ladder";
import { FAIR_TICKET, TICKET } from "./packs";
import type { Till } from "./running";
import { BONE_COIN, COIN_WORTH } from "./running/exchange";
import { rising } from "./taskRun";

/** What a draw can bring, and its worth in diamonds. */
export interface Prize {
  reward: Triple;
  worth: number;
}

type Thing = readonly [type: number, code: number, worth: number];

/** Any hero is worth what recruiting one costs. */
export const HERO = (species: number): Thing => [4, species, TICKET[2]];
export const COIN: Thing = [3, BONE_COIN, COIN_WORTH];
/** What a draw costs, unless it says otherwise. */
export const ONE_TICKET = [[FAIR_TICKET[0], FAIR_TICKET[1], 1]] as const;
export const some = (num: number, [type, code, worth]: Thing): Prize => ({ reward: [type, code, num], worth: num * worth });

/**
 * Prizes with weights by which a draw wins on average what it costs: the more one is worth the rarer it is. The last one comes at
 * the latest at the `sure`th draw since it last did.
 */
export function odds(prizes: readonly Prize[], sure = Infinity, average = FAIR_TICKET[2]): { reward: Triple; weight: number }[] {
  const chances = (power: number): number[] => {
    const all = prizes.map(({ worth }) => worth ** -power);
    const sum = all.reduce((a, b) => a + b);
    return all.map((one) => one / sum);
  };
  const mean = (power: number): number => {
    const all = chances(power);
    const best = all.at(-1)!;
    const often = best / (1 - (1 - best) ** sure);
    return prizes.reduce((sum, { worth }, i) => sum + worth * (i < prizes.length - 1 ? (all[i]! * (1 - often)) / (1 - best) : often), 0);
  };
  let [low, high] = [0, 8];
  for (let i = 0; i < 40; i++) {
    const middle = (low + high) / 2;
    if (mean(middle) > average) low = middle;
    else high = middle;
  }
  if (mean(high) > average * 1.02) throw new Error("these prizes are worth more than the draw is to bring");
  return chances(high).map((chance, i) => ({ reward: prizes[i]!.reward, weight: Math.max(Math.round(100_000 * chance), 1) }));
}

export const percent = (chance: number): string => `${(100 * chance).toFixed(2)}%`;

/** Eight steps, one for every so many draws, each of which pays more. */
export const drawSteps = (free: Till["free"], every = 5): DrawSteps =>
  rising(free, 2, 8, 1).map((rewards, i) => ({ cnt: every * (i + 1), rewards }));
