import { costs, int, json, jsonText, lang, listTable, model, ref, rewards, table, text } from "./table";

export class FishLO extends table({
  code: int, name: lang, type: ref("FishTypeLO"), typeName: lang, model, icon: text, color: int, sizeRage: json, basePrice: json,
  fishExp: json, attrRage: text, lockLevel: int, desc1: lang, desc2: lang, xoffset: int,
}) {}

export class FishColorLO extends table({ type: int, name: lang }) {}

export class FishEquipLO extends table({ code: int, name: lang, type: int, icon: text }) {}

export class FishEquipUpgradeLO extends listTable({
  code: int, level: int, name: lang, color: int, attr: json, unlockTask: int, costs: json,
}) {}

export class FishHandbookLO extends table({
  code: int, name: lang, chapterId: int, chapterName: lang, chapterPic: text, rewardAttr: json, fishCfg: json,
}) {}

export class FishRandomOrderLO extends table({ id: int }) {}

export class FishRandomStarLO extends table({ id: int }) {}

export class FishTypeLO extends table({ type: int, name: lang, fixValue: int, taskIcon: text }) {}

export class FishingAttrDescLO extends table({ type: int, name: lang, shortDesc: lang, desc: lang, isUnique: int }) {}

export class FishingAttrPoolLO extends table({ code: int, color: int, poolId: int }) {}

export class FishingBoxProgressLO extends table({ id: int }) {}

/** Levels of a hero's fish tank; `attributeBonuses` is in ten-thousandths. */
export class FishingBoxUpgradeLO extends table({
  level: int, rewards, color: int, nextLevel: ref("FishingBoxUpgradeLO"), costs, attributeBonuses: int, fishCfg: json,
}) {}

export class FishingColorPoolLO extends table({ id: int }) {}

export class FishingEscapeLO extends table({ id: int }) {}

/** The player's fishing levels. */
export class FishingExpLO extends table({ level: int, name: lang, exp: int, attr: json, taskList: jsonText, nextUnlockTask: text }) {}

export class FishingGroundLO extends table({ id: int, name: lang, icon: text, bg: text, unlockLevel: int }) {}
