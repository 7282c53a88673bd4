import { costs, int, jsonText, lang, long, rewards, shown, single, table, text } from "./table";

/** Words of random names. */
export class NameLO extends table({ id: int, adjective: shown, noun: shown }) {}

export class NationalFlagLO extends table({ id: int, icon: text, flag_name: lang, language: text }) {}

export class PlayerLevelUpgradeLO extends table({ level: int, exp: long }) {}

/** Privileges by VIP level; the row 999999 marks those that the VIP page shows. */
export class VipLO extends table({
  level: int, qualifyingMaxBuyBattleTimes: int, touchGoldBuyTimes: int, goldEarnRatio: int, attr2: jsonText, friendMaxNum: int,
  canyonBuyTimes: int, shopAutoBuy: int,
}) {}

export class VipUpgradeLO extends table({
  level: int, exp: int, costs: single(costs), discount: int, gifts: rewards, wholeLifeCardEmailRewards: rewards,
}) {}
