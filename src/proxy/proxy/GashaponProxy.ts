import { NodeRecordEventType } from "@/core/nodeRecord/NodeRecordEventType";
import { NodeRecordMgr } from "@/core/nodeRecord/NodeRecordMgr";
import { ReportType } from "@/core/nodeRecord/ReportTypeEnum";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { EntityDataParser } from "@/module/common/entites/EntityDataParser";
import { EGashaEventType, GashaponModule } from "@/module/gasha/GashaponModule";
import * as GashaponProto from "../proto/GashaponProto";
import type { GashaponInfo_Gashapon_S2C } from "../proto/GashaponProto";
import { proxy } from "../proxy";

function update({ info }: { info?: GashaponInfo_Gashapon_S2C }): void {
  if (info) GashaponModule.Ins.updateInfo(info);
}

export class GashaponProxy extends proxy("Gashapon", GashaponProto, {
  GetUserGashaponInfoRResponse: update,
  ReFreeTimesPPush: update,

  GetUserGashaponInfosRResponse({ infos }) {
    for (const info of infos ?? []) GashaponModule.Ins.updateInfo(info);
  },

  MakeGashaponRResponse(reply) {
    if (!GashaponModule.Ins.hasDrawn) SDKMgr.Ins.nodeRecord(ReportType.FirstGashaponSucc);
    update(reply);
    GashaponModule.Ins.temData = reply;
    GashaponModule.Ins.dispatchEvent(EGashaEventType.GASHA_RESPONSE, reply);
    NodeRecordMgr.Ins.dispatchEvent(NodeRecordEventType.MakeGashapon, reply.clientReward);
  },

  MakeProgressGashaponRResponse: ({ clientReward }) => EntityDataParser.Ins.applyReward(clientReward),

  GetTimesRewardsRResponse: update,

  WatchAdRResponse: update,
}) {}
