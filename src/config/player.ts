import { RefClass } from "@/extension/basecore/ClassUtils";
import { costs, int, jsonText, lang, long, rewards, table, text } from "./table";

@RefClass
export class MainWayLO extends table({ id: int }) {}

/** Words of random names. */
@RefClass
export class NameLO extends table({ id: int, adjective: text, noun: text }) {}

@RefClass
export class NationalFlagLO extends table({ id: int, icon: text, flag_name: lang, language: text }) {}

@RefClass
export class PlayerLevelUpgradeLO extends table({ level: int, exp: long }) {}

@RefClass
export class RelationRewardLO extends table({ id: int }) {}

/** Privileges by VIP level; the row 999999 marks those that the VIP page shows. */
@RefClass
export class VipLO extends table({
  level: int, qualifyingMaxBuyBattleTimes: int, touchGoldBuyTimes: int, goldEarnRatio: int, attr2: jsonText, friendMaxNum: int,
  canyonBuyTimes: int, shopAutoBuy: int,
}) {}

@RefClass
export class VipUpgradeLO extends table({
  level: int, exp: int, costs, discount: int, gifts: rewards, wholeLifeCardEmailRewards: rewards,
}) {}
