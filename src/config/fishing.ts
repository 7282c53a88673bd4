import { type Attribute, costs, int, json, jsonOf, lang, listTable, model, picture, ref, rewards, table, text, type Triple } from "./table";

const price = { ...jsonOf<readonly Triple[]>(json), entities: true };
/** The fisher's attributes, in ten-thousandths. */
const fishingAttrs = jsonOf<readonly Attribute[]>(json);

/** `attrRage` holds the least and greatest attributes that a fish gives to the hero who has it in the tank. */
export class FishLO extends table({
  code: int, name: lang, type: ref("FishTypeLO"), typeName: lang, model, icon: picture, color: int,
  sizeRage: jsonOf<readonly [least: number, most: number]>(json), basePrice: price, fishExp: jsonOf<number>(json),
  attrRage: jsonOf<readonly (readonly [type: number, least: number, most: number])[]>(), lockLevel: int,
  desc1: lang, desc2: lang, xoffset: int,
}) {}

export class FishColorLO extends table({ type: int, name: lang }) {}

export class FishEquipLO extends table({ code: int, name: lang, type: int, icon: text }) {}

export class FishEquipUpgradeLO extends listTable({
  code: int, level: int, name: lang, color: int, attr: fishingAttrs, unlockTask: int, costs: price,
}) {}

export class FishHandbookLO extends table({
  code: int, name: lang, chapterId: int, chapterName: lang, chapterPic: text, rewardAttr: fishingAttrs,
  fishCfg: jsonOf<readonly number[]>(json),
}) {}

export class FishTypeLO extends table({ type: int, name: lang, fixValue: int, taskIcon: text }) {}

export class FishingAttrDescLO extends table({ type: int, name: lang, shortDesc: lang, desc: lang, isUnique: int }) {}

/** Attributes that a re-roll can give to gear. */
export class FishingAttrPoolLO extends table({
  code: int, color: int, poolId: int, type: ref("FishingAttrDescLO"), weight: int,
  valueRage: jsonOf<readonly [least: number, most: number]>(),
}) {}

/** Levels of a hero's fish tank; `attributeBonuses` is in ten-thousandths. */
export class FishingBoxUpgradeLO extends table({
  level: int, rewards, color: int, nextLevel: ref("FishingBoxUpgradeLO"), costs, attributeBonuses: int,
  fishCfg: jsonOf<readonly (readonly [type: number, slots: number])[]>(json),
}) {}

/** The player's fishing levels. */
export class FishingExpLO extends table({
  level: int, name: lang, exp: int, attr: fishingAttrs, taskList: jsonOf<readonly number[]>(), nextUnlockTask: text,
}) {}

export class FishingGroundLO extends table({ id: int, name: lang, icon: text, bg: text, unlockLevel: int }) {}
