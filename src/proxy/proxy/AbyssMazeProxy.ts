import { MineClearanceModule } from "@/module/MineClearance/MineClearanceModule";
import * as AbyssMazeProto from "../proto/AbyssMazeProto";
import { proxy } from "../proxy";

export class AbyssMazeProxy extends proxy("AbyssMaze", AbyssMazeProto, {
  /** Without a record the maze hasn't been entered yet. */
  GetAbyssMazeInfoRResponse({ info = {} }) {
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
