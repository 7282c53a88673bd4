import { AbyssMazeEventLO, AbyssMazeLO } from "@/config/pve";
import { AbyssMazeHeroListP_AbyssMazeHero_S2C as HeroListP } from "@/proxy/proto/AbyssMazeHeroProto";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import * as AbyssMazeProto from "@/proxy/proto/AbyssMazeProto";
import { AbyssMazeGameStatus_AbyssMaze_Enum as Status, AbyssMazeGridType_AbyssMaze_Enum as Kind } from "@/proxy/proto/AbyssMazeProto";
import { EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import { canOpenCell, isGuard, rewardsOn } from "@/rules/maze";
import { developerOrders } from "../developerOrders";
import { ErrorCode, refuse } from "../errors";
import { family } from "../Family";
import { mainTeam } from "../hero/heroes";
import { hurtCopies } from "../modes/copies";
import { duel } from "../modes/fight";
import {
  changeLives, checkAlive, enterLayer, gridsOf, heroList, infoOf, type Maze, mazeOf, openMaze, resetMaze, runOf,
} from "../modes/maze";
import type { Session } from "../Session";
import { settle } from "../settle";
import { row, rows } from "../tables";

/** A cell of the current run. */
function cellOf(session: Session, pos = 0): { maze: Maze; run: ReturnType<typeof runOf>; cell: Maze["cells"][number] } {
  const maze = openMaze(session);
  if (maze.status !== Status.Gaming) refuse(ErrorCode.BadRequest);
  const run = runOf(session.player);
  checkAlive(run, maze);
  return { maze, run, cell: maze.cells[pos - 1] ?? refuse(ErrorCode.Missing) };
}

const pushHeroes = (session: Session, maze: Maze): void => session.push(HeroListP, { heroList: heroList(session.player, maze) });

const isBossBeaten = ({ cells }: Maze): boolean =>
  cells.some(({ event, isDone }) => isDone && rows(AbyssMazeEventLO).get(event)?.type === Kind.Boss);

developerOrders(
  {},
  {
    resetAbyssMaze: (_extra, { player }) => resetMaze(player),

    setAbyssMazeLayer(extra, session) {
      const maze = openMaze(session);
      if (maze.status !== Status.Gaming) refuse(ErrorCode.ModeClosed);
      enterLayer(maze, row(AbyssMazeLO, Number(extra)));
    },
  },
);

export default family("AbyssMaze", Feature.AbyssMaze, AbyssMazeProto, {
  GetAbyssMazeInfo: (_message, { player, world }) => infoOf(mazeOf(player, world)),

  StartGame({ layer = 0 }, session) {
    const maze = openMaze(session);
    const run = runOf(session.player);
    if (layer !== maze.layer + 1 || maze.status === Status.End) refuse(ErrorCode.BadRequest);
    if (maze.status === Status.Zero) maze.places = Object.fromEntries(mainTeam(run.owner).map(({ uuid, pos }) => [uuid, pos!]));
    else if (!isBossBeaten(maze)) refuse(ErrorCode.NotReached);
    const next = rows(AbyssMazeLO).get(layer);
    if (next) {
      // Living heroes heal fully.
      changeLives(run, maze, 100);
      enterLayer(maze, next);
    } else maze.status = Status.End;
    return infoOf(maze);
  },

  KnockFloor({ pos = 0 }, session) {
    const { maze, run, cell } = cellOf(session, pos);
    if (!canOpenCell(pos, gridsOf(maze), rows)) refuse(ErrorCode.NotReached);
    const event = rows(AbyssMazeEventLO).get(cell.event);
    cell.isOpen = true;
    cell.isDone = !event;
    if (event?.type === Kind.Mine) {
      cell.isDone = true;
      changeLives(run, maze, event.life);
      pushHeroes(session, maze);
    }
    return infoOf(maze);
  },

  TriggerEvent({ pos }, session) {
    const { player, world } = session;
    const { maze, run, cell } = cellOf(session, pos);
    if (!cell.isOpen || cell.isDone) refuse(ErrorCode.BadRequest);
    const event = row(AbyssMazeEventLO, cell.event);
    const { id, type, life, needs, costs } = event;
    const layer = row(AbyssMazeLO, maze.layer);
    const rewards = rewardsOn(layer.id, event);
    if (isGuard(type)) {
      const foes = type === Number(Kind.Boss) ? layer.boss : layer.guards;
      const { lives } = duel(world, BattleType.EBattleTypeAbyssMaze, { player: run.owner, lives: run.lives }, foes ?? [], {
        watchers: [player],
        onWin() {
          cell.isDone = true;
          return settle(player, [], rewards).clientReward;
        },
      });
      hurtCopies(run, lives[0]);
      pushHeroes(session, maze);
      return infoOf(maze);
    }
    if (needs && !maze.props[needs]) refuse(ErrorCode.LackItem);
    const settled = settle(player, costs, rewards);
    if (needs) maze.props[needs]!--;
    if (type === Number(Kind.Prop)) maze.props[id] = (maze.props[id] ?? 0) + 1;
    if (life) {
      changeLives(run, maze, life);
      pushHeroes(session, maze);
    }
    cell.isDone = true;
    return { ...settled, ...infoOf(maze) };
  },
});
