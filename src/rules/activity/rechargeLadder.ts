import type { Triple } from "@/config/table";
import { type ListRule, parseList, type Row } from "../activity";
import { REWARD_STATUS as Status } from "../rewardStatus";

/** Free if `amount` is 0. */
type SentTier = readonly [id: number, amount: number, rewards: readonly Triple[], stage?: number];
type SentLadder = readonly [unused: 0, cycles: readonly (readonly [cycle: number, tiers: readonly SentTier[]])[]];

const readLadder = ([, cycles]: SentLadder) => ({
  cycles: cycles.map(([cycle, tiers]) => ({
    cycle, tiers: tiers.map(([id, amount, rewards, stage = 1]) => ({ id, amount, rewards, stage })),
  })),
});

export interface RechargeLadderData {
  amount: number;
  /** A list as JSON. */
  targeted: string;
  curCycle?: number;
}

/** Returns the ids of the claimed tiers. `[0]` stands for none, too. */
export function claimedIdsOf({ targeted }: RechargeLadderData): number[] {
  const ids = parseList<number>(targeted);
  return ids[0] ? ids : [];
}

/**
 * Rewards for the total spent. Only the first stage with unclaimed rewards is listed. If the last tier is a stage of its own, it's listed
 * with the stage before.
 */
export const rechargeLadder: ListRule<typeof readLadder, RechargeLadderData> = ({ config: { cycles }, data }) => {
  const { amount, curCycle } = data;
  const claimedIds = claimedIdsOf(data);
  const tiers = cycles.find(({ cycle }) => cycle === (curCycle || 1))?.tiers ?? [];
  const rows = tiers.map(({ id, amount: max, rewards }): Row => {
    const openStatus = amount < (max || 0) ? Status.GO_RECHARGE : Status.AVAILABLE;
    const status = claimedIds.includes(id) ? Status.RECEIVED : openStatus;
    return { id, rewards, args: { id }, status, ...(max && { key: amount, max }) };
  });
  const listedRows = new Set<Row>();
  let currentStage = 1;
  for (const [i, { stage }] of tiers.entries()) {
    if (stage > currentStage) {
      const hasUnclaimed = [...listedRows].some(({ status }) => status !== Status.RECEIVED);
      if (hasUnclaimed) break;
      if (i < tiers.length - 1) listedRows.clear();
      currentStage = stage;
    }
    listedRows.add(rows[i]!);
  }
  return rows.map((row) => ({ ...row, isHidden: !listedRows.has(row) }));
};
rechargeLadder.readConfig = readLadder;
rechargeLadder.initialData = { amount: 0, targeted: "[]" };
