import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { hasWaiting } from "@/rules/activity";
import { pass, passEnd } from "@/rules/activity/pass";
import { activity } from "../ActivityConfig";
import { offerOf, tellLevel } from "../pass/passEntry";

activity(pass)([Act.RegressionWarOrder], {
  isOpen: ({ data: { endTime = 0 }, now }) => endTime > now,
  noticeFunc: hasWaiting,
  getEndDt: passEnd,
  offer: offerOf,
  onDataUpdate: tellLevel,
});
