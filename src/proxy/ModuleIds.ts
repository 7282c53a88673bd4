/** The protocol's module ids, shared by client and servers. */
export const ModuleIds = {
  Login: 1, LoginGame: 2, Activity: 3, Task: 4, PlayerInfo: 5, Friend: 6, Hero: 7, Risk: 8, GuildTranscript: 9, Chat: 10, Mail: 11,
  HangUpSystem: 12, Ranking: 13, Magical: 14, AbyssMaze: 15, GameDef: 16, BattleDef: 17, Guild: 18, Rune: 19, Shop: 20, Battle: 21,
  Canyon: 22, Fishing: 23, ServerArena: 24, HeroArtifact: 25, Smithy: 26, GuildWar: 27, Test: 28, Equip: 29, AbyssLair: 30,
  DailyFortress: 31, ToyMaker: 32, Champion: 33, TrialBoss: 34, Qualifying: 35, Arena: 36, Gashapon: 37, HeroDerma: 38, FishTank: 39,
  Decompose: 40, SummonerDerma: 41, FriendPet: 42, Coordinate: 43, Replacement: 44, ModuleTeam: 45, SeasonArena: 46, HeroChallenge: 47,
  TeamExpedition: 48, GuildSkill: 49, Altar: 50, Summoner: 51, AbyssMazeHero: 52, TouchGoldHand: 53, Team: 54, Bag: 55, Unlock: 56,
  Wchess: 57, ServerBoss: 58, CanyonHero: 59, EliteArena: 60, CrystalTower: 62, HangUpSubscriber: 74, BattleFormation: 77, Nihility: 80,
  TransformHero: 85, MiniGame: 87, SummonerTitle: 88, GuildFortress: 89, EliminationArena: 90, Frame: 97, SubscribeMsg: 98,
  HangUpCompetition: 99, Vehicle: 100, EndlessTower: 101,
} as const;

export type Family = keyof typeof ModuleIds;
