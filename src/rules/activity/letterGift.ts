import type { Triple } from "@/config/table";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { claimStatus, type Rule, type RuleInput } from "../activity";
import { startOfServerWeek } from "../serverZone";

export interface LetterGiftConfig {
  /** The stage to pass first. */
  t_const: { sectionId: number };
  t_reward: readonly Triple[];
}

export interface LetterGiftData {
  /** When it was last claimed. */
  eventDt: number;
}

const isClaimed = ({ code, data: { eventDt }, now }: Pick<RuleInput<LetterGiftConfig, LetterGiftData>, "code" | "data" | "now">): boolean =>
  eventDt > 0 && (code !== Number(Act.Vouchers2) || startOfServerWeek(eventDt) === startOfServerWeek(now));

/** A reward that comes by letter: weekly for vouchers, once for others. */
export const letterGift: Rule<LetterGiftConfig, LetterGiftData> = (context) => [
  { id: 1, shown: context.config?.t_reward, status: claimStatus(true, isClaimed(context)) },
];
letterGift.initialData = { eventDt: 0 };
