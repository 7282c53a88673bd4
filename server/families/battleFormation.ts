import type { Fill } from "@/extension/socket/fields";
import * as BattleFormationProto from "@/proxy/proto/BattleFormationProto";
import {
  BattleFormationInfoP_BattleFormation_S2C, type BattleFormationInfo_BattleFormation_S2C,
} from "@/proxy/proto/BattleFormationProto";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { ErrorCode, refuse } from "../errors";
import { family } from "../Family";
import { SLOTS } from "../heroes";
import { checkLine, numbered, type Place, placesOf, powerOfTeam, teamHeroes } from "../lineUps";
import { News } from "../News";
import type { Player } from "../Player";
import { checkName } from "./playerInfo";

const TEAMS = [1, 2, 3, 4, 5];
const NAME_LENGTH = 8;

type Team = Fill<BattleFormationInfo_BattleFormation_S2C>;

function teamOf(player: Player, teamId: number): Team {
  const heroList = teamHeroes(player, teamId);
  return { teamId, teamName: numbered(player).teams[teamId]?.name, heroList, fightCap: powerOfTeam(heroList) };
}

const known = (teamId = 0): number => (TEAMS.includes(teamId) ? teamId : refuse(ErrorCode.Missing));

/** What raised one hero serves one place alone, be it its own or that of who stands for it. */
function stand(player: Player, teamId: number, places: Place[]): Team {
  const lines = (["heroUuid", "originalHeroUuid"] as const).map((uuid) => new Map(places.map((place) => [place.pos, place[uuid]])));
  for (const line of lines) checkLine(player, line);
  if (lines[0]!.size < places.length) refuse(ErrorCode.BadRequest);
  const { teams } = numbered(player);
  teams[teamId] = { ...teams[teamId], places };
  return teamOf(player, teamId);
}

const news = new News(({ player }) => TEAMS.map((teamId) => [teamId, teamOf(player, teamId)]));

export default family(
  "BattleFormation",
  BattleFormationProto,
  {
    GetBattleFormationInfo(_message, session) {
      news.follow(session);
      const moduleList = Object.entries(numbered(session.player).chosen).map(([id, teamId]) => ({ moduleId: Number(id), teamId }));
      return { teamList: TEAMS.map((teamId) => teamOf(session.player, teamId)), moduleList };
    },

    ModifyBattleFormationName({ teamId, teamName = "" }, { player }) {
      checkName(teamName, NAME_LENGTH);
      const { teams } = numbered(player);
      teams[known(teamId)] = { ...(teams[teamId!] ?? { places: [] }), name: teamName };
    },

    ModifyBattleFormationTeam({ teamId, battleFormationTeamInfo }, { player }) {
      const places = Array.from(battleFormationTeamInfo?.battleFormationHeroList ?? [], ({ heroUuid = "", pos = 0, originalHeroUuid }) => ({
        heroUuid, pos, originalHeroUuid: originalHeroUuid || heroUuid,
      }));
      return { battleFormationInfo: stand(player, known(teamId), places) };
    },

    PutHeroOnByOneKey({ teamId, uuid = "" }, { player }) {
      const places = placesOf(player, known(teamId));
      const pos = SLOTS.find((slot) => !places.some((place) => place.pos === slot)) ?? refuse(ErrorCode.Limit);
      return { battleFormationInfo: stand(player, teamId!, [...places, { heroUuid: uuid, pos, originalHeroUuid: uuid }]) };
    },

    ChooseBattleFormationTeam({ moduleId = 0, teamId = 0 }, { player }) {
      if (!Feature[moduleId] || (teamId && !placesOf(player, known(teamId)).length)) refuse(ErrorCode.BadRequest);
      numbered(player).chosen[moduleId] = teamId;
      return { moduleInfo: { moduleId, teamId } };
    },
  },
  (session) => {
    const teamList = news.of(session);
    if (teamList.length) session.push(BattleFormationInfoP_BattleFormation_S2C, { teamList });
  },
);
