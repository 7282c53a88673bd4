import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import type { Row } from "@/rules/activity";
import { privileges } from "@/rules/activity/privileges";
import { REWARD_STATUS as Status } from "@/rules/rewardStatus";
import { activity } from "../ActivityConfig";

const isLeft = ({ status }: Row): boolean => status !== Status.HASBUY && status !== Status.RECEIVED;

activity(privileges)([Act.SevenDayPrivileges], {
  isOpen: ({ rows }) => rows.some(isLeft),
  /** One after the other; the first pack invites even if it has a price. */
  noticeFunc: ({ data, rows }) => !data.giftMap?.length || rows.find(isLeft)?.status === Status.AVAILABLE,
});
