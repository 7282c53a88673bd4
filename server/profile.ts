import { HttpMgr } from "@/extension/http/HttpMgr";
import type { Fill } from "@/extension/socket/fields";
import type { BaseInfo_GameDef_S2C, PlayerMoney_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import type { GetPlayerInfoR_PlayerInfo_S2C, PlayerVip_PlayerInfo_S2C } from "@/proxy/proto/PlayerInfoProto";
import { ErrorCode, refuse } from "./errors";
import { guildInfo, guildOf } from "./guild/guilds";
import { powerOf } from "./hero/heroes";
import { summoner } from "./hero/summoner";
import { wornTitle } from "./hero/wardrobe";
import { challengeInfo } from "./modes/hangUp";
import { moneyOf } from "./payment/money";
import { payments, RECHARGE_GOLD } from "./payment/payments";
import type { Player } from "./Player";
import { records } from "./records";
import { lastOnline } from "./resident/residents";
import type { World } from "./World";

export const profile = records("PlayerInfo", () => ({
  avatar: "",
  /** Code of the avatar frame. */
  frame: "",
  nationalFlag: 0,
  vipLevel: 0,
  /** Whether they chose their name. */
  named: false,
  loginDays: 0,
  /** Last day counted in `loginDays`. */
  lastDay: 0,
  /** Highest level whose reward they have had. */
  lastLevel: 0,
  /** Spent diamonds that have been counted. */
  spent: 0,
  /** The phone number that they have verified, and the one that is bound. */
  provenPhone: "",
  phone: "",
  /** The client version of the last login, and the one whose reward is waiting; 0 for none. */
  version: 0,
  newVersion: 0,
}));

/** The player's own record, VIP state and wallet. */
export function playerInfo(player: Player, world: World): Fill<GetPlayerInfoR_PlayerInfo_S2C> {
  const { playerId, name, createDt, holdings } = player;
  const { avatar, frame, nationalFlag, loginDays, phone: bindPhoneNum } = profile(player);
  const { level, exp } = holdings;
  return {
    info: { playerId, name, level, exp, fightCap: powerOf(player), createDt, avatar, frame, nationalFlag, loginDays, bindPhoneNum },
    playerVip: vipOf(player, world),
    playerMoney: wallet(player),
  };
}

/** The VIP level, and what has been paid. */
export function vipOf(player: Player, world: World): Fill<PlayerVip_PlayerInfo_S2C> {
  const paid = payments(player, world.now);
  paid.hadVoucher ||= !!player.holdings.items[RECHARGE_GOLD];
  const { count, total, gifts, ofDay, ofMonth, hadVoucher } = paid;
  const record = JSON.stringify({ gifts });
  // VIP levels go by yuan. The day's sum is for an activity, and sent in hundredths.
  const dailyTotal = Math.round(moneyOf(world.zone).sum(ofDay) * 100);
  const rechargeInfo = { count, record, totalMoney: total, monthTotal: ofMonth, dailyTotal, hadVoucher };
  return { vipLevel: profile(player).vipLevel, rechargeInfo };
}

export function wallet({ holdings: { money } }: Player): Fill<PlayerMoney_GameDef_S2C> {
  const highestCode = Math.max(0, ...Object.keys(money).map(Number));
  return { money: Array.from({ length: highestCode }, (_, index) => money[index + 1] ?? 0) };
}

/** What others see of a player. */
export function baseInfo(player: Player, world: World): Fill<BaseInfo_GameDef_S2C> {
  const { playerId, name, serverId, holdings } = player;
  const { avatar, frame, nationalFlag, vipLevel } = profile(player);
  const serverName = world.servers.find(({ s_id }) => s_id === serverId)?.s_name;
  let offlineTime = world.isOnline(player) ? 0 : player.offlineDt;
  if (world.isResident(player)) offlineTime = Math.floor(lastOnline(player, world.now));
  const guild = guildOf(player, world);
  return {
    playerId,
    name,
    level: holdings.level,
    fightCap: powerOf(player),
    avatar,
    frame,
    nationalFlag,
    vipLevel,
    dermaCode: summoner(player).dermaCode,
    titleCode: wornTitle(player, world.now),
    guild: guild && guildInfo(guild),
    riskLayer: challengeInfo(player).sectionId,
    offlineTime,
    serverId,
    serverName,
    originalServerId: serverId,
  };
}

/** Refuses unfit, empty and long names. */
export function checkName(name: string, maxLength: number): void {
  if (!name.trim() || !HttpMgr.Ins.checkStrLegal(name, true)) refuse(ErrorCode.NameBad);
  if (name.length > maxLength) refuse(ErrorCode.TooLong);
}
