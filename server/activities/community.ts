import type { Triple } from "@/config/table";
import type { EMailType_Mail_Enum as Letter } from "@/proxy/proto/MailProto";
import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { community, GIFTS } from "@/rules/activity/community";
import { startOfServerDay } from "@/rules/serverZone";
import { LEFT_TO_ROWS, operations } from "../activity/operations";
import { countDeed } from "../deeds";
import { sendMail } from "../mails";
import { constant } from "../tables";

/** Deeds that the client reports: they count once a day. */
const REPORTED: readonly unknown[] = [When.ActivityGameCommunitySignIn, When.LiveStateDuration];

function giftOf(letter: Letter): Triple[] {
  if (letter === GIFTS.share) return constant<Triple[]>("CommunityWelfareReward3");
  const [visit = [], follow = []] = constant<Triple[][]>("CommunityWelfare");
  return letter === GIFTS.visit ? visit : follow;
}

export default operations(community)({
  tasks: ({ config: { tasks } }) => tasks.map(({ code, when }) => [code, when] as const),
  refresh({ data, config: { tasks } }) {
    for (const { code, when } of tasks) data.tasks.find((task) => task.code === code)!.taskSubType = when;
  },
  operate({ data, player, world, now }, { progress }) {
    if (progress === undefined) return LEFT_TO_ROWS;
    const saved = data as typeof data & { days?: Partial<Record<When, number>> };
    saved.days ??= {};
    for (const deed of Array.isArray(progress) ? (progress as unknown[]) : []) {
      const [kind] = (Array.isArray(deed) ? deed : []) as When[];
      if (!kind || !REPORTED.includes(kind) || saved.days[kind] === startOfServerDay(now)) continue;
      saved.days[kind] = startOfServerDay(now);
      countDeed({ player, world }, kind);
    }
    return {};
  },
  onClaim({ data, player, world, now }, { id, letter }) {
    if (!letter) {
      data.tasks.find(({ code }) => code === id)!.targeted = true;
      return;
    }
    if (letter === GIFTS.share) data.eventDt = now;
    else data.mails = [...data.mails, letter];
    sendMail(world, player, { key: letter, attachs: giftOf(letter), days: 30 });
  },
});
