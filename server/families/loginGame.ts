import * as LoginGameProto from "@/proxy/proto/LoginGameProto";
import { DAY, startOfServerDay } from "@/rules/serverZone";
import { startReturn } from "../activity/returns";
import { countDay } from "../deeds";
import { developerOrders } from "../developerOrders";
import { ErrorCode, refuse } from "../errors";
import { family } from "../Family";
import { summonerInfo } from "../hero/summoner";
import { challengeInfo, hangUp, resumeTurret } from "../modes/hangUp";
import { payments } from "../payment/payments";
import type { Player } from "../Player";
import { playerInfo, profile } from "../profile";
import { records } from "../records";
import { configVersion } from "../tables";
import { sentRewards } from "../SentRewards";
import { itemList } from "./bag";
import { announceVersion } from "./playerInfo";

/** Days without a visit after which a player is welcomed back. */
const AWAY = 14;
/** Most values that a client may store. */
const MAX_CACHES = 20;

const recordOf = records("LoginGame", () => ({ guideInfo: "", caches: {} as Record<string, string> }));

/** Switches off the tutorials for a player. */
export function skipGuides(player: Player): void {
  recordOf(player).guideInfo = "GUIDE_SKIP_ALL";
}

developerOrders({
  UnsetGuideInfo(_message, { player }) {
    recordOf(player).guideInfo = "";
  },
});

export default family("LoginGame", null, LoginGameProto, {
  LoginGame({ playerId, sessionkey = "" }, session) {
    const { world } = session;
    const player = world.sessionKeys.get(sessionkey);
    if (!player || player.playerId !== playerId) return refuse(ErrorCode.NoSession);
    world.sessionKeys.delete(sessionkey);
    session.enter(player);
    const { lastDay } = profile(player);
    if (lastDay && startOfServerDay(world.now) - lastDay >= AWAY * DAY) startReturn(player, world.now, payments(player, world.now).total);
    countDay(session);
    const { openDt: serverOpenDt, now: serverTime } = world;
    return { codeVersion: "1.0", configVersion: String(configVersion()), serverOpenDt, serverTime, isCreated: profile(player).named };
  },

  GetLoginGameCommonInfo({ heardRewards = 0 }, session) {
    const { player, world } = session;
    const rewards = sentRewards(player);
    announceVersion(session);
    resumeTurret(hangUp(player), player, world);
    const { guideInfo, caches } = recordOf(player);
    return {
      playerInfo: playerInfo(player, world),
      guideInfo,
      itemList: itemList(player),
      caches: Object.entries(caches).map(([key, value]) => ({ key, value })),
      challengeInfo: challengeInfo(player),
      summonerInfo: summonerInfo(player),
      missedReward: rewards.takeLost(session, heardRewards),
      heardRewards: rewards.lastNumber,
    };
  },

  GetGuideInfo: (_message, { player }) => ({ guideInfo: recordOf(player).guideInfo }),

  SetGuideInfo({ guideInfo = "" }, { player }) {
    recordOf(player).guideInfo = guideInfo;
  },

  Ping: ({ time }, { world }) => ({ time, serverTime: world.now }),

  GetServerInfo: (_message, { world }) => ({ serverTime: world.now, serverOpenDt: world.openDt }),

  SetLocalStorage({ cache }, { player }) {
    const caches = { ...recordOf(player).caches, [cache?.key ?? ""]: cache?.value ?? "" };
    if (Object.keys(caches).length > MAX_CACHES) refuse(ErrorCode.Limit);
    recordOf(player).caches = caches;
  },
});
