import { attrs, int, jsonText, lang, rewards, table, text, triples } from "./table";

// Tables that only keep their place among the others: nothing here reads them.

export class AbyssMazeConditionLO extends table({ id: int }) {}
export class AbyssMazeLimitLO extends table({ id: int }) {}
export class ActivityCopyLO extends table({ id: int }) {}
export class ArenaHRankRewardLO extends table({ code: int }) {}
export class ArenaRankRewardLO extends table({ code: int }) {}
export class BroadcastLinkLO extends table({ id: int }) {}
export class BroadcastSentencesLO extends table({ id: int }) {}
export class CanyonBuffPoolLO extends table({ id: int }) {}
export class CreepFactorLO extends table({ id: int }) {}
export class CreepLevelLO extends table({ id: int }) {}
export class CycleActivityLO extends table({ id: int }) {}
export class EliminationArenaRuleLO extends table({ id: int }) {}
export class EquipSuitLO extends table({ id: int }) {}
export class FishRandomOrderLO extends table({ id: int }) {}
export class FishRandomStarLO extends table({ id: int }) {}
export class FishingBoxProgressLO extends table({ id: int }) {}
export class FishingColorPoolLO extends table({ id: int }) {}
export class FishingEscapeLO extends table({ id: int }) {}
export class FriendPetRecordLO extends table({ id: int }) {}
export class FriendPetWorkEndLO extends table({ id: int }) {}
export class GiftLO extends table({
  id: int, type: int, rewards: triples, startTime: int, endTime: int, vipRange: text, weekDay: text, qqZoneVip: int, name: lang,
}) {}
export class GuildSkillResetLO extends table({ id: int }) {}
export class GuildWarBreakBloodLO extends table({ id: int }) {}
export class HeroChallengeBuffLO extends table({ id: int }) {}
export class HeroChallengePoolLO extends table({ id: int }) {}
export class HeroChallengeStageLO extends table({ id: int }) {}
export class HeroHaloLO extends table({
  id: int, name: lang, img: text, haloType: int, type: int, subType: int, slot1: int, slot2: int, slot3: int, slot4: int,
  slot5: int, slot6: int, attr: attrs, chessAttr: jsonText, haloSkillDesc: lang, talent: text, departmentCondition: text,
  index: int,
}) {}
export class HonorOrderLevelLO extends table({ level: int }) {}
export class MainWayLO extends table({ id: int }) {}
export class OperationLO extends table({ id: int }) {}
export class RefreshShopMonsterLO extends table({ id: int }) {}
export class RelationRewardLO extends table({ id: int }) {}
export class ResChangeLO extends table({ id: int }) {}
export class TargetRewardsLO extends table({ id: int, name: lang, rewards }) {}
export class TargetTaskChapterLO extends table({ id: int, name: lang, rewards }) {}
export class TouchGoldHandRewardsLO extends table({ id: int }) {}
