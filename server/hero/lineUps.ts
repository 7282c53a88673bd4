import type { Fill } from "@/extension/socket/fields";
import type { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import type { Hero_GameDef_S2C, SClientReward_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import { HeroPutDownType_Hero_Enum as PutDown } from "@/proxy/proto/HeroProto";
import { ErrorCode, refuse } from "../errors";
import { magicalRecord } from "../holdings/magical";
import { runeRecord } from "../holdings/rune";
import { toyRecord } from "../holdings/toy";
import { type Hero, type Player, records } from "../Player";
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
  const held = Object.entries(modeTeams(player).teams[feature] ?? {}).filter(([, uuid]) => isHeld(player, uuid));
  return new Map(held.map(([pos, uuid]) => [Number(pos), uuid]));
}

/** Places of a numbered team whose heroes are still held. */
export const placesOf = (player: Player, teamId: number): Place[] =>
  (formations(player).teams[teamId]?.places ?? []).filter(({ heroUuid, originalHeroUuid }) =>
    [heroUuid, originalHeroUuid].every((uuid) => isHeld(player, uuid)),
  );

/** What heroes wear in a team: the chosen gear, or else their own. The first one gets the last copy. */
function wornIn<P extends Piece>(places: readonly Place[], held: readonly P[], chosenOf: (place: Place) => string[] | undefined): P[] {
  const left = new Map(held.map(({ uuid, num }) => [uuid, num]));
  const take = (uuid: string): boolean => {
    const num = left.get(uuid) ?? 0;
    left.set(uuid, num - 1);
    return num > 0;
  };
  // Only runes have positions. If the team names none, a hero's own rune keeps its position.
  const chosen = places.map((place) =>
    (chosenOf(place) ?? []).flatMap((uuid, i) => {
      if (!take(uuid)) return [];
      const [piece, pos] = [pieceOf(held, uuid), place.runePlaces?.[i]];
      return { ...piece, ...((pos || piece.heroUuid !== place.heroUuid) && { pos }) };
    }),
  );
  return places.flatMap(({ heroUuid }, i) => {
    const own = held.filter((piece) => piece.heroUuid === heroUuid);
    const worn = chosen[i]!.length ? chosen[i]! : own.filter(({ uuid }) => take(uuid));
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
  const own = feature ? [...lineOfMode(player, feature)].map(([pos, uuid]) => ({ ...heroRecord(player, ownHero(player, uuid)), pos })) : [];
  const chosen = own.length || !feature ? own : teamOf(player, formations(player).chosen[feature] ?? 0).heroList;
  return chosen.length ? chosen : mainTeam(player).map((hero) => heroRecord(player, hero));
}

export const powerOfTeam = (heroes: readonly HeroRecord[]): number => heroes.reduce((sum, { fightCap = 0 }) => sum + fightCap, 0);

/** Removes a hero from all teams that also have the other one. */
export function separateHeroes(player: Player, uuid: string, other: string): void {
  const { teams } = formations(player);
  const names = ({ heroUuid, originalHeroUuid }: Place, one: string): boolean => [heroUuid, originalHeroUuid].includes(one);
  for (const team of Object.values(teams)) {
    if (!team.places.some((place) => names(place, other))) continue;
    team.places = team.places.filter((place) => !names(place, uuid) || names(place, other));
  }
  for (const line of Object.values(modeTeams(player).teams)) {
    const entries = Object.entries(line);
    if (entries.some(([, one]) => one === other)) for (const [pos, one] of entries) if (one === uuid) delete line[Number(pos)];
  }
  if (ownHero(player, other).pos) changeHeroes(player, { [uuid]: { pos: 0 } });
}

/** Takes a hero off its position. If the hero that replaces it is on the team already, the two swap positions. */
export function putDown(
  player: Player, before: Line, pos: number, type: PutDown, newUuid?: string,
): { line: Line; clientReward: Fill<SClientReward_GameDef_S2C> } {
  const hero = ownHero(player, before.get(pos));
  const other = newUuid ? ownHero(player, newUuid) : undefined;
  const line = new Map([...before].map(([slot, uuid]) => [slot, uuid === other?.uuid ? hero.uuid : uuid]));
  if (other) line.set(pos, other.uuid);
  else line.delete(pos);
  checkLine(player, line);
  const growth = ({ level, sectionLevel = 0 }: Pick<Hero, "level" | "sectionLevel">) => ({ level, sectionLevel });
  if (type === PutDown.Change && other) exchangeEquips(player, hero.uuid, other.uuid);
  if (type === PutDown.Change && other) changeHeroes(player, { [hero.uuid]: growth(other), [other.uuid]: growth(hero) });
  const { clientReward } = settle(player, [], type === PutDown.Reborn ? growthCosts(hero) : []);
  if (type === PutDown.Reborn) changeHeroes(player, { [hero.uuid]: { level: 1, sectionLevel: 0 } });
  return { line, clientReward };
}
