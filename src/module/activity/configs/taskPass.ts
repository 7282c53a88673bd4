import { ActCodeEnum } from "@/core/constant/ClientEnum";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { hasWaiting, type Seen } from "@/rules/activity";
import { passEnd } from "@/rules/activity/pass";
import { taskPass } from "@/rules/activity/taskPass";
import { activity } from "../ActivityConfig";
import { isPassOpen, offerOf, tellLevel } from "../pass/passEntry";

const ordersOf = ({ config: [config], data, now, endDt }: Seen<typeof taskPass>) => ({ config, data, now, endDt });

activity(taskPass)([Act.TaskWarOrder, ActCodeEnum.Act1386], {
  isOpen: (given) => isPassOpen(ordersOf(given)),
  noticeFunc: hasWaiting,
  getEndDt: (given) => passEnd(ordersOf(given)),
  offer: (given) => offerOf(ordersOf(given)),
  onDataUpdate: tellLevel,
});
