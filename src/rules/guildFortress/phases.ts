import {
  EActivityState_GuildFortress_Enum as Stage, type StateInfo_GuildFortress_S2C as StageInfo,
} from "@/proxy/proto/GuildFortressProto";
import { DAY, serverWeekday, startOfServerDay } from "../serverZone";

export enum GuildFortressFightType {
  None = 0,
  Week = 1,
  Month = 2,
}

/** Phases of a round. */
export enum GuildFortressState {
  Close = 0,
  Register = 1,
  WaitMatch = 2,
  /** The pairings are known. */
  MatchWatch = 3,
  /** The map can be viewed. */
  FightWatch = 4,
  /** Guilds' homes can't be attacked. */
  FightProtect = 5,
  FightNormal = 6,
  FightEnd = 7,
}

export interface GameStateInfo {
  state: GuildFortressState;
  serverStartDt: number;
  /** Start of the next phase. */
  serverEndDt: number;
}

/** Seconds of the phases within the server's stages. */
export interface Waits {
  match: number;
  watch: number;
  protect: number;
}

type Span = Required<Pick<StageInfo, "startDt" | "endDt">>;
const { Close, Register, WaitMatch, MatchWatch, FightWatch, FightProtect, FightNormal, FightEnd } = GuildFortressState;

/** Returns the phase at a time, from the server's stages; undefined if none of them is a fight. */
export function phaseAt(now: number, stages: Iterable<StageInfo>, { match, watch, protect }: Waits): GameStateInfo | undefined {
  const stageInfos = [...stages];
  const spanOf = (stage: Stage): Span | undefined => {
    const info = stageInfos.find(({ state }) => state === stage);
    return info && { startDt: info.startDt ?? 0, endDt: info.endDt ?? 0 };
  };
  /** Replaces a missing stage by an empty one. */
  const emptySpanBefore = ({ startDt }: Span): Span => ({ startDt, endDt: startDt });
  const fight = spanOf(Stage.Fight);
  if (!fight) return undefined;
  const pending = spanOf(Stage.Pending) ?? emptySpanBefore(fight);
  const register = spanOf(Stage.Match) ?? emptySpanBefore(pending);
  const matchEnd = pending.startDt + match;
  const protectionEnd = fight.startDt + protect;

  const phase = (state: GuildFortressState, serverStartDt: number, serverEndDt: number): GameStateInfo => (
    { state, serverStartDt, serverEndDt }
  );
  const isIn = ({ startDt, endDt }: Span): boolean => now >= startDt && now < endDt;
  if (now < register.startDt) return phase(Close, mondayOf(register.startDt), register.startDt);
  if (now >= fight.endDt) return phase(FightEnd, fight.endDt, sundayAfter(fight.endDt));
  if (isIn(register)) return phase(Register, register.startDt, register.endDt);
  if (isIn(pending)) {
    const watchStart = pending.endDt - watch;
    if (now < matchEnd) return phase(WaitMatch, pending.startDt, matchEnd);
    return now < watchStart ? phase(MatchWatch, matchEnd, watchStart) : phase(FightWatch, watchStart, pending.endDt);
  }
  if (isIn(fight)) {
    return now < protectionEnd ? phase(FightProtect, fight.startDt, protectionEnd) : phase(FightNormal, protectionEnd, fight.endDt);
  }
  return phase(Close, 0, 0);
}

/** Here, weeks begin on Sunday. */
const mondayOf = (time: number): number => startOfServerDay(time) - ((serverWeekday(time) % 7) - 1) * DAY;
const sundayAfter = (time: number): number => startOfServerDay(time) + (7 - (serverWeekday(time) % 7)) * DAY;
