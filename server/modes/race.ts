import { HangUpCompetitionEncounterLO, HangUpCompetitionInspireLO } from "@/config/hangup";
import type { Attribute } from "@/config/table";
import { EAttrType_Battle_Enum as Attr, EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { HangUpCompetitionBuff_HangUpCompetition_Enum as Buff } from "@/proxy/proto/HangUpCompetitionProto";
import { lastRaceEnd, raceWeek, TournamentStageType as Stage } from "@/rules/race";
import { startOfServerWeek } from "@/rules/serverZone";
import { secondsAway } from "../absences";
import type { Player } from "../Player";
import { records, resetWeekly } from "../records";
import { row, rows } from "../tables";
import type { World } from "../World";
import { hangUp, newProgress } from "./hangUp";
import { idleLoop } from "./idleLoop";

const newRace = () => ({
  ...newProgress(),
  hadEnrolled: false,
  /** How often the team has been inspired. */
  level: 0,
  buffs: [] as { id: number; endDt: number }[],
  /** Encounters of the current round and of the next one; 0 for none. */
  curId: 0,
  nextId: 0,
  /** Bonus from taps in the last battle, in ten-thousandths. */
  cheers: 0,
  watchAdDt: 0,
  watchAdTimes: 0,
  typeTimes: {} as Record<number, number>,
});

const recordOf = records("HangUpCompetition", () => ({
  ...newRace(),
  day: 0,
  /** Result of the last match that is over, and the start of its week. */
  last: { day: 0, record: 0 },
}));

/** The demo account's progress, if a match is on when it first comes. */
const DEMO = { hadEnrolled: true, sectionId: 23, record: 22, targeted: [5, 10, 15] };
/** Residents take part from this stage on. */
const MIN_STAGE = 35;

export const phaseOf = ({ now }: World): Stage => raceWeek(now, rows)?.phase ?? Stage.endStage;

/** The player's race of this week. */
export function raceOf(player: Player, world: World): ReturnType<typeof recordOf> {
  const { day } = recordOf(player);
  const state = resetWeekly(recordOf(player), world.now, newRace());
  if (player === world.demo && !day && phaseOf(world) === Stage.matchStage) Object.assign(state, structuredClone(DEMO));
  return state;
}

export const isRacing = (player: Player, world: World): boolean => raceOf(player, world).hadEnrolled && phaseOf(world) === Stage.matchStage;

/** Whether a player took part in the race of a time, even if its week is over. */
export const tookPart = (player: Player, time: number): boolean => {
  const { day, hadEnrolled } = recordOf(player);
  return hadEnrolled && day === startOfServerWeek(time);
};

const buffsIn = (player: Player, now: number, type: Buff) =>
  recordOf(player).buffs.flatMap(({ id, endDt }) => {
    const encounter = row(HangUpCompetitionEncounterLO, id);
    return endDt > now && encounter.buffType === type ? encounter : [];
  });

export const race = idleLoop(BattleType.EBattleTypeHangUpCompetition, {
  progressOf: recordOf,
  feature: Feature.HangUpCompetition,
  buffsOf(player, { now }) {
    const { level, cheers } = recordOf(player);
    const encounters = buffsIn(player, now, Buff.Attr).flatMap(({ effect }) => effect as Attribute[]);
    return [...(rows(HangUpCompetitionInspireLO).get(level)?.attr ?? []), ...encounters, [Attr.Atk, cheers], [Attr.Life, cheers]];
  },
  income: (player, { now }) => 1 + buffsIn(player, now, Buff.Profit).reduce((sum, { effect }) => sum + (effect as [number])[0] / 1000, 0),
});

export function addBuff(player: Player, now: number, id: number): void {
  const state = recordOf(player);
  const others = state.buffs.filter((buff) => buff.id !== id && buff.endDt > now);
  state.buffs = [...others, { id, endDt: now + row(HangUpCompetitionEncounterLO, id).duration }];
}

export function noteResult(player: Player, time: number): void {
  recordOf(player).last = { day: startOfServerWeek(time), record: recordOf(player).record };
}

/** Sections passed in the match at a time, or in the last one before its start. Residents race during the whole match. */
export function sectionsPassed(player: Player, { world, now }: { world: World; now: number }): number {
  const { matchStart = 0, matchEnd = 0 } = raceWeek(now, rows) ?? {};
  if (!world.isResident(player)) {
    if (now >= matchStart) return tookPart(player, now) ? recordOf(player).record : 0;
    const { day, record } = recordOf(player).last;
    return day === startOfServerWeek(lastRaceEnd(now, rows) - 1) ? record : 0;
  }
  const stage = hangUp(player).record;
  if (stage < MIN_STAGE) return 0;
  const elapsedShare = now < matchStart ? 1 : Math.min((now - matchStart) / (matchEnd - matchStart), 1);
  return Math.min(2 * (stage - 10) + (player.playerId % 5), 100) * Math.sqrt(elapsedShare);
}

/** Seconds of the match that a player missed since a time, until now or its end. */
export function missedSeconds(player: Player, world: World, since: number, now: number): number {
  const { matchStart = 0, matchEnd = 0 } = raceWeek(now, rows) ?? {};
  return secondsAway(player, world, Math.max(since, matchStart), Math.min(now, matchEnd));
}
