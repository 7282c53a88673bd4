import type { Triple } from "@/config/table";
import { EMailType_Mail_Enum as Letter } from "@/proxy/proto/MailProto";
import type { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { claimStatus, findByCode, type ListRule, type Row, type RuleInput } from "../activity";
import { startOfServerWeek } from "../serverZone";

type SentTask = readonly [code: number, target: readonly number[], rewards: readonly Triple[], when: When];
const readCommunity = ([, tasks]: readonly [unused: unknown, tasks: readonly SentTask[]]) => ({
  tasks: tasks.map(([code, [target = 0], rewards, when]) => ({ code, target, rewards, when })),
});

export interface CommunityData {
  /** Gifts already received by letter. */
  mails: readonly number[];
  tasks: { code: number; key: number; targeted?: boolean; taskSubType?: When }[];
  /** When the last share was rewarded. */
  eventDt: number;
}

export interface CommunityRow extends Row {
  when?: When;
  letter?: Letter;
}

/** Letters with gifts: for visiting the forum, for following, and for sharing once a week. */
export const GIFTS = {
  visit: Letter.EMailTypeCommunityWelfare1,
  follow: Letter.EMailTypeCommunityWelfare2,
  share: Letter.EMailTypeCommunityWelfare3,
} as const;

/** Returns the progress of a kind of task, shared by all tasks of the kind. */
const progressOf = ({ tasks }: Pick<CommunityData, "tasks">, when: When): number =>
  tasks.findLast(({ taskSubType }) => taskSubType === when)?.key ?? 0;

function hasGift({ data: { mails, eventDt }, now }: Pick<RuleInput<unknown, CommunityData>, "data" | "now">, letter: Letter): boolean {
  if (letter !== GIFTS.share) return mails.includes(letter);
  return !!eventDt && startOfServerWeek(eventDt) === startOfServerWeek(now);
}

/** Tasks and gifts for visiting the game's pages outside. The gifts come by letter. */
export const community: ListRule<typeof readCommunity, CommunityData, CommunityRow> = (context) => [
  ...context.config.tasks.map(({ code, target: max, rewards, when }): CommunityRow => {
    const key = progressOf(context.data, when);
    return { id: code, when, rewards, key, max, status: claimStatus(key >= max, findByCode(context.data.tasks, code)?.targeted) };
  }),
  ...Object.values(GIFTS).map((letter): CommunityRow => ({
    id: letter, letter, args: { mail: letter }, isOperation: true, status: claimStatus(true, hasGift(context, letter)),
  })),
];
community.readConfig = readCommunity;
community.initialData = { mails: [], tasks: [], eventDt: 0 };
