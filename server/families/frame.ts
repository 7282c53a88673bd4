import { SummonerFrameLO } from "@/config/summoner";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import * as FrameProto from "@/proxy/proto/FrameProto";
import { ErrorCode, refuse } from "../errors";
import { family } from "../Family";
import { expire } from "../hero/wardrobe";
import { changeHoldings } from "../Player";
import { profile } from "../profile";
import type { Session } from "../Session";
import { settle } from "../settle";
import { row } from "../tables";

export default family("Frame", null, FrameProto, {
  GetFrameInfo: (_message, { player }) => ({ frameList: player.holdings.frames }),

  ActivateFrame({ frameId = 0 }, { player }) {
    if (player.holdings.frames.some((frame) => frame.frameId === frameId)) refuse(ErrorCode.BadRequest);
    const { costs } = row(SummonerFrameLO, frameId);
    // Frames without a price aren't for sale.
    if (!costs.length) refuse(ErrorCode.BadRequest);
    return settle(player, costs, [[Entity.EEntityTypeFrame, frameId, 1]]);
  },
}, { pushChanges: checkFrames });

/** Starts the time of new frames, and removes expired ones. */
function checkFrames(session: Session): void {
  const { player, world: { now } } = session;
  const frameList = expire(player.holdings.frames, ({ frameId }) => row(SummonerFrameLO, frameId).frameShowtime, now);
  if (!frameList) return;
  changeHoldings(player, { frames: frameList });
  const record = profile(player);
  if (!frameList.some(({ frameId }) => String(frameId) === record.frame)) record.frame = "";
  session.push(FrameProto.PushFrameInfoP_Frame_S2C, { frameList, frame: record.frame });
}
