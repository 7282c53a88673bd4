import type { EventArgs } from "@/extension/eventListener/Listener";
import { ActivityModule } from "@/module/activity/ActivityModule";
import * as ActivityProto from "../proto/ActivityProto";
import { proxy } from "../proxy";

type Operated = ActivityProto.DoCommonOperationR_Activity_S2C;

const onOperated = (reply: Operated, args: EventArgs): void => ActivityModule.Ins.onOperated(reply, args);

export class ActivityProxy extends proxy("Activity", ActivityProto, {
  GetActivityListRResponse: ({ infos }) => ActivityModule.Ins.setInfos(infos ?? []),
  ActivityListPPush: ({ infos }) => ActivityModule.Ins.setInfos(infos ?? []),
  ActivityBaseInfoPPush({ info }) {
    if (info) ActivityModule.Ins.updateInfo(info);
  },
  GetCommonActivityInfoRResponse({ info }, [request]) {
    if (request) ActivityModule.Ins.readData(request.code as number, info);
  },
  CommonActivityInfoPPush: ({ code = 0, info }) => ActivityModule.Ins.readData(code, info),
  GetCommonActivityInfoListRResponse({ infos }) {
    for (const { code = 0, info } of infos ?? []) ActivityModule.Ins.readData(code, info);
  },
  GetCommonRewardRResponse: onOperated,
  DoCommonOperationRResponse: onOperated,
}) {}
