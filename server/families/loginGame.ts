import { ConfigParser } from "@/config/parser/ConfigParser";
import { LoginGameProto } from "@/proxy/proto/LoginGameProto";
import { family } from "../Family";
import { ErrorCode } from "../Session";
import { playerInfoReply } from "./playerInfo";

export default family("LoginGame", LoginGameProto, {
  LoginGame({ playerId, sessionkey = "" }, session) {
    const { world } = session;
    const player = world.sessions.get(sessionkey);
    if (player?.playerId !== playerId) return ErrorCode.NoSession;
    session.player = player;
    return { codeVersion: "1.0", configVersion: String(ConfigParser.version), serverOpenDt: world.openDt, serverTime: world.now };
  },

  GetLoginGameCommonInfo(_message, session) {
    if (!session.player) return ErrorCode.NoSession;
    const { guideInfo, items, section } = session.player;
    const itemList = Object.entries(items).map(([code, num]) => ({ code: Number(code), num }));
    return { playerInfo: playerInfoReply(session.player), guideInfo, itemList, challengeInfo: { sectionId: section, round: 1, record: section } };
  },

  GetGuideInfo: (_message, { player }) => ({ guideInfo: player?.guideInfo }),

  SetGuideInfo({ guideInfo = "" }, { player }) {
    player!.guideInfo = guideInfo;
    return {};
  },

  Ping: ({ time }, { world }) => ({ time, serverTime: world.now }),

  GetServerInfo: (_message, { world }) => ({ serverTime: world.now, serverOpenDt: world.openDt }),

  SetLocalStorage: () => ({}),
});
