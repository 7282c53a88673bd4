import type { Triple } from "@/config/table";
import type { ListRule, RuleInput } from "../activity";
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

type SentBosses = readonly [unused: unknown, cycles: readonly (readonly [cycle: number, layers: readonly Layer[]])[]];
const readBosses = ([, cycles]: SentBosses) => ({ cycles: cycles.map(([cycle, layers]) => ({ cycle, layers })) });
type BossState = Pick<RuleInput<ReturnType<typeof readBosses>, BossData>, "config" | "data">;

export const layersOf = ({ config: { cycles }, data: { curCycle } }: BossState): readonly Layer[] | undefined =>
  cycles.findLast(({ cycle }) => cycle === (curCycle || 1))?.layers;

/** Layers to beat in order. Victory itself pays, so nothing is left to claim. */
export const boss: ListRule<typeof readBosses, BossData> = (context) =>
  (layersOf(context) ?? []).map(({ id, rewards }, i) => ({
    id, rewards, status: i < context.data.beaten ? Status.RECEIVED : Status.UNAVAILABLE,
  }));
boss.readConfig = readBosses;
boss.initialData = { beaten: 0, lostDt: 0 };

/** Whether there is a next layer to which the player hasn't lost today. */
export const canChallenge = ({ config, data, now }: BossState & { now: number }): boolean =>
  data.beaten < (layersOf({ config, data })?.length ?? 0) && data.lostDt < startOfServerDay(now);
