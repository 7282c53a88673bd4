import { RefClass } from "@/extension/basecore/ClassUtils";
import { int, ints, json, jsonText, lang, namedTable, rewards, shown, table, text, triples } from "./table";

@RefClass
export class ActivityCopyLO extends table({ id: int }) {}

/** What an activity's page is linked to, mostly another activity's code. */
@RefClass
export class ActivityElementLO extends table({ id: int, element: jsonText }) {}

/** Names and pictures of an activity's page and entrance; the picture columns hold lists of names. */
@RefClass
export class ActivityImgLO extends table({
  id: int, img_icon: jsonText, img_title: jsonText, img_bg: jsonText, img_item: jsonText, des: text, priority: int, inList: int,
  entrance: int, des_title: lang, des_banner: lang,
}) {}

/** Texts that the server sends with activities, in the player's language. */
@RefClass
export class ActivityLangLO extends namedTable({ key: text, value: lang }) {}

@RefClass
export class ActivityTaskLO extends table({ code: int, taskSubType: int, target: text, rewards: triples, desc: shown }) {}

@RefClass
export class CycleActivityLO extends table({ id: int }) {}

@RefClass
export class HonorOrderLevelLO extends table({ level: int }) {}

/** Rewards by login day. */
@RefClass
export class HundredDaysLoginLO extends table({ id: int, reward: rewards }) {}

/** Events on the cells of the exploration map. */
@RefClass
export class NewMagpieEventLO extends table({
  id: int, type: int, rewards: json, gifts: json, shop: json, buff: json, color: int, chapterId: int, desc: lang, image: text,
  question: lang, option: json, optionRewards: json, rewardDesc: json, activityType: int,
}) {}

@RefClass
export class NewMagpieLayerLO extends table({ id: int, chapterId: int, layerId: int }) {}

@RefClass
export class NihilityLO extends table({
  id: int, towerName: lang, chapterID: int, name: lang, passReward: rewards, place: ints, dance: text,
}) {}
