import type { Triple } from "@/config/table";
import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { community, GIFTS } from "@/rules/activity/community";
import { startOfServerDay } from "@/rules/serverZone";
import { operations } from "../activity/operations";
import { countDeed } from "../deeds";
import { sendMail } from "../mails";
import { constant } from "../tables";

/** Deeds that the client reports: they count once a day. */
const REPORTED: readonly unknown[] = [When.ActivityGameCommunitySignIn, When.LiveStateDuration];

const [VISIT, FOLLOW, SHARE] = GIFTS;

export default operations(community)({
  tasks: ({ config: { tasks } }) => tasks.map(({ code, when }) => [code, when] as const),
  refresh({ data, config: { tasks } }) {
    for (const { code, when } of tasks) data.tasks.find((task) => task.code === code)!.taskSubType = when;
  },
  operate({ data, player, world, now }, { progress }) {
    if (progress === undefined) return undefined;
    const counted = data as typeof data & { days?: Partial<Record<When, number>> };
    const days = (counted.days ??= {});
    for (const one of Array.isArray(progress) ? (progress as unknown[]) : []) {
      const { 0: kind } = Object(one) as When[];
      if (!kind || !REPORTED.includes(kind) || days[kind] === startOfServerDay(now)) continue;
      days[kind] = startOfServerDay(now);
      countDeed({ player, world }, kind);
    }
    return {};
  },
  onClaim({ data, player, world, now }, { id, letter }) {
    if (!letter) return void (data.tasks.find(({ code }) => code === id)!.targeted = true);
    if (letter === SHARE) data.eventDt = now;
    else data.mails = [...data.mails, letter];
    const [visit = [], follow = []] = constant<Triple[][]>("CommunityWelfare");
    const attachs = letter === VISIT ? visit : letter === FOLLOW ? follow : constant<Triple[]>("CommunityWelfareReward3");
    sendMail(world, player, { key: letter, attachs, days: 30 });
  },
});
