import { message, type MessageClass, uint32 } from "@/extension/socket/fields";

/** Families that no feature uses: their messages in command order. Requests end in a question mark. */
const NAMES = {
  Altar: [
    "AltarEntityInfo", "AltarBuildInfo", "AltarInfo", "GetAltarInfo?", "GetAltarInfoR", "EnterIntoAltar?", "EnterIntoAltarR", "LeaveAltar?",
    "LeaveAltarR", "AltarInfoP", "UnlockAltar?", "UnlockAltarR", "ResetAltar?", "ResetAltarR", "AltarModifyInfoP", "ModifyColor?",
    "ModifyColorR",
  ],
  Challenge: [
    "SEvent", "SMap", "SChess", "GetChessInfo?", "GetChessInfoR", "ThrowDice?", "ThrowDiceR", "ChessInfoP", "ChallengeBoss?",
    "ChallengeBossR", "TriggerEvent?", "TriggerEventR", "OneKeyThrowDice?", "OneKeyThrowDiceR",
  ],
  CorpsInvade: [
    "SBoss", "SSoldier", "SChapter", "SPlayer", "SPlayerPos", "SChapterPos", "GetCorpsInvadeInfo?", "GetCorpsInvadeInfoR", "ChallengeBoss?",
    "ChallengeBossR", "ChallengeSoldier?", "ChallengeSoldierR", "ReceiveShareReward?", "ReceiveShareRewardR", "ChapterLP", "PosLP",
    "SyncPos?", "SyncPosR", "GetChapterPosL?", "GetChapterPosLR",
  ],
  Dojo: [
    "SStageInfo", "SDojoChapterInfo", "GetDojoInfo?", "GetDojoInfoR", "Challenge?", "ChallengeR", "Sweep?", "SweepR", "GetStarReward?",
    "GetStarRewardR",
  ],
  Downtown: [
    "SDowntown", "SStageRecord", "GetDowntownInfo?", "GetDowntownInfoR", "BuyTimes?", "BuyTimesR", "Challenge?", "ChallengeR", "Sweep?",
    "SweepR", "ReceiveAchievement?", "ReceiveAchievementR", "GetDowntownRecordL?", "GetDowntownRecordLR",
  ],
  Fairyland: [
    "SFairylandHero", "SFairylandInfo", "SFairylandCard", "GetSFairylandInfo?", "GetSFairylandInfoR", "Start?", "StartR", "GetHeroList?",
    "GetHeroListR", "ChangeCard?", "ChangeCardR", "BuyCard?", "BuyCardR", "ChangeFormation?", "ChangeFormationR", "BuyExp?", "BuyExpR",
    "SellCard?", "SellCardR", "GiveUp?", "GiveUpR", "Challenge?", "ChallengeR", "GetProgressRewards?", "GetProgressRewardsR",
    "PushHeroListP", "PushCardListP", "LockAutoRefreshCards?", "LockAutoRefreshCardsR", "UnlockAutoRefreshCards?",
    "UnlockAutoRefreshCardsR",
  ],
  Fashion: [
    "FavorCoreInfo", "FashionCoreInfo", "FashionInfo", "GetFashionInfo?", "GetFashionInfoR", "UpFashionGrade?", "UpFashionGradeR",
    "PutFashionOn?", "PutFashionOnR", "PutFashionDown?", "PutFashionDownR", "ShowFashion?", "ShowFashionR", "RollBackFashion?",
    "RollBackFashionR", "ActivateFashion?", "ActivateFashionR", "RollBackFashionPreview?", "RollBackFashionPreviewR", "GiveFashionGift?",
    "GiveFashionGiftR", "UpFashionStar?", "UpFashionStarR",
  ],
  Horse: [
    "HorseCoreInfo", "HorseInfo", "GetHorseInfo?", "GetHorseInfoR", "ActivateHorse?", "ActivateHorseR", "UpHorseGrade?", "UpHorseGradeR",
    "UpHorseStar?", "UpHorseStarR", "PutHorseOn?", "PutHorseOnR", "PutHorseDown?", "PutHorseDownR", "HorseRollBackPreview?",
    "HorseRollBackPreviewR", "HorseRollBack?", "HorseRollBackR", "ShowHorse?", "ShowHorseR", "StageInfo", "TransformHorse?",
    "TransformHorseR", "ChangeHorseFormation?", "ChangeHorseFormationR", "HorsePutOnInfo", "PutOnFormation", "HorseListP",
  ],
  Immortal: [
    "GetImmortalInfo?", "GetImmortalInfoR", "PutImmortalOn?", "PutImmortalOnR", "PutImmortalDown?", "PutImmortalDownR",
    "UpImmortalSection?", "UpImmortalSectionR", "LockBaptizeImmortal?", "LockBaptizeImmortalR", "BaptizeImmortal?", "BaptizeImmortalR",
    "ConfirmBaptizeImmortal?", "ConfirmBaptizeImmortalR", "ImmortalListP", "ImmortalBaptizeInfo", "BaptizeImmortalVTwo?",
    "BaptizeImmortalVTwoR", "GetBaseImmortalInfo?", "GetBaseImmortalInfoR", "BaptizeImmortalSpecially?", "BaptizeImmortalSpeciallyR",
    "UpImmortalSectionQuickly?", "UpImmortalSectionQuicklyR", "UpImmortalDestinyGrade?", "UpImmortalDestinyGradeR",
  ],
  LuckyTurntable: [
    "SLuckyTurntableItem", "SLuckyTurntable", "GetLuckyTurntable?", "GetLuckyTurntableR", "Refresh?", "RefreshR", "Turn?", "TurnR",
    "LuckyTurntableP",
  ],
  Mimesis: [
    "TeamInfo", "MimesisChallengeInfo", "MimesisInfo", "GetMimesisInfo?", "GetMimesisInfoR", "GetTeamList?", "GetTeamListR", "CreateTeam?",
    "CreateTeamR", "DissolveTeam?", "DissolveTeamR", "QuitTeam?", "QuitTeamR", "ApplyTeam?", "ApplyTeamR", "ApplyRecord", "GetApplyRecord?",
    "GetApplyRecordR", "AgreeMember?", "AgreeMemberR", "RefuseMember?", "RefuseMemberR", "KickMember?", "KickMemberR", "SearchTeam?",
    "SearchTeamR", "ModifyTeam?", "ModifyTeamR", "Recruit?", "RecruitR", "ChangeSectionId?", "ChangeSectionIdR", "GetInviteFriendIds?",
    "GetInviteFriendIdsR", "TransferLeader?", "TransferLeaderR", "Hero", "PutOnHero?", "PutOnHeroR", "PutDownHero?", "PutDownHeroR",
    "ChangeHeroFormation?", "ChangeHeroFormationR", "MimesisBattleInfo", "Challenge?", "ChallengeR", "BuyChallengeCount?",
    "BuyChallengeCountR", "MimesisHeroListP", "ApplyRecordP", "MimesisInfoP", "ClearApplyRecordP", "MimesisPartTeamListP",
  ],
  RoleSkill: [
    "RoleSkillTreeInfo", "RoleSkillInfo", "GetRoleSkillInfo?", "GetRoleSkillInfoR", "LearnRoleSkill?", "LearnRoleSkillR", "ResetRoleSkill?",
    "ResetRoleSkillR", "ResetRoleSkillPreView?", "ResetRoleSkillPreViewR",
  ],
  Smithy: ["SmithyInfo", "GetSmithyInfo?", "GetSmithyInfoR", "SmithyForgeIron?", "SmithyForgeIronR"],
  Train: ["GetSkillInfo?", "GetSkillInfoR", "Rollback?", "RollbackR", "UpgradeSkill?", "SkillUpgradeR", "SkillCoreInfo", "SkillInfo"],
  Vestage: [
    "SItem", "SBuff", "SEvent", "SStageLog", "SVestageBase", "GetVestageInfo?", "GetVestageInfoR", "Enter?", "EnterR", "Restart?",
    "RestartR", "UseItem?", "UseItemR", "TriggerInitEvent?", "TriggerInitEventR", "TriggerStageEvent?", "TriggerStageEventR",
    "SkipExecStageEvent?", "SkipExecStageEventR", "SelectStageEvent?", "SelectStageEventR", "ReceiveStageReward?", "ReceiveStageRewardR",
  ],
  VestageEquip: [
    "GetVestageEquipInfo?", "GetVestageEquipInfoR", "PutEquipOn?", "PutEquipOnR", "PutEquipDown?", "PutEquipDownR", "VestageEquipListP",
    "CommonInfo", "CommonInfoP", "GetMockData?", "GetMockDataR",
  ],
  VestageHero: [
    "GetVestageHeroInfo?", "GetVestageHeroInfoR", "SelectInitHero?", "SelectInitHeroR", "PutHeroOn?", "PutHeroOnR", "PutHeroDown?",
    "PutHeroDownR", "ImproveHeroStar?", "ImproveHeroStarR", "ImproveHeroLevel?", "ImproveHeroLevelR", "SelectPutOnHero?",
    "SelectPutOnHeroR", "SingleVestageHeroP", "VestageHeroInfoP", "VestagePutOnHeroP", "VestageHeroStatusModifyP", "CommonInfo",
    "CommonInfoP", "GetHeroMockData?", "GetHeroMockDataR",
  ],
  WorldKing: [
    "SPlayer", "GetClientInfo?", "GetClientInfoR", "ReceiveBattleTimesReward?", "ReceiveBattleTimesRewardR", "ReceiveHLevelReward?",
    "ReceiveHLevelRewardR", "BuyBattleTimes?", "BuyBattleTimesR", "StartMatch?", "StartMatchR", "EndMatchP", "BattleRecordP",
    "ReceiveHangUpRewards?", "ReceiveHangUpRewardsR", "GetTermDt?", "GetTermDtR", "PublicPlayerInfo", "GetPublicRobot?", "GetPublicRobotR",
  ],
} as const;

type Dormant = keyof typeof NAMES;
type ClassName<F extends string, Name> = Name extends `${infer Request}?` ? `${Request}_${F}_C2S` : `${Name & string}_${F}_S2C`;

const request = { id: uint32 };
const reply = { err: uint32 };

/** Returns an unused family's messages, in the form in which a declaring file would export them. */
export function dormant<F extends Dormant>(family: F): { readonly [K in (typeof NAMES)[F][number] as ClassName<F, K>]: MessageOf<K> } {
  const classes = NAMES[family].map((name) =>
    name.endsWith("?")
      ? [`${name.slice(0, -1)}_${family}_C2S`, message(request)]
      : [`${name}_${family}_S2C`, message(name.endsWith("R") ? reply : {})],
  );
  return Object.fromEntries(classes) as never;
}

type MessageOf<Name> = Name extends `${string}?`
  ? MessageClass<{ id?: number }, typeof request>
  : Name extends `${string}R` ? MessageClass<{ err?: number }, typeof reply> : MessageClass<object, Record<string, never>>;
