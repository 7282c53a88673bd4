import { EPlayerState_GuildFortress_Enum as State } from "@/proxy/proto/GuildFortressProto";

export enum GuildFortressBattlePlayerState {
  /** Has to line up before anything else. */
  Init = 0,
  Dead = 1,
  StandBy = 2,
  Move = 3,
  Fight = 4,
  /** Out with the guild. */
  Fail = 5,
}

const STATES: Partial<Record<number, GuildFortressBattlePlayerState>> = {
  [State.Normal]: GuildFortressBattlePlayerState.StandBy,
  [State.Move]: GuildFortressBattlePlayerState.Move,
  [State.Fight]: GuildFortressBattlePlayerState.Fight,
};

/** What a fighter does, by the server's record; of the dead, who have lives left, until when. */
export function fighterState(
  state: number | undefined, until: number, now: number, lives: number,
): GuildFortressBattlePlayerState | undefined {
  if (state) return STATES[state];
  return until > now || lives <= 0 ? GuildFortressBattlePlayerState.Dead : GuildFortressBattlePlayerState.Init;
}
