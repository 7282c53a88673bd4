import { AbyssMazeEventLO, type AbyssMazeLO } from "@/config/pve";
import { DAY, startOfServerWeek } from "@/rules/serverZone";
import { Dictionary } from "@/extension/basecore/Dictionary";
import type { Fill } from "@/extension/socket/fields";
import type { AbyssMazeHeroInfo_AbyssMazeHero_S2C } from "@/proxy/proto/AbyssMazeHeroProto";
import {
  AbyssMazeGameStatus_AbyssMaze_Enum as Status, type AbyssMazeGrid_AbyssMaze_S2C, AbyssMazeGridType_AbyssMaze_Enum as Kind,
  type AbyssMazeInfo_AbyssMaze_S2C,
} from "@/proxy/proto/AbyssMazeProto";
import { EBattleSide_Battle_Enum as Side } from "@/proxy/proto/BattleProto";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { heroEntity } from "@/rules/battle/entities";
import { distance, entranceOf } from "@/rules/maze";
import { defineFigure } from "../deeds";
import { ErrorCode, refuse } from "../errors";
import { changeHeroes, heroRecord, ownHero } from "../hero/heroes";
import type { Player } from "../Player";
import { randomInt } from "../random";
import { records } from "../records";
import type { Session } from "../Session";
import { row, rows } from "../tables";
import type { World } from "../World";
import { type Copies, copiesOf, copyRecords, dropCopies, isAlive } from "./copies";
import { periodOn } from "./periods";

interface Cell {
  /** 0 for none. */
  event: number;
  isOpen?: boolean;
  isDone?: boolean;
}

const newRun = () => ({
  status: Status.Zero,
  layer: 0,
  cells: [] as Cell[],
  /** Number of each item, by event. */
  props: {} as Record<number, number>,
  /** Positions by hero, including the fallen. */
  places: {} as Record<string, number>,
  /** How often each hero was revived. */
  rises: {} as Record<string, number>,
});

const recordOf = records("AbyssMaze", () => ({ period: 0, ...newRun() }));
export type Maze = ReturnType<typeof recordOf>;
defineFigure(When.RiskLayerMaxClear, (player) => recordOf(player).layer);

/** Midnight at the start of the current period; 0 between two. */
function periodAt(now: number): number {
  const [_from, _to, days] = periodOn(Feature.AbyssMaze, now) ?? [];
  return days ? startOfServerWeek(now) + DAY * (days[0]! - 1) : 0;
}

/** The current period's run. */
export function mazeOf(player: Player, { now }: World): Maze {
  const maze = recordOf(player);
  const period = periodAt(now);
  if (maze.period !== period) resetMaze(player);
  return Object.assign(maze, { period });
}

/** The same, refused while the maze is closed. */
export function openMaze({ player, world }: Session): Maze {
  const maze = mazeOf(player, world);
  return maze.period ? maze : refuse(ErrorCode.ModeClosed);
}

/** Resets the period's run. */
export function resetMaze(player: Player): void {
  Object.assign(recordOf(player), newRun());
  dropCopies(player, Feature.AbyssMaze);
}

/** Creates a layer. Its entrance is open and has no mine next to it. */
export function enterLayer(maze: Maze, layer: AbyssMazeLO): void {
  const entrance = entranceOf(layer.size);
  const freePositions = Array.from({ length: layer.size }, (_, index) => index + 1).filter((pos) => pos !== entrance);
  const cells: Cell[] = Array.from({ length: layer.size }, () => ({ event: 0 }));
  const restrictions: Partial<Record<Kind, (pos: number) => boolean>> = {
    // Opposite the entrance.
    [Kind.Boss]: (pos) => distance(pos, entrance) === distance(1, entrance),
    [Kind.Mine]: (pos) => distance(pos, entrance) > 1,
  };
  const events = (layer.events ?? []).flatMap(([event, count]) => Array.from({ length: count }, () => row(AbyssMazeEventLO, event)));
  const choicesFor = ({ type }: AbyssMazeEventLO): number[] => freePositions.filter(restrictions[type as Kind] ?? (() => true));
  // Those with the fewest choices come first, or mines could take all places of the boss.
  for (const event of events.sort((a, b) => choicesFor(a).length - choicesFor(b).length)) {
    const choices = choicesFor(event);
    const pos = choices[randomInt(choices.length)]!;
    freePositions.splice(freePositions.indexOf(pos), 1);
    cells[pos - 1]!.event = event.id;
  }
  Object.assign(cells[entrance - 1]!, { isOpen: true, isDone: true });
  Object.assign(maze, { status: Status.Gaming, layer: layer.id, cells, props: {} });
}

/** Returns only open cells, as clients mustn't know the others. */
export function gridsOf({ cells }: Maze): Fill<AbyssMazeGrid_AbyssMaze_S2C>[] {
  const isMine = ({ event }: Cell): boolean => rows(AbyssMazeEventLO).get(event)?.type === Kind.Mine;
  const mines = cells.flatMap((cell, index) => (isMine(cell) ? index + 1 : []));
  return cells.flatMap(({ event, isOpen, isDone }, index) => {
    if (!isOpen) return [];
    const pos = index + 1;
    return { pos, eventId: event, isDone, mines: mines.filter((mine) => distance(mine, pos) === 1).length };
  });
}

export function infoOf(maze: Maze): { info: Fill<AbyssMazeInfo_AbyssMaze_S2C> } {
  const { status, layer, props } = maze;
  return { info: { status, layer, gridList: gridsOf(maze), propList: Dictionary.ofRecord(props) } };
}

// The heroes of the run

export const runOf = (player: Player): Copies => copiesOf(player, Feature.AbyssMaze) ?? refuse(ErrorCode.Missing);

const lifeMax = ({ owner }: Copies, uuid: string): number =>
  heroEntity(heroRecord(owner, ownHero(owner, uuid)), Side.EBattleSideAttack, rows).lifeMax!;

export function heroList(player: Player, { places, rises }: Maze): Fill<AbyssMazeHeroInfo_AbyssMazeHero_S2C>[] {
  const run = runOf(player);
  return copyRecords(run).flatMap((copy) => {
    const { uuid = "" } = copy.hero!;
    const pos = places[uuid];
    if (!pos) return [];
    const life = run.lives[uuid] ?? lifeMax(run, uuid);
    return { ...copy, hero: { ...copy.hero, pos }, bloodvolume: Math.ceil(life), resurrectionnum: rises[uuid] };
  });
}

const aliveHeroes = (run: Copies, { places }: Maze): string[] => Object.keys(places).filter((uuid) => isAlive(run, uuid));

/** Refuses without a living hero. */
export function checkAlive(run: Copies, maze: Maze): void {
  if (!aliveHeroes(run, maze).length) refuse(ErrorCode.NotReached);
}

/** Changes the life of all living heroes by some percent. Nobody dies of it. */
export function changeLives(run: Copies, maze: Maze, percent: number): void {
  for (const uuid of aliveHeroes(run, maze)) {
    const maxLife = lifeMax(run, uuid);
    run.lives[uuid] = Math.min(maxLife, Math.max(1, (run.lives[uuid] ?? maxLife) + (maxLife * percent) / 100));
  }
}

/** Puts the living heroes on their positions. */
export function lineUp(run: Copies, { places }: Maze): void {
  changeHeroes(run.owner, Object.fromEntries(Object.keys(places).map((uuid) => [uuid, { pos: isAlive(run, uuid) ? places[uuid] : 0 }])));
}
