import type { Triple } from "@/config/table";
import { Dictionary } from "@/extension/basecore/Dictionary";
import { AbyssMazeHeroListP_AbyssMazeHero_S2C as HeroListP } from "@/proxy/proto/AbyssMazeHeroProto";
import * as AbyssMazeHeroProto from "@/proxy/proto/AbyssMazeHeroProto";
import { AbyssMazeGameStatus_AbyssMaze_Enum as Status } from "@/proxy/proto/AbyssMazeProto";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { multiply } from "@/rules/costs";
import { ErrorCode, refuse } from "../errors";
import { family } from "../Family";
import { checkLine, mainLine } from "../hero/lineUps";
import { copyHeroes, copyRecords, isAlive, lineUpRequests } from "../modes/copies";
import { heroList, lineUp, mazeOf, openMaze, runOf } from "../modes/maze";
import type { Session } from "../Session";
import { settle } from "../settle";
import { constant } from "../tables";

/** Refuses to change the team once the run has begun. */
function checkStart(session: Session): void {
  if (openMaze(session).status !== Status.Zero) refuse(ErrorCode.BadRequest);
}

/** Requests that choose the team before the run. */
const choice = lineUpRequests(Feature.AbyssMaze, ({ owner }, session) => {
  checkStart(session);
  return { formation: Dictionary.of(mainLine(owner)) };
});

export default family("AbyssMazeHero", Feature.AbyssMaze, AbyssMazeHeroProto, {
  GetAbyssMazeHeroInfo: (_message, { player, world }) => ({ heroList: heroList(player, mazeOf(player, world)) }),
  ...choice,

  /** Only positions can change during a run. */
  ChangeFormation(message, session) {
    const maze = openMaze(session);
    if (maze.status !== Status.Gaming) return choice.ChangeFormation(message, session);
    const run = runOf(session.player);
    const line = new Map(message.formation);
    checkLine(run.owner, line);
    const uuids = [...line.values()];
    if (uuids.length !== Object.keys(maze.places).length || uuids.some((uuid) => !maze.places[uuid])) refuse(ErrorCode.BadRequest);
    maze.places = Object.fromEntries([...line].map(([pos, uuid]) => [uuid, pos]));
    lineUp(run, maze);
    session.push(HeroListP, { heroList: heroList(session.player, maze) });
    return { formation: message.formation };
  },

  ClearHeroList(_message, session) {
    checkStart(session);
    const { player } = session;
    return { heroList: copyRecords(copyHeroes(player, Feature.AbyssMaze, mainLine(player))) };
  },

  Resurrection({ uuids }, session) {
    const { player } = session;
    const maze = openMaze(session);
    const run = runOf(player);
    const fallen = [...new Set(uuids)];
    if (!fallen.length || fallen.some((uuid) => !maze.places[uuid] || isAlive(run, uuid))) refuse(ErrorCode.BadRequest);
    const { clientCost } = settle(player, multiply(constant<Triple[]>("AbyssMazeResurrectionCosts"), fallen.length));
    for (const uuid of fallen) {
      delete run.lives[uuid];
      maze.rises[uuid] = (maze.rises[uuid] ?? 0) + 1;
    }
    lineUp(run, maze);
    return { clientCost, heroList: heroList(player, maze) };
  },
});
