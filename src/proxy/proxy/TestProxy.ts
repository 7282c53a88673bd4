import { EntityDataParser } from "@/module/common/entites/EntityDataParser";
import { type TestReply, TestProto } from "../proto/TestProto";
import { callBack, proxy } from "../proxy";

const grant = ({ clientReward, clientCost }: TestReply): void => EntityDataParser.Ins.handleClientRewardAndCost(clientReward, clientCost);

export class TestProxy extends proxy("Test", TestProto, {
  addItemRResponse: grant,
  addExpRResponse: grant,
  AddRewardsRResponse: grant,
  FishingDebugFishingRResponse: grant,

  MakeTestOperRResponse(reply, args) {
    grant(reply);
    callBack(reply, args);
  },
}) {}
