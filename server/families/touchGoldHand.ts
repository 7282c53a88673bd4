import { HangUpLO } from "@/config/hangup";
import { VipLO } from "@/config/player";
import type { Triple } from "@/config/table";
import type { Fill } from "@/extension/socket/fields";
import { EEntityType_Common_Enum as Entity, MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { EPropertyType_Property_Enum as Currency } from "@/proxy/proto/PropertyProto";
import * as TouchGoldHandProto from "@/proxy/proto/TouchGoldHandProto";
import type { TouchGoldHandInfo_TouchGoldHand_S2C } from "@/proxy/proto/TouchGoldHandProto";
import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { GOLD_HAND, goldOfUse, priceOfUses } from "@/rules/goldHand";
import { countDeed } from "../deeds";
import { ErrorCode, refuse } from "../errors";
import { family } from "../Family";
import { challengeInfo } from "../modes/hangUp";
import { adsToday, checkAd, countAd } from "../payment/ads";
import type { Player } from "../Player";
import { profile } from "../profile";
import { randomInt } from "../random";
import { records, resetDaily } from "../records";
import { settle } from "../settle";
import { rows } from "../tables";
import type { World } from "../World";

const recordOf = records("TouchGoldHand", () => ({ day: 0, free: 0, bought: 0, ads: 0, adDt: 0 }));

const today = (player: Player, { now }: World): ReturnType<typeof recordOf> => resetDaily(recordOf(player), now, { free: 0, bought: 0 });

function infoOf(player: Player, world: World): Fill<TouchGoldHandInfo_TouchGoldHand_S2C> {
  const state = today(player, world);
  return { freeTimes: state.free, hBuyTimes: state.bought, watchedAdNum: adsToday(state, world.now), watchAdTime: state.adDt };
}

/** Draws the factor of a use: one in ten gives double, one in fifty five times as much. */
function drawFactor(): number {
  const roll = randomInt(50);
  if (!roll) return 5;
  return roll <= 5 ? 2 : 1;
}

export default family("TouchGoldHand", Feature.TouchGoldHand, TouchGoldHandProto, {
  GetTouchGoldHandInfo: (_message, { player, world }) => ({ info: infoOf(player, world) }),

  /** Free uses go first. */
  TouchGold({ times = 0, watchAd = false }, { player, world }) {
    const state = today(player, world);
    const vip = rows(VipLO).get(profile(player).vipLevel);
    const gold = goldOfUse(rows(HangUpLO).get(challengeInfo(player).record ?? 0), vip);
    const limit = vip?.touchGoldBuyTimes ?? 0;
    const free = watchAd ? 0 : Math.min(times, GOLD_HAND.free - state.free);
    const bought = watchAd ? 0 : times - free;
    if (!gold || (!watchAd && !times)) refuse(ErrorCode.BadRequest);
    if (state.bought + bought > limit) refuse(ErrorCode.Limit);
    if (watchAd) checkAd(state, world.now, GOLD_HAND.ads, GOLD_HAND.pause);
    const factors = Array.from({ length: watchAd ? 1 : times }, drawFactor);
    const price: Triple[] = bought ? [[Entity.EEntityTypeMoney, Currency.EPropertyTypeDiamond, priceOfUses(state.bought, bought)]] : [];
    const wonGold = gold * factors.reduce((sum, factor) => sum + factor);
    const settled = settle(player, price, [[Entity.EEntityTypeMoney, Currency.EPropertyTypeGold, wonGold]]);
    if (watchAd) countAd(state, world.now);
    state.free += free;
    state.bought += bought;
    countDeed({ player, world }, When.TouchGoldHand, factors.length);
    return { ...settled, showList: JSON.stringify(factors), info: infoOf(player, world), watchAd };
  },
});
