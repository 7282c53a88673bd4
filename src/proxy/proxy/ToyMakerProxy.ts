import { NodeRecordEventType } from "@/core/nodeRecord/NodeRecordEventType";
import { NodeRecordMgr } from "@/core/nodeRecord/NodeRecordMgr";
import { ToyMakerEventType, ToyMakerModule } from "@/module/toyMaker/ToyMakerModule";
import * as ToyMakerProto from "../proto/ToyMakerProto";
import { proxy } from "../proxy";

export class ToyMakerProxy extends proxy("ToyMaker", ToyMakerProto, {
  GetToyMakerInfoRResponse({ toyMakers }) {
    for (const machine of toyMakers ?? []) ToyMakerModule.Ins.update(machine);
  },

  ReceiveGradeRewardRResponse({ toyMaker }) {
    if (toyMaker) ToyMakerModule.Ins.update(toyMaker);
  },

  MakeRResponse(reply) {
    const { toyMaker = {}, clientReward, clientCost, bingo } = reply;
    ToyMakerModule.Ins.toyMakerCallBack(toyMaker, ToyMakerEventType.toyMaker, { code: toyMaker.code, clientReward, clientCost, bingo });
    NodeRecordMgr.Ins.dispatchEvent(NodeRecordEventType.ToyMaker, reply);
  },
}) {}
