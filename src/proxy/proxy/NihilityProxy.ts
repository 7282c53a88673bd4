import { UILayerType } from "@/extension/view/ViewEnums";
import { EntityDataParser } from "@/module/common/entites/EntityDataParser";
import { MinGameModule } from "@/module/min_game/MinGameModule";
import * as NihilityProto from "../proto/NihilityProto";
import { proxy } from "../proxy";

export class NihilityProxy extends proxy("Nihility", NihilityProto, {
  GetnihilityInfoRResponse: ({ id }) => MinGameModule.Ins.setMinGameLevel(id),
  GetpassrewardRResponse({ clientReward, id }) {
    EntityDataParser.Ins.handleClientRewardAndCost(clientReward, undefined, true, true, { specialLayer: UILayerType.ExtGame });
    MinGameModule.Ins.setMinGameLevel(id);
  },
}) {}
