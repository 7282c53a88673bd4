import type { Fill } from "@/extension/socket/fields";
import type { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import type { Hero_GameDef_S2C, SClientReward_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import { HeroPutDownType_Hero_Enum as PutDown } from "@/proxy/proto/HeroProto";
import { ErrorCode, refuse } from "../errors";
import { magicalRecord } from "../holdings/magical";
import { runeRecord } from "../holdings/rune";
import { toyRecord } from "../holdings/toy";
import type { Hero, Player } from "../Player";
import { records } from "../records";
import { settle } from "../settle";
import { exchangeEquips } from "./equips";
import { changeHeroes, growthCosts, heroRecord, mainTeam, ownHero, SLOTS } from "./heroes";
import { heldPieces, type Piece, pieceOf } from "./pieces";

type HeroRecord = Fill<Hero_GameDef_S2C>;

/** Uuids of heroes by position. */
export type Line = ReadonlyMap<number, string>;

/** A hero in a numbered team, and the one whose level it takes, which may be itself. */
export interface Place {
  heroUuid: string;
  pos: number;
  originalHeroUuid: string;
  /** What it wears there instead of its own. */
  toys?: string[];
  runes?: string[];
  /** The positions of those runes. */
  runePlaces?: number[];
  treasures?: string[];
}

export const formations = records("BattleFormation", () => ({
  teams: {} as Record<number, { name?: string; places: Place[] }>,
  /** The team that each mode fights with, by feature. */
  chosen: {} as Record<number, number>,
}));

/** Teams that modes keep for themselves, by feature. */
export const modeTeams = records("ModuleTeam", () => ({ teams: {} as Record<number, Record<number, string>> }));

const isHeld = (player: Player, uuid: string): boolean => player.holdings.heroes.some((hero) => hero.uuid === uuid);

/** Refuses a line-up that is empty, has a hero twice, or has both partners of a bond. */
export function checkLine(player: Player, line: Line): void {
  const uuids = [...line.values()];
  const heroes = uuids.map((uuid) => ownHero(player, uuid));
  const isSound = uuids.length && new Set(uuids).size === uuids.length && [...line.keys()].every((slot) => SLOTS.includes(slot));
  if (!isSound || heroes.some(({ boundHeroUuid }) => boundHeroUuid && uuids.includes(boundHeroUuid))) refuse(ErrorCode.BadRequest);
}

export const mainLine = (player: Player): Line => new Map(mainTeam(player).map(({ pos, uuid }) => [pos!, uuid]));

export function lineOfMode(player: Player, feature: number): Line {
  const entries = Object.entries(modeTeams(player).teams[feature] ?? {}).filter(([_pos, uuid]) => isHeld(player, uuid));
  return new Map(entries.map(([pos, uuid]) => [Number(pos), uuid]));
}

/** Places of a numbered team whose heroes are still held. */
export const placesOf = (player: Player, teamId: number): Place[] =>
  (formations(player).teams[teamId]?.places ?? []).filter(({ heroUuid, originalHeroUuid }) =>
    [heroUuid, originalHeroUuid].every((uuid) => isHeld(player, uuid)),
  );

/** What heroes wear in a team: the chosen gear, or else their own. If copies run out, the first heroes have them. */
function wornIn<P extends Piece>(places: readonly Place[], pieces: readonly P[], chosenOf: (place: Place) => string[] | undefined): P[] {
  const remainingNums = new Map(pieces.map(({ uuid, num }) => [uuid, num]));
  /** Takes one of the copies that remain, if there are any. */
  const take = (uuid: string): boolean => {
    const num = remainingNums.get(uuid) ?? 0;
    remainingNums.set(uuid, num - 1);
    return num > 0;
  };
  const takeOwn = (heroUuid: string): P[] => pieces.filter((piece) => piece.heroUuid === heroUuid && take(piece.uuid));
  const chosenPieces = places.map((place) =>
    (chosenOf(place) ?? []).flatMap((uuid, index) => {
      if (!take(uuid)) return [];
      const piece = pieceOf(pieces, uuid);
      // Only runes have positions. If the team names none, a hero's own rune keeps its position.
      const pos = place.runePlaces?.[index];
      return !pos && piece.heroUuid === place.heroUuid ? piece : { ...piece, pos };
    }),
  );
  return places.flatMap(({ heroUuid }, index) => {
    const chosen: P[] = chosenPieces[index]!;
    const worn = chosen.length ? chosen : takeOwn(heroUuid);
    return worn.map((piece) => ({ ...piece, num: 1, heroUuid }));
  });
}

export function teamOf(player: Player, teamId: number) {
  const places = placesOf(player, teamId);
  const heroArtifactList = wornIn(places, heldPieces(player, "toys"), (place) => place.toys).map(toyRecord);
  const runeList = wornIn(places, heldPieces(player, "runes"), (place) => place.runes).map(runeRecord);
  const magicalList = wornIn(places, heldPieces(player, "magicals"), (place) => place.treasures).map(magicalRecord);
  const gear = { heroArtifacts: heroArtifactList, runes: runeList, magicals: magicalList };
  /** A hero that stands for another one has that one's level and section. */
  const heroList = places.map(({ heroUuid, pos, originalHeroUuid }): HeroRecord => {
    const { level, sectionLevel } = ownHero(player, originalHeroUuid);
    return { ...heroRecord(player, { ...ownHero(player, heroUuid), level, sectionLevel, pos }, gear), originalUuid: originalHeroUuid };
  });
  return { heroList, heroArtifactList, runeList, magicalList };
}

/** Returns the heroes who fight in a mode: its own team, or the one chosen for it, or the main team. */
export function lineUp(player: Player, feature?: Feature): HeroRecord[] {
  if (feature) {
    const line = [...lineOfMode(player, feature)];
    if (line.length) return line.map(([pos, uuid]) => ({ ...heroRecord(player, ownHero(player, uuid)), pos }));
    const { heroList } = teamOf(player, formations(player).chosen[feature] ?? 0);
    if (heroList.length) return heroList;
  }
  return mainTeam(player).map((hero) => heroRecord(player, hero));
}

export const powerOfTeam = (heroes: readonly HeroRecord[]): number => heroes.reduce((sum, { fightCap = 0 }) => sum + fightCap, 0);

/** Removes a hero from all teams that also have the other one, except where one stands for the other. */
export function separateHeroes(player: Player, uuid: string, otherUuid: string): void {
  const hasHero = ({ heroUuid, originalHeroUuid }: Place, hero: string): boolean => heroUuid === hero || originalHeroUuid === hero;
  for (const team of Object.values(formations(player).teams)) {
    if (!team.places.some((place) => hasHero(place, otherUuid))) continue;
    team.places = team.places.filter((place) => !hasHero(place, uuid) || hasHero(place, otherUuid));
  }
  for (const line of Object.values(modeTeams(player).teams)) {
    if (!Object.values(line).includes(otherUuid)) continue;
    for (const [pos, heroUuid] of Object.entries(line)) if (heroUuid === uuid) delete line[Number(pos)];
  }
  if (ownHero(player, otherUuid).pos) changeHeroes(player, { [uuid]: { pos: 0 } });
}

/** Takes a hero off its position. If the hero that replaces it is on the team already, the two swap positions. */
export function putDown(
  player: Player, before: Line, pos: number, type: PutDown, newUuid?: string,
): { line: Line; clientReward: Fill<SClientReward_GameDef_S2C> } {
  const hero = ownHero(player, before.get(pos));
  const newHero = newUuid ? ownHero(player, newUuid) : undefined;
  const line = new Map([...before].map(([slot, uuid]) => [slot, uuid === newHero?.uuid ? hero.uuid : uuid]));
  if (newHero) line.set(pos, newHero.uuid);
  else line.delete(pos);
  checkLine(player, line);
  if (type === PutDown.Change && newHero) {
    exchangeEquips(player, hero.uuid, newHero.uuid);
    const growthOf = ({ level, sectionLevel = 0 }: Pick<Hero, "level" | "sectionLevel">) => ({ level, sectionLevel });
    changeHeroes(player, { [hero.uuid]: growthOf(newHero), [newHero.uuid]: growthOf(hero) });
  }
  const { clientReward } = settle(player, [], type === PutDown.Reborn ? growthCosts(hero) : []);
  if (type === PutDown.Reborn) changeHeroes(player, { [hero.uuid]: { level: 1, sectionLevel: 0 } });
  return { line, clientReward };
}
