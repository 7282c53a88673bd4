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

/** Returns a request's team id, or refuses it. */
const checkedId = (teamId = 0): number => (TEAMS.includes(teamId) ? teamId : refuse(ErrorCode.Missing));

/** Returns the chosen gear as the team saves it: none if the hero wears exactly this, so that later changes apply. */
function gearToSave(heroUuid: string, chosen: string[], pieces: readonly Piece[]): string[] {
  const worn = pieces.filter((piece) => piece.heroUuid === heroUuid).map(({ uuid }) => uuid);
  return String([...chosen].sort()) === String(worn.sort()) ? [] : chosen;
}

/** Refuses more runes of a type than there are open positions for it. */
function checkRunes(player: Player, uuids: readonly string[]): void {
  const { sectionId = 0 } = challengeInfo(player);
  const positions = Array.from({ length: RUNE_SLOTS }, (_, index) => index + 1);
  const freeTypes = positions.filter((pos) => isSlotOpen(pos, sectionId, rows)).map(typeOfSlot);
  for (const uuid of uuids) {
    const { code } = pieceOf(heldPieces(player, "runes"), uuid);
    const index = freeTypes.indexOf(row(RuneLO, code).type);
    if (index < 0) refuse(ErrorCode.Limit);
    freeTypes.splice(index, 1);
  }
}

/** Saves a team. No hero may stand in two places, or lend its growth to two. */
function saveTeam(player: Player, teamId: number, places: Place[]): Team {
  const line = new Map(places.map(({ pos, heroUuid }) => [pos, heroUuid]));
  checkLine(player, line);
  checkLine(player, new Map(places.map(({ pos, originalHeroUuid }) => [pos, originalHeroUuid])));
  if (line.size < places.length) refuse(ErrorCode.BadRequest);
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
      teams[checkedId(teamId)] = { ...(teams[teamId!] ?? { places: [] }), name: teamName };
    },

    ModifyBattleFormationTeam({ teamId, battleFormationTeamInfo }, { player }) {
      const places = Array.from(battleFormationTeamInfo?.battleFormationHeroList ?? [], (entry): Place => {
        const { heroUuid = "", pos = 0, originalHeroUuid, heroArtifactUuids = [], magicalUuids = [], runeUuidInfos = [] } = entry;
        // An entry stands for `num` equal runes.
        const runeEntries = [...runeUuidInfos].flatMap(({ num = 1, ...rune }) =>
          Array.from({ length: Math.min(num, RUNE_SLOTS) }, () => rune),
        );
        const runes = runeEntries.map(({ uuid = "" }) => uuid);
        const treasures = [...magicalUuids].slice(0, 1);
        for (const uuid of treasures) ownTreasure(heldPieces(player, "magicals"), uuid);
        checkRunes(player, runes);
        const heldRunes = heldPieces(player, "runes");
        // The team may have the hero's own runes in other slots.
        const isMoved = runeEntries.some(({ uuid, pos }) => {
          const wornRune = heldRunes.find((rune) => rune.uuid === uuid && rune.heroUuid === heroUuid);
          return !!pos && !!wornRune?.pos && wornRune.pos !== pos;
        });
        return {
          heroUuid, pos, originalHeroUuid: originalHeroUuid || heroUuid,
          toys: gearToSave(heroUuid, [...heroArtifactUuids].slice(0, 1), heldPieces(player, "toys")),
          runes: isMoved ? runes : gearToSave(heroUuid, runes, heldRunes),
          runePlaces: runeEntries.map((rune) => rune.pos ?? 0),
          treasures: gearToSave(heroUuid, treasures, heldPieces(player, "magicals")),
        };
      });
      return { battleFormationInfo: saveTeam(player, checkedId(teamId), places) };
    },

    PutHeroOnByOneKey({ teamId, uuid = "" }, { player }) {
      const places = placesOf(player, checkedId(teamId));
      const pos = SLOTS.find((slot) => !places.some((place) => place.pos === slot)) ?? refuse(ErrorCode.Limit);
      return { battleFormationInfo: saveTeam(player, teamId!, [...places, { heroUuid: uuid, pos, originalHeroUuid: uuid }]) };
    },

    ChooseBattleFormationTeam({ moduleId = 0, teamId = 0 }, { player }) {
      if (!Feature[moduleId] || (teamId && !placesOf(player, checkedId(teamId)).length)) refuse(ErrorCode.BadRequest);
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
