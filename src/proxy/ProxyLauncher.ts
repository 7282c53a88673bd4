import type { IProxyLauncher } from "@/extension/socket/roles";
import { AbyssLairProxy } from "./proxy/AbyssLairProxy";
import { AbyssMazeProxy } from "./proxy/AbyssMazeProxy";
import { AbyssMazeHeroProxy } from "./proxy/AbyssMazeHeroProxy";
import { ActivityProxy } from "./proxy/ActivityProxy";
import { AltarProxy } from "./proxy/AltarProxy";
import { ArenaProxy } from "./proxy/ArenaProxy";
import { BagProxy } from "./proxy/BagProxy";
import { BattleProxy } from "./proxy/BattleProxy";
import { BattleDefProxy } from "./proxy/BattleDefProxy";
import { BattleFormationProxy } from "./proxy/BattleFormationProxy";
import { CanyonProxy } from "./proxy/CanyonProxy";
import { CanyonHeroProxy } from "./proxy/CanyonHeroProxy";
import { ChampionProxy } from "./proxy/ChampionProxy";
import { ChatProxy } from "./proxy/ChatProxy";
import { CoordinateProxy } from "./proxy/CoordinateProxy";
import { CrystalTowerProxy } from "./proxy/CrystalTowerProxy";
import { DailyFortressProxy } from "./proxy/DailyFortressProxy";
import { DecomposeProxy } from "./proxy/DecomposeProxy";
import { EliminationArenaProxy } from "./proxy/EliminationArenaProxy";
import { EliteArenaProxy } from "./proxy/EliteArenaProxy";
import { EndlessTowerProxy } from "./proxy/EndlessTowerProxy";
import { EquipProxy } from "./proxy/EquipProxy";
import { FishingProxy } from "./proxy/FishingProxy";
import { FishTankProxy } from "./proxy/FishTankProxy";
import { FrameProxy } from "./proxy/FrameProxy";
import { FriendProxy } from "./proxy/FriendProxy";
import { FriendPetProxy } from "./proxy/FriendPetProxy";
import { GameDefProxy } from "./proxy/GameDefProxy";
import { GashaponProxy } from "./proxy/GashaponProxy";
import { GuildProxy } from "./proxy/GuildProxy";
import { GuildFortressProxy } from "./proxy/GuildFortressProxy";
import { GuildSkillProxy } from "./proxy/GuildSkillProxy";
import { GuildTranscriptProxy } from "./proxy/GuildTranscriptProxy";
import { GuildWarProxy } from "./proxy/GuildWarProxy";
import { HangUpCompetitionProxy } from "./proxy/HangUpCompetitionProxy";
import { HangUpSubscriberProxy } from "./proxy/HangUpSubscriberProxy";
import { HangUpSystemProxy } from "./proxy/HangUpSystemProxy";
import { HeroProxy } from "./proxy/HeroProxy";
import { HeroArtifactProxy } from "./proxy/HeroArtifactProxy";
import { HeroChallengeProxy } from "./proxy/HeroChallengeProxy";
import { HeroDermaProxy } from "./proxy/HeroDermaProxy";
import { LoginProxy } from "./proxy/LoginProxy";
import { LoginGameProxy } from "./proxy/LoginGameProxy";
import { MagicalProxy } from "./proxy/MagicalProxy";
import { MailProxy } from "./proxy/MailProxy";
import { MiniGameProxy } from "./proxy/MiniGameProxy";
import { ModuleTeamProxy } from "./proxy/ModuleTeamProxy";
import { NihilityProxy } from "./proxy/NihilityProxy";
import { PlayerInfoProxy } from "./proxy/PlayerInfoProxy";
import { QualifyingProxy } from "./proxy/QualifyingProxy";
import { RankingProxy } from "./proxy/RankingProxy";
import { ReplacementProxy } from "./proxy/ReplacementProxy";
import { RiskProxy } from "./proxy/RiskProxy";
import { RuneProxy } from "./proxy/RuneProxy";
import { SeasonArenaProxy } from "./proxy/SeasonArenaProxy";
import { ServerArenaProxy } from "./proxy/ServerArenaProxy";
import { ServerBossProxy } from "./proxy/ServerBossProxy";
import { ShopProxy } from "./proxy/ShopProxy";
import { SmithyProxy } from "./proxy/SmithyProxy";
import { SubscribeMsgProxy } from "./proxy/SubscribeMsgProxy";
import { SummonerProxy } from "./proxy/SummonerProxy";
import { SummonerDermaProxy } from "./proxy/SummonerDermaProxy";
import { SummonerTitleProxy } from "./proxy/SummonerTitleProxy";
import { TaskProxy } from "./proxy/TaskProxy";
import { TeamProxy } from "./proxy/TeamProxy";
import { TeamExpeditionProxy } from "./proxy/TeamExpeditionProxy";
import { TestProxy } from "./proxy/TestProxy";
import { TouchGoldHandProxy } from "./proxy/TouchGoldHandProxy";
import { ToyMakerProxy } from "./proxy/ToyMakerProxy";
import { TransformHeroProxy } from "./proxy/TransformHeroProxy";
import { TrialBossProxy } from "./proxy/TrialBossProxy";
import { UnlockProxy } from "./proxy/UnlockProxy";
import { VehicleProxy } from "./proxy/VehicleProxy";
import { WchessProxy } from "./proxy/WchessProxy";

/** Creates every proxy, and so registers every message, before the first request. */
export class ProxyLauncher implements IProxyLauncher {
  init(): void {
    const proxies = [
      ActivityProxy, TaskProxy, FriendProxy, RiskProxy, HeroArtifactProxy, GuildTranscriptProxy, TeamExpeditionProxy, ChatProxy, MailProxy,
      HangUpSystemProxy, RankingProxy, HeroProxy, MagicalProxy, AbyssMazeProxy, GuildProxy, RuneProxy, ShopProxy, BattleProxy, CanyonProxy,
      FishingProxy, GuildFortressProxy, HangUpCompetitionProxy, EliminationArenaProxy, ServerArenaProxy, SmithyProxy, GuildWarProxy,
      TestProxy, EquipProxy, TransformHeroProxy, AbyssLairProxy, DailyFortressProxy, ToyMakerProxy, ChampionProxy, TrialBossProxy,
      QualifyingProxy, ArenaProxy, BattleFormationProxy, ModuleTeamProxy, GashaponProxy, HeroDermaProxy, FishTankProxy, DecomposeProxy,
      SummonerDermaProxy, FriendPetProxy, CoordinateProxy, NihilityProxy, ReplacementProxy, SeasonArenaProxy, HeroChallengeProxy,
      GuildSkillProxy, AltarProxy, SummonerProxy, PlayerInfoProxy, AbyssMazeHeroProxy, TouchGoldHandProxy, TeamProxy, BagProxy, UnlockProxy,
      WchessProxy, ServerBossProxy, LoginGameProxy, CrystalTowerProxy, CanyonHeroProxy, HangUpSubscriberProxy, EliteArenaProxy,
      SubscribeMsgProxy, MiniGameProxy, FrameProxy, SummonerTitleProxy, EndlessTowerProxy, VehicleProxy, LoginProxy, GameDefProxy,
      BattleDefProxy,
    ];
    for (const proxy of proxies) void proxy.Ins;
  }
}
