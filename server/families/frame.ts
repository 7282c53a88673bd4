import { SummonerFrameLO } from "@/config/summoner";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import * as FrameProto from "@/proxy/proto/FrameProto";
import { ErrorCode, refuse } from "../errors";
import { family } from "../Family";
import { settle } from "../settle";
import { row } from "../tables";

export default family("Frame", FrameProto, {
  GetFrameInfo: (_message, { player }) => ({ frameList: player.holdings.frames }),

  ActivateFrame({ frameId = 0 }, { player }) {
    if (player.holdings.frames.some((frame) => frame.frameId === frameId)) refuse(ErrorCode.BadRequest);
    const { costs } = row(SummonerFrameLO, frameId);
    // Those without a price are gifts.
    if (!costs.length) refuse(ErrorCode.BadRequest);
    return settle(player, costs, [[Entity.EEntityTypeFrame, frameId, 1]]);
  },
});
