import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { isClaimable } from "@/rules/activity";
import { community } from "@/rules/activity/community";
import { NoticeType } from "../../notice/NoticeType";
import { activity } from "../ActivityConfig";

/** Without a page here: it has a panel of its own. */
activity(community)([Act.GameCommunityTask], {
  parentDots: [NoticeType.COMMUNITY_WELFARE_SIGN],
  noticeFunc: ({ rows }) => rows.some((row) => row.when === When.ActivityGameCommunitySignIn && isClaimable(row)),
});
