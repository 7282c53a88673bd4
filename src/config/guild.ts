import { creeps } from "./pve";
import { attrs, int, jsonOf, jsonText, lang, listTable, long, rewards, shown, table, text, triples } from "./table";

/** Signs on guild flags. `condition` is the guild level that unlocks one, empty, or "war". */
export class GuildAvatarLO extends table({ id: int, avatar: text, avatar_name: lang, condition: text }) {}

export class GuildDailyActNumRewardLO extends table({ code: int, actNum: int, rewards }) {}

/** Backgrounds of guild flags. */
export class GuildIconLO extends table({ id: int, icon: text, icon_name: lang, condition: text, item_icon: text, desc: lang }) {}

export class GuildLevelUpgradeLO extends table({
  level: int, mLimit: int, vpLimit: int, presbyterLimit: int, maxFund: long, desc: lang, exp: int, applyLimit: int,
  attr: jsonText,
}) {}

export class GuildRandomNameLO extends table({ id: int, adjective: shown, noun: shown }) {}

type SkillLevel = readonly [type: number, level: number];

/** A training skill at one level, with its total attributes. Conditions are [skill type, level] pairs. */
export class GuildSkillLO extends table({
  id: int, type: int, condition: jsonOf<SkillLevel[]>(), condition2: jsonOf<SkillLevel[]>(), guildLevel: int, level: int, desc: lang,
  costs: rewards, attrAdd: attrs, icon: text, name: shown, professionType: int, zoneBossUnlock: int, desc2: shown,
}) {}

/** The ladder of guild bosses. */
export class GuildTranscriptLO extends table({
  id: int, name: lang, ...creeps,
  fightCapacity: long, challengeRewards: rewards, killRewards: rewards, nextId: int,
}) {}

export class GuildTranscriptRankingLO extends table({ id: int, sectionId: int, rankUpper: int, rankLower: int, rewards: triples }) {}

/** War fields. */
export class GuildFortressAreaInfoLO extends table({ id: int, name: lang, name_month: shown }) {}

/** Buildings on the map of the weekly war. */
export class GuildFortressGridInfoLO extends table({ id: int, name: lang, guardname: lang }) {}

/** Buildings on the map of the monthly war. */
export class GuildFortressGridMonthInfoLO extends table({ id: int, name: lang, guardname: lang }) {}

/** The row at position n describes buildings of type n. */
export class GuildFortressGridTypeLO extends listTable({ type: int, hp: int, score: int }) {}
