import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { community } from "@/rules/activity/community";
import { running } from "../running";

const DAYS = [1, 2, 3, 5, 7, 14, 30];

export default running(community)({
  code: Act.GameCommunityTask, after: 11, day: 1, title: "社区福利", look: ["speech-balloon", "blue"],
  config({ free }) {
    const gift = free(1, 8 / 28);
    return [null, [
      ...DAYS.map((day) => [day, [day], gift, When.ActivityGameCommunitySignIn] as const),
      [101, [1], gift, When.LiveStateDuration] as const,
    ]];
  },
});
