import type { Triple } from "@/config/table";
import { MathUtils } from "@/extension/utils/MathUtils";
import { claimStatus, type Row, type Rule, valuesOf } from "../activity";
import { REWARD_STATUS as Status } from "../rewardStatus";

/** How a member cares for the tree. The value goes to the server. */
export enum Act363EventType {
  Fertilizer,
  Cut,
  Water,
  Pest,
}

export const CARES = [Act363EventType.Cut, Act363EventType.Water, Act363EventType.Pest] as const;

export interface GrowthConfig {
  t_const: {
    /** Scores at which the second and third stage begin. */
    tree_section?: readonly [number, number];
    /** Daily limit of care. */
    event_limit?: number;
    muck_item: number;
    /** Hero displayed beside the tree. */
    playcode?: number;
  };
  /** Reward for each act of care. */
  t_care: readonly Triple[];
  t_prog_reward: readonly { id: number; num: number; rewards: readonly Triple[] }[];
  t_gift_list: readonly {
    id: number; product_id: number; condition: number; limit: number; name: string; rewards: readonly Triple[];
  }[];
}

export interface GrowthData {
  /** The guild's score. */
  score: number;
  /** Bit set of the spots that need care. */
  events: number;
  /** Acts of care today. */
  evtNum: number;
  /** Bit set of the steps claimed. */
  proRwd: number;
  bought: readonly (readonly [id: number, times: number])[];
}

export interface GrowthRow extends Row {
  kind: "step" | "pack";
  /** Score that unlocks it. */
  from: number;
}

const STAGES = [2500, 15000] as const;
const LIMIT = 6;
export const limitOf = ({ t_const }: GrowthConfig): number => t_const.event_limit ?? LIMIT;
export const stagesOf = ({ t_const }: GrowthConfig): readonly [number, number] => t_const.tree_section ?? STAGES;
/** Returns the stage, from 0. */
export const stageAt = (score: number, config: GrowthConfig): number => stagesOf(config).filter((from) => score >= from).length;

/** A tree that a guild grows together. Its score unlocks rewards and packs. */
export const growth: Rule<GrowthConfig, GrowthData, GrowthRow> = ({ config, data: { score, proRwd, bought } }) => [
  ...valuesOf(config.t_prog_reward).map(({ id, num, rewards }): GrowthRow => {
    const status = claimStatus(score >= num, score >= num && MathUtils.checkBit(proRwd, id - 1));
    return { kind: "step", id, args: { progress: id }, rewards, key: score, max: num, from: num, status };
  }),
  ...valuesOf(config.t_gift_list).map(({ id, product_id: goods, condition, limit, name, rewards }): GrowthRow => {
    const times = new Map(bought).get(id) ?? 0;
    const offerStatus = times >= limit ? Status.HASBUY : Status.CANBUY;
    const status = score < condition ? Status.UNAVAILABLE : offerStatus;
    return { kind: "pack", id, goods, title: name, rewards, key: times, max: limit, remaining: limit - times, from: condition, status };
  }),
];
growth.initialData = { score: 0, events: 0, evtNum: 0, proRwd: 0, bought: [] };
