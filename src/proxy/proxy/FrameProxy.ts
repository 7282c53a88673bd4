import { EntityDataParser } from "@/module/common/entites/EntityDataParser";
import { PlayerFrameModule } from "@/module/player/PlayerFrameModule";
import { PlayerModule } from "@/module/player/PlayerModule";
import * as FrameProto from "../proto/FrameProto";
import { proxy } from "../proxy";

export class FrameProxy extends proxy("Frame", FrameProto, {
  GetFrameInfoRResponse: (reply) => PlayerFrameModule.Ins.frameDataBack(reply),

  ActivateFrameRResponse: ({ clientReward }) => EntityDataParser.Ins.applyReward(clientReward),

  PushFrameInfoPPush({ frameList, frame }) {
    PlayerFrameModule.Ins.updateList(frameList);
    PlayerModule.Ins.updateFrame(frame);
  },
}) {}
