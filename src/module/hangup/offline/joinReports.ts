import { List } from "@/extension/basecore/List";
import type { SClientReward_GameDef_S2C as Reward, SReward_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import { mergeAmounts, toRewards } from "@/rules/costs";
import type { OfflineReport } from "./HangupBattleOfflineRewardView";

/** Lists in which an entry is only an amount. Those of the others have data of their own. */
const AMOUNTS: readonly string[] = ["money", "exp", "items"];

/** Returns a report of two absences: the stages of both, and their rewards added up. */
export function joinReports(earlier: OfflineReport, { s2c, curSectionID }: OfflineReport): OfflineReport {
  const clientReward = addUp(earlier.s2c.clientReward ?? {}, s2c.clientReward ?? {});
  return { s2c: { clientReward, sectionId: (earlier.s2c.sectionId ?? 0) + (s2c.sectionId ?? 0) }, curSectionID };
}

function addUp(earlier: Reward, later: Reward): Reward {
  const lists = Object.entries({ ...earlier, ...later }).map(([name]) => {
    const entries = [earlier, later].flatMap<object>((reward) => [...(reward[name as keyof Reward] ?? [])]);
    return [name, List.of(AMOUNTS.includes(name) ? sums(entries) : entries)];
  });
  return Object.fromEntries(lists) as Reward;
}

const sums = (rewards: readonly SReward_GameDef_S2C[]): SReward_GameDef_S2C[] =>
  toRewards(mergeAmounts(rewards.map(({ type = 0, code = 0, num = 0 }) => [type, code, num])));
