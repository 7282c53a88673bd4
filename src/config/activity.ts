import { int, ints, json, jsonOf, jsonText, lang, namedTable, rewards, shown, table, text, triples } from "./table";

/** Link of an activity's page, mostly another activity's code. */
export class ActivityElementLO extends table({ id: int, element: jsonText }) {}

/** Names and pictures of an activity's page and entrance; the picture columns hold lists of names. */
export class ActivityImgLO extends table({
  id: int, img_icon: jsonOf<string[]>(), img_title: jsonOf<string[]>(), img_bg: jsonOf<string[]>(), img_item: jsonText, des: text,
  priority: int, inList: int, entrance: int, des_title: lang, des_banner: lang,
}) {}

/** Texts that the server sends with activities, in the player's language. */
export class ActivityLangLO extends namedTable({ key: text, value: lang }) {}

export class ActivityTaskLO extends table({ code: int, taskSubType: int, target: text, rewards: triples, desc: shown }) {}

/** Rewards by login day. */
export class HundredDaysLoginLO extends table({ id: int, reward: rewards }) {}

/** Events on the cells of the exploration map. */
export class NewMagpieEventLO extends table({
  id: int, type: int, rewards: json, gifts: json, shop: json, buff: json, color: int, chapterId: int, desc: lang, image: text,
  question: lang, option: json, optionRewards: json, rewardDesc: json, activityType: int,
}) {}

export class NewMagpieLayerLO extends table({ id: int, chapterId: int, layerId: int }) {}

export class NihilityLO extends table({
  id: int, towerName: lang, chapterID: int, name: lang, passReward: rewards, place: ints, dance: text,
}) {}
