import { HeroLO } from "@/config/hero";
import { startOfServerDay } from "@/rules/serverZone";
import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { fishingRecord as fisher } from "./fishing/fisher";
import { challengeInfo } from "./modes/hangUp";
import type { Player } from "./Player";
import { profile } from "./profile";
import { row } from "./tables";
import type { World } from "./World";

/** A player and their world, such as a session. */
export interface Doer {
  readonly player: Player;
  readonly world: World;
}

type Listener = (doer: Doer, kind: When, num: number) => void;
const listeners: Listener[] = [];

/** Adds a listener for what players do. */
export const onDeed = (listener: Listener): void => void listeners.push(listener);

/** Tells tasks and activities what a player has done; call it once everything has succeeded. */
export function countDeed({ player, world }: Doer, kind: When, num = 1): void {
  if (num) for (const listener of listeners) listener({ player, world }, kind, num);
}

const figures: Partial<Record<When, (player: Player) => number>> = {
  [When.HangUpSystemSection]: (player) => challengeInfo(player).record ?? 0,
  [When.HeroMaxUpGrade]: ({ holdings }) => Math.max(0, ...holdings.heroes.map(({ level }) => level)),
  [When.HeroSubTypeNum]: ({ holdings }) => new Set(holdings.heroes.map(({ code }) => row(HeroLO, code).subType)).size,
  [When.LevelUpRole]: ({ holdings }) => holdings.level,
  [When.FisherLevelUp]: (player) => fisher(player).level,
  [When.VipLevelChange]: (player) => profile(player).vipLevel,
};

/** Declares a figure that is read from the player's data instead of counted. */
export function defineFigure(kind: When, figure: (player: Player) => number): void {
  figures[kind] = figure;
}

/** Returns such a figure, or nothing if the kind is counted. */
export const figureOf = (player: Player, kind: When): number | undefined => figures[kind]?.(player);

/** Counts today as a login day, once. */
export function countDay({ player, world }: Doer): void {
  const record = profile(player);
  const today = startOfServerDay(world.now);
  if (record.lastDay === today) return;
  record.lastDay = today;
  record.loginDays++;
  countDeed({ player, world }, When.LoginDay);
}
