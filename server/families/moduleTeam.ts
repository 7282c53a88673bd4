import type { Fill } from "@/extension/socket/fields";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { HeroPutDownType_Hero_Enum as PutDown } from "@/proxy/proto/HeroProto";
import * as ModuleTeamProto from "@/proxy/proto/ModuleTeamProto";
import { ModuleHeroListP_ModuleTeam_S2C, type ModuleTeam_ModuleTeam_S2C } from "@/proxy/proto/ModuleTeamProto";
import { isLocked } from "@/rules/eliminationArena";
import { ErrorCode, refuse } from "../errors";
import { family } from "../Family";
import { heroRecord, ownHero } from "../hero/heroes";
import { checkLine, type Line, lineOfMode, mainLine, modeTeams, powerOfTeam, putDown } from "../hero/lineUps";
import { ChangeTracker } from "../ChangeTracker";
import type { Player } from "../Player";
import type { Session } from "../Session";
import { secondsOpen } from "../tournament/season";

const TOURNAMENT: number[] = [Feature.EliminationArena1, Feature.EliminationArena2, Feature.EliminationArena3];

type Team = Fill<ModuleTeam_ModuleTeam_S2C>;

/** The race uses the main team until it has its own. */
function lineOf(player: Player, moduleId: number): Line {
  const line = lineOfMode(player, moduleId);
  return line.size || moduleId !== Number(Feature.HangUpCompetition) ? line : mainLine(player);
}

function teamOf(player: Player, moduleId: number): Team {
  const line = [...lineOf(player, moduleId)];
  const heroes = line.map(([_pos, uuid]) => heroRecord(player, ownHero(player, uuid)));
  return { moduleId, heroList: line.map(([pos, uuid]) => ({ uuid, pos })), fightCap: powerOfTeam(heroes) };
}

function saveTeam({ player, world }: Session, moduleId: number, line: Line): Team {
  if (!Feature[moduleId]) refuse(ErrorCode.Missing);
  if (TOURNAMENT.includes(moduleId) && isLocked(secondsOpen(world.now))) refuse(ErrorCode.NotReached);
  checkLine(player, line);
  modeTeams(player).teams[moduleId] = Object.fromEntries(line);
  return teamOf(player, moduleId);
}

function allTeams(player: Player): Team[] {
  const moduleIds = new Set([Feature.HangUpCompetition, ...Object.keys(modeTeams(player).teams).map(Number)]);
  return Array.from(moduleIds, (moduleId) => teamOf(player, moduleId));
}

/** A team's record changes when one of its heroes grows. */
const tracker = new ChangeTracker(({ player }) => allTeams(player).map((team) => [team.moduleId!, team]));

export default family(
  "ModuleTeam",
  null,
  ModuleTeamProto,
  {
    GetModuleTeamInfo({ moduleId }, session) {
      tracker.follow(session);
      return { moduleTeams: moduleId ? [teamOf(session.player, moduleId)] : allTeams(session.player) };
    },

    ChangeModuleHeroList: ({ moduleId = 0, formation }, session) => ({ moduleTeam: saveTeam(session, moduleId, new Map(formation)) }),

    HeroPutDown({ moduleId = 0, pos = 0, newUuid, type = PutDown.Normal }, session) {
      const { player } = session;
      const before = lineOf(player, moduleId);
      const { line, clientReward } = putDown(player, before, pos, type, newUuid);
      const heroList = [before.get(pos)!, ...line.values()].map((uuid) => heroRecord(player, ownHero(player, uuid)));
      return { clientReward, heroList, moduleTeam: saveTeam(session, moduleId, line) };
    },
  },
  {
    pushChanges(session) {
      for (const moduleTeam of tracker.takeChanges(session)) session.push(ModuleHeroListP_ModuleTeam_S2C, { moduleTeam });
    },
  },
);
