import { int64, map, message, obj, string, uint32 } from "@/extension/socket/fields";
import { SClientCost_GameDef_S2C, SClientReward_GameDef_S2C } from "./GameDefProto";

type Fields = Parameters<typeof message>[0];

/** All commands have the same reply. */
const reply = () =>
  message({
    err: uint32,
    /** The result; "fail" for a failure. */
    retExtra: string,
    clientReward: obj(() => SClientReward_GameDef_S2C),
    clientCost: obj(() => SClientCost_GameDef_S2C),
  });
export type TestReply = InstanceType<ReturnType<typeof reply>>;

type Commands<T extends Record<string, Fields>> = {
  [K in keyof T & string as `${K}_Test_C2S`]: ReturnType<typeof message<T[K]>>;
} & { [K in keyof T & string as `${K}R_Test_S2C`]: ReturnType<typeof reply> };

/** Declares each command's request with its fields, followed by its reply. */
function commands<const T extends Record<string, Fields>>(requests: T): Commands<T> {
  const pairs = Object.entries(requests).flatMap(([name, fields]) => [
    [`${name}_Test_C2S`, message(fields)],
    [`${name}R_Test_S2C`, reply()],
  ]);
  return Object.fromEntries(pairs) as never;
}

/** The meaning of `code` and `num` depends on the command. */
const amount = { code: uint32, num: uint32 };

/** Developers' commands to the game server. */
export const TestProto = {
  ...commands({
    addItem: amount, addHero: amount, addMoney: amount, SendSystemMail: { title: string, content: string, rewards: string },
    ModifyPlayerLevel: { level: uint32 }, SetVipLevel: { level: uint32 },
  }),
  UpdateTimeByBackStageP_Test_S2C: message({ serverTime: int64 }),
  cdlTest_Test_S2C: message(amount),
  ...commands({
    SetTowerLayer: { layer: uint32 }, addExp: amount, sendSystemMessage: { content: string }, addVit: amount, setActivityCurrentNum: amount,
    setChampionNum: amount, openWorldTower: {}, openMultiServerManor: {}, addHeroNew: amount, addHeroEquip: amount, addHeroArtifact: amount,
    addPet: amount, addTreasure: amount,
  }),
  SBattleEntity_Test_S2C: message(amount),
  ...commands({
    BattleTest: { playerId: uint32 },
    WchessBattleTest: amount, riskUnlock: {}, BattleTime: amount, UpHeroMax: {}, EnterNextLayer: {}, EnterPreLayer: {},
    AddStarHero: {}, DebugOpenServerBoss: {}, AddRiskMap: amount, RiskTaskUnlock: {}, TestGashapon: amount, HeroChallengeNextModel: {},
    HeroChallengeJump: amount, FinishWchess: {}, AddWchessGrade: amount, TriggerDemon: {}, SetTeamExpeditionNum: amount,
    EnrollTeamArena: amount, TeamArenaRandomMember: {}, AddHeroDerma: amount, TeamArenaChangeDt: {}, AutoAccountTaskPro: {},
    ZoneBossAutoNextRound: {}, UpdateZoneBossPro: amount, AutoCompleteAchieve: {}, DoneWchessAchieve: amount,
    UnlockModule: { moduleId: uint32 }, AddWchessMoney: amount, AddWchessHero: amount, AddManorWalkNum: amount, RefreshManor: {},
    AddManorRobot: amount, AddStormWarRobot: {}, AddDiamondLotteryCount: amount, OpenTribeBattle: {}, CloseTribeBattle: {},
    ClearHeroBag: {}, OpenOrCloseManor: amount, PeakWarAddRobot: {}, EnterHighLadder: {}, WalkByRandom: {}, Test: amount,
    addPetEquip: amount, addRole: amount, addRoleEquip: amount, addHorseEquip: amount, addHorse: amount, OperateHorseRacing: amount,
    PretendChallenge: amount, AddSpecialPet: amount, EquipCostsTest: amount, HangUpSkipLayer: { section: uint32 }, GuildBattleChangeDt: {},
    AddGuildBattleEnrolledGuild: {}, AddRewards: { rewards: string }, AddAttr: { pos: uint32, attrs: map(uint32, int64) },
    FinishRoleSectionTask: amount, AddHangUpQuicklyTimes: amount, OneKeyAddPetEquip: {}, HangupAddRewards: {}, AddGuildDevote: amount,
    GetGuildDevoteInfo: {}, SetRaceTowerNum: amount, LoadAllConfig: {}, AddModuleRewards: amount,
    MakeTestOper: { cmd: string, extra: string }, PetChallengeSkip: amount, NewZoneLuckDrawUpdateInfo: amount,
    GetMineSubscriberInfo: amount, SubscriberTrigger: amount, AddSpecialPetRunestone: amount, TriggerPushGift: amount,
    UnsetGuideInfo: amount, FishingDebugFishing: amount,
  }),
};
