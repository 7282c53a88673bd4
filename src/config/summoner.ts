import { attrs, effect, int, json, jsonOf, lang, listTable, model, picture, ref, shown, single, table, text, triples } from "./table";

/** The trainer's skins; the code is the skin's avatar too. */
export class SummonerDermaLO extends table({ code: ref("AvatarLO"), startDerma: int, costs: triples, attr: attrs }) {}

/** The training manual; a node gives attributes, or the skill that `desSkill` begins with. */
export class SummonerDestinyLO extends table({ id: int, desSkill: jsonOf<number[]>(), icon: text, baseAttr: attrs, costs: triples }) {}

/** Emojis that boost the idle battle; each counts once the player is past the section `unlockLevel`. */
export class SummonerEmojiLO extends table({
  code: int, jumpName: lang, icon: text, Bullet_effect: effect, Strike_effect: effect, Click_damage: int, buff: attrs,
  unlockLevel: int,
}) {}

/** Avatar frames. */
export class SummonerFrameLO extends table({
  code: int, costs: triples, color: int, jumpModule: ref("WayLO"), frameIcon: text, frameSpine: text, spienSource: text,
  frameName: lang, frameShowtime: lang, png: text,
}) {}

/** Titles; one or two colours, the second for a gradient. */
export class SummonerTitleLO extends table({
  code: int, attr: attrs, costs: triples, color: int, desc: shown, jumpModule: ref("WayLO"), titleIcon: text, titleSpine: text,
  spienSource: text, Name: shown, colorType: json, limitTime: lang,
}) {}

export class SummonerUpGradeLO extends table({ level: int, costs: triples, attr: attrs }) {}

export class SummonerUpSectionLO extends table({ section: int, maxLevel: int, costs: triples, attr: attrs }) {}

export class VehiclesLO extends table({
  code: int, name: lang, icon: picture, icon2: picture, desc: lang, reward: single(triples), color: int, type: int,
  unlock: jsonOf<number[]>(), model1: model, model2: model,
}) {}

export class VehiclesRefineLO extends table({ level: int, costs: single(triples), attr: attrs }) {}

export class VehiclesSectionLO extends listTable({
  code: int, id: int, costs: single(triples), attr: attrs, skill: jsonOf<number[]>(),
}) {}

export class VehiclesUpgradeLO extends listTable({ level: int, costs: single(triples), attr: attrs, starLevel: int }) {}

/** Displayed levels in rising order, and the single upgrades that each takes. */
export class VehiclesUpgradeTotalLO extends listTable({ level: int, times: int, cosNumber: int }) {}
