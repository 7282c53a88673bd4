import { MineClearanceModule } from "@/module/MineClearance/MineClearanceModule";
import * as AbyssMazeProto from "../proto/AbyssMazeProto";
import { proxy } from "../proxy";

export class AbyssMazeProxy extends proxy("AbyssMaze", AbyssMazeProto, {
  GetAbyssMazeInfoRResponse({ info }) {
    MineClearanceModule.Ins.onEntered(info);
  },

  KnockFloorRResponse({ info }) {
    MineClearanceModule.Ins.updateInfo(info);
  },

  TriggerEventRResponse: ({ info }) => MineClearanceModule.Ins.updateInfo(info),

  StartGameRResponse({ info }) {
    MineClearanceModule.Ins.onEntered(info);
  },
}) {}
