import { SummonerFrameLO } from "@/config/summoner";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import type { Holding } from "../Holding";
import { row } from "../tables";

export default {
  type: Entity.EEntityTypeFrame,
  list: "frames",
  give({ frames }, code) {
    row(SummonerFrameLO, code);
    const frame = { frameId: code, expiredDt: 0 };
    if (!frames.some(({ frameId }) => frameId === code)) frames.push(frame);
    return [frame];
  },
} satisfies Holding;
