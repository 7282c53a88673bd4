import type { Carries } from "@/extension/eventListener/Listener";
import type { EMapGridType_GuildFortress_Enum as Kind } from "@/proxy/proto/GuildFortressProto";
import type { GuildFortressBattlePlayerState } from "@/rules/guildFortress/fighters";

export enum GuildFortressBattleGuildState {
  Dead = 0,
  Normal = 1,
}

export enum GuildFortressBattleBuildShowState {
  Normal = 0,
  Fight = 1,
  /** A home during the phase in which homes are protected. */
  Protect = 2,
}

export enum GuildFortressBattleEvent {
  AutoFightBuildUpdate = 0,
  AutoFightPlayerUpdate = 1,
  PlayerInfoUpdate = 2,
  BuildInfoUpdate = 3,
  GuildInfoUpdate = 4,
  MoveInfoUpdate = 5,
  FightInfoUpdate = 6,
  DeadInfoUpdate = 7,
  FormationUpdate = 8,
  SpeedUpCdEnd = 9,
  /** A building has another owner. */
  BuildGuildUpdate = 10,
  BuildStateUpdate = 11,
  PlayerStateUpdate = 12,
  MyPlayerInfoUpdate = 13,
  MyPlayerStateUpdate = 14,
  ChallengeShowInfoUpdate = 15,
  ContinueKillShowInfoUpdate = 16,
  ShutDownShowInfoUpdate = 17,
  DefeatShowInfoUpdate = 18,
  AttackHomeShowInfoUpdate = 19,
  BroadcastShowInfoUpdate = 20,
  /** Moves the map to a tile. Carries the tile and the seconds of the movement. */
  LocationTile = 21,
  ClickBuild = 22,
  ClickMapEmpty = 23,
  BroadcastPopComplete = 24,
}

type Event = typeof GuildFortressBattleEvent;
/** Many events carry the ids of the records that have changed. */
export type BattleEvents = Carries<
  GuildFortressBattleEvent,
  Record<
    | Event["PlayerInfoUpdate" | "BuildInfoUpdate" | "GuildInfoUpdate" | "MoveInfoUpdate" | "FightInfoUpdate" | "DeadInfoUpdate"]
    | Event["BuildGuildUpdate" | "BuildStateUpdate" | "PlayerStateUpdate"],
    number[]
  > & { [GuildFortressBattleEvent.LocationTile]: [tile?: number, seconds?: number]; [GuildFortressBattleEvent.ClickBuild]: [build: number] }
>;

// Ids of buildings are the indices of their tiles; times are the server's, in seconds.

export interface GuildFortressBattleGuildInfoVo {
  id: number;
  /** Id of the building that is the guild's home. */
  homeId: number;
  colorId: number;
  name: string;
  serverId: number;
  /** Id of the guild that defeated this one; 0 while it's in the war. */
  killerId: number;
  curState: GuildFortressBattleGuildState;
  icon: string;
  avatar: string;
  fight: number;
}

export interface GuildFortressBattleBuildInfoVo {
  buildId: number;
  name: string;
  guardName: string;
  /** Id of the guild that holds it, or 0. */
  guildId: number;
  curLife: number;
  maxLife: number;
  score: number;
  costPower: number;
  costTime: number;
  /** Id of the guild whose home it is; 0 for other buildings. */
  originGuildId: number;
  buildType: Kind;
  curState: GuildFortressBattleBuildShowState;
}

export interface GuildFortressBattlePlayerInfoVo {
  playerId: number;
  playerName: string;
  playerAvatar: string;
  serverId: number;
  guildId: number;
  curPower: number;
  maxPower: number;
  /** Lives left. */
  life: number;
  /** Building where they are or march to; -1 once they're out. */
  gridId: number;
  fightCap: number;
  continueKillCount: number;
  curState: GuildFortressBattlePlayerState;
}

export interface GuildFortressBattlePlayerMoveInfoVo {
  playerId: number;
  originGridId: number;
  targetGridId: number;
  startDt: number;
  endDt: number;
  /** Seconds of the whole march, without speeding up. */
  costTime: number;
  /** Time from which the march can be sped up again. */
  speedUpCdEndDt: number;
}

export interface GuildFortressBattlePlayeFightInfoVo {
  playerId: number;
  /** Id of the other fighter; 0 for the building. */
  targetId: number;
  buildId: number;
  startDt: number;
  endDt: number;
  /** Whether the player began the fight. */
  isChallenge: boolean;
  oldContinueKillCount: number;
}

export interface GuildFortressBattlePlayeDeadInfoVo {
  playerId: number;
  startDt: number;
  endDt: number;
}
