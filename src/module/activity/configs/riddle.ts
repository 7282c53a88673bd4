import { UserCacheMgr } from "@/core/userCache/UserCacheMgr";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { shown } from "@/rules/activity/shown";
import { activity } from "../ActivityConfig";

activity(shown)([Act.LanternRiddle], {
  noticeFunc: () => !UserCacheMgr.Ins.getTodayData<{ isSkip?: boolean }>("ActView423")?.isSkip,
});
