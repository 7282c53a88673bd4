import type { Fill } from "@/extension/socket/fields";
import * as BattleFormationProto from "@/proxy/proto/BattleFormationProto";
import { type BattleFormationInfo_BattleFormation_S2C, BattleFormationInfoP_BattleFormation_S2C } from "@/proxy/proto/BattleFormationProto";
import { RuneLO } from "@/config/equip";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { isSlotOpen, RUNE_SLOTS, typeOfSlot } from "@/rules/runes";
import { ErrorCode, refuse } from "../errors";
import { family } from "../Family";
import { SLOTS } from "../hero/heroes";
import { checkLine, formations, type Place, placesOf, powerOfTeam, teamOf } from "../hero/lineUps";
import { heldPieces, type Piece, pieceOf } from "../hero/pieces";
import { ownTreasure } from "../hero/treasures";
import { challengeInfo } from "../modes/hangUp";
import { ChangeTracker } from "../ChangeTracker";
import type { Player } from "../Player";
import { checkName } from "../profile";
import { row, rows } from "../tables";

const TEAMS = [1, 2, 3, 4, 5];
const NAME_LENGTH = 8;

type Team = Fill<BattleFormationInfo_BattleFormation_S2C>;

function infoOf(player: Player, teamId: number): Team {
  const team = teamOf(player, teamId);
  return { teamId, teamName: formations(player).teams[teamId]?.name, ...team, fightCap: powerOfTeam(team.heroList) };
}

const known = (teamId = 0): number => (TEAMS.includes(teamId) ? teamId : refuse(ErrorCode.Missing));

/** None if the hero wears exactly these, so that later changes apply. */
function kept(heroUuid: string, chosen: string[], held: readonly Piece[]): string[] {
  const own = held.filter((piece) => piece.heroUuid === heroUuid).map(({ uuid }) => uuid);
  return String([...chosen].sort()) === String(own.sort()) ? [] : chosen;
}

/** Refuses more runes of a type than there are open positions for it. */
function checkRunes(player: Player, worn: readonly string[]): void {
  const { sectionId = 0 } = challengeInfo(player);
  const open = Array.from({ length: RUNE_SLOTS }, (_, i) => i + 1).filter((pos) => isSlotOpen(pos, sectionId, rows)).map(typeOfSlot);
  for (const uuid of worn) {
    const place = open.indexOf(row(RuneLO, pieceOf(heldPieces(player, "runes"), uuid).code).type);
    if (place < 0) refuse(ErrorCode.Limit);
    open.splice(place, 1);
  }
}

/** Saves a team. No hero may stand in two places, or lend its growth to two. */
function saveTeam(player: Player, teamId: number, places: Place[]): Team {
  const lines = (["heroUuid", "originalHeroUuid"] as const).map((uuid) => new Map(places.map((place) => [place.pos, place[uuid]])));
  for (const line of lines) checkLine(player, line);
  if (lines[0]!.size < places.length) refuse(ErrorCode.BadRequest);
  const { teams } = formations(player);
  teams[teamId] = { ...teams[teamId], places };
  return infoOf(player, teamId);
}

const tracker = new ChangeTracker(({ player }) => TEAMS.map((teamId) => [teamId, infoOf(player, teamId)]));

export default family(
  "BattleFormation",
  Feature.BattleFormation1,
  BattleFormationProto,
  {
    GetBattleFormationInfo(_message, session) {
      tracker.follow(session);
      const moduleList = Object.entries(formations(session.player).chosen).map(([id, teamId]) => ({ moduleId: Number(id), teamId }));
      return { teamList: TEAMS.map((teamId) => infoOf(session.player, teamId)), moduleList };
    },

    ModifyBattleFormationName({ teamId, teamName = "" }, { player }) {
      checkName(teamName, NAME_LENGTH);
      const { teams } = formations(player);
      teams[known(teamId)] = { ...(teams[teamId!] ?? { places: [] }), name: teamName };
    },

    ModifyBattleFormationTeam({ teamId, battleFormationTeamInfo }, { player }) {
      const places = Array.from(battleFormationTeamInfo?.battleFormationHeroList ?? [], (entry): Place => {
        const { heroUuid = "", pos = 0, originalHeroUuid, heroArtifactUuids = [], magicalUuids = [], runeUuidInfos = [] } = entry;
        const copies = [...runeUuidInfos].flatMap(({ num = 1, ...rune }) =>
          Array<{ uuid?: string; pos?: number }>(Math.min(num, RUNE_SLOTS)).fill(rune),
        );
        const worn = copies.map(({ uuid = "" }) => uuid);
        const treasures = [...magicalUuids].slice(0, 1);
        for (const uuid of treasures) ownTreasure(heldPieces(player, "magicals"), uuid);
        checkRunes(player, worn);
        const runes = heldPieces(player, "runes");
        // The team may have the hero's own runes in other slots.
        const isMoved = copies.some(({ uuid, pos }) => {
          const own = runes.find((rune) => rune.uuid === uuid && rune.heroUuid === heroUuid);
          return !!pos && !!own?.pos && own.pos !== pos;
        });
        return {
          heroUuid, pos, originalHeroUuid: originalHeroUuid || heroUuid,
          toys: kept(heroUuid, [...heroArtifactUuids].slice(0, 1), heldPieces(player, "toys")),
          runes: isMoved ? worn : kept(heroUuid, worn, runes),
          runePlaces: copies.map((rune) => rune.pos ?? 0),
          treasures: kept(heroUuid, treasures, heldPieces(player, "magicals")),
        };
      });
      return { battleFormationInfo: saveTeam(player, known(teamId), places) };
    },

    PutHeroOnByOneKey({ teamId, uuid = "" }, { player }) {
      const places = placesOf(player, known(teamId));
      const pos = SLOTS.find((slot) => !places.some((place) => place.pos === slot)) ?? refuse(ErrorCode.Limit);
      return { battleFormationInfo: saveTeam(player, teamId!, [...places, { heroUuid: uuid, pos, originalHeroUuid: uuid }]) };
    },

    ChooseBattleFormationTeam({ moduleId = 0, teamId = 0 }, { player }) {
      if (!Feature[moduleId] || (teamId && !placesOf(player, known(teamId)).length)) refuse(ErrorCode.BadRequest);
      formations(player).chosen[moduleId] = teamId;
      return { moduleInfo: { moduleId, teamId } };
    },
  },
  {
    pushChanges(session) {
      const teamList = tracker.takeChanges(session);
      if (teamList.length) session.push(BattleFormationInfoP_BattleFormation_S2C, { teamList });
    },
  },
);
