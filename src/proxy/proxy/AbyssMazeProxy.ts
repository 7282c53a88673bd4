import { MineClearanceModule } from "@/module/MineClearance/MineClearanceModule";
import * as AbyssMazeProto from "../proto/AbyssMazeProto";
import { proxy } from "../proxy";

/** Updates the maze, or asks for it if the reply merely confirms. */
function updateByReply({ info }: { info?: AbyssMazeProto.AbyssMazeInfo_AbyssMaze_S2C }): void {
  if (info) MineClearanceModule.Ins.updateInfo(info);
  else AbyssMazeProxy.Ins.GetAbyssMazeInfoRequest();
}

export class AbyssMazeProxy extends proxy("AbyssMaze", AbyssMazeProto, {
  /** Without a record the maze hasn't been entered yet. */
  GetAbyssMazeInfoRResponse({ info = {} }) {
    MineClearanceModule.Ins.onEntered(info);
  },

  KnockFloorRResponse: updateByReply,
  TriggerEventRResponse: updateByReply,

  StartGameRResponse({ info }) {
    if (info) MineClearanceModule.Ins.onEntered(info);
    else this.GetAbyssMazeInfoRequest();
  },
}) {}
