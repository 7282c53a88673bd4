import { EPlayerState_GuildFortress_Enum as State } from "@/proxy/proto/GuildFortressProto";

export enum GuildFortressBattlePlayerState {
  /** Has to set a line-up first. */
  Init = 0,
  Dead = 1,
  StandBy = 2,
  Move = 3,
  Fight = 4,
  /** The guild has been eliminated. */
  Fail = 5,
}

const STATES: Partial<Record<number, GuildFortressBattlePlayerState>> = {
  [State.Normal]: GuildFortressBattlePlayerState.StandBy,
  [State.Move]: GuildFortressBattlePlayerState.Move,
  [State.Fight]: GuildFortressBattlePlayerState.Fight,
};

/** Returns a fighter's state from the server's record. `until` is the end of a dead fighter's wait. */
export function fighterState(
  state: number | undefined, until: number, now: number, lives: number,
): GuildFortressBattlePlayerState | undefined {
  if (state) return STATES[state];
  return until > now || lives <= 0 ? GuildFortressBattlePlayerState.Dead : GuildFortressBattlePlayerState.Init;
}
