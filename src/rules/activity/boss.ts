import type { Triple } from "@/config/table";
import type { Rule, RuleInput } from "../activity";
import type { Enemy } from "../battle/entities";
import { REWARD_STATUS as Status } from "../rewardStatus";
import { startOfServerDay } from "../serverZone";

export interface Layer {
  id: number;
  boss: Enemy;
  rewards: readonly Triple[];
}

export interface BossData {
  /** 1 unless given. */
  curCycle?: number;
  /** Number of layers beaten. */
  beaten: number;
  /** When the player last lost to the next layer. */
  lostDt: number;
}

/** The second element has the layers of each cycle. */
export type BossConfig = readonly [unused: unknown, cycles: readonly (readonly [cycle: number, layers: readonly Layer[]])[]];

export const layersOf = ([, cycles]: BossConfig, { curCycle }: BossData): readonly Layer[] | undefined =>
  cycles.findLast(([cycle]) => cycle === (curCycle || 1))?.[1];

/** Layers to beat in order. Victory itself pays, so nothing is left to claim. */
export const boss: Rule<BossConfig, BossData> = ({ config, data }) =>
  (layersOf(config, data) ?? []).map(({ id, rewards }, i) => ({
    id, rewards, status: i < data.beaten ? Status.RECEIVED : Status.UNAVAILABLE,
  }));
boss.initialData = { beaten: 0, lostDt: 0 };

/** Whether there is a next layer to which the player hasn't lost today. */
export const canChallenge = ({ config, data, now }: Pick<RuleInput<BossConfig, BossData>, "config" | "data" | "now">): boolean =>
  data.beaten < (layersOf(config, data)?.length ?? 0) && data.lostDt < startOfServerDay(now);
