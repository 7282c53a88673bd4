import type { Fill } from "@/extension/socket/fields";
import type { Dictionary } from "@/extension/basecore/Dictionary";
import type { CanyonHeroInfo_CanyonHero_S2C } from "@/proxy/proto/CanyonHeroProto";
import type { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { ErrorCode, refuse } from "../errors";
import { fishIn } from "../fishing/tanks";
import { changeHeroes, heroRecord, mainTeam, ownedBy } from "../hero/heroes";
import { checkLine, type Line, mainLine } from "../hero/lineUps";
import { fishRecord } from "../holdings/fish";
import type { Player } from "../Player";
import { records } from "../records";
import type { Session } from "../Session";
import type { Party } from "./fight";

/** Copies of a player's heroes for one run. */
export interface Copies {
  /** The player as they were at the start of the run. */
  readonly owner: Player;
  /** Life left to heroes that were hurt. */
  lives: Record<string, number>;
}

const FAMILY = "Copies";
/** The copies by feature. */
const recordOf = records(FAMILY, () => ({ runs: {} as Record<number, Copies | undefined> }));

/** Copies a player's heroes with all that makes them strong, so that later changes don't affect the run. */
export function copyHeroes(player: Player, feature: Feature, line: Line): Copies {
  checkLine(player, line);
  const { [FAMILY]: _copies, ...otherRecords } = player.records;
  const copies: Copies = { owner: structuredClone({ ...player, records: otherRecords }), lives: {} };
  placeCopies(copies, line);
  recordOf(player).runs[feature] = copies;
  return copies;
}

export const copiesOf = (player: Player, feature: Feature): Copies | undefined => recordOf(player).runs[feature];

export const dropCopies = (player: Player, feature: Feature): void => void delete recordOf(player).runs[feature];

export const isAlive = ({ lives }: Copies, uuid: string): boolean => lives[uuid] !== 0;

/** The copies for clients, with what each one wears. */
export function copyRecords(copies: Copies): Fill<CanyonHeroInfo_CanyonHero_S2C>[] {
  const { owner } = copies;
  const { equips, runes, heroArtifacts, magicals, vehicleInfo } = ownedBy(owner);
  return owner.holdings.heroes.map((hero) => {
    const worn = <T extends { heroUuid?: string }>(gear: Iterable<T> = []): T[] =>
      [...gear].filter(({ heroUuid }) => heroUuid === hero.uuid);
    return {
      hero: heroRecord(owner, hero),
      equipList: worn(equips), runeList: worn(runes), heroArtifactList: worn(heroArtifacts), magicalList: worn(magicals),
      fishList: fishIn(owner, hero.uuid).map(fishRecord),
      vehicleInfo: { ...vehicleInfo, vehicleList: worn(vehicleInfo?.vehicleList) },
      isAlive: isAlive(copies, hero.uuid),
    };
  });
}

/** Saves the life left after a battle, and takes the fallen off the team. */
export function hurtCopies({ owner, lives }: Copies, remainingLives: Party["lives"]): void {
  Object.assign(lives, remainingLives);
  const fallen = mainTeam(owner).filter(({ uuid }) => lives[uuid] === 0);
  changeHeroes(owner, Object.fromEntries(fallen.map(({ uuid }) => [uuid, { pos: 0 }])));
}

// Line-ups

function placeCopies(copies: Copies, line: Line): void {
  const { owner } = copies;
  checkLine(owner, line);
  if ([...line.values()].some((uuid) => !isAlive(copies, uuid))) refuse(ErrorCode.BadRequest);
  const positions = new Map([...line].map(([pos, uuid]) => [uuid, pos]));
  changeHeroes(owner, Object.fromEntries(owner.holdings.heroes.map(({ uuid }) => [uuid, { pos: positions.get(uuid) ?? 0 }])));
}

/** Returns handlers for requests that change a run's line-up. */
export function lineUpRequests<R>(feature: Feature, answer: (copies: Copies, session: Session) => R) {
  const change = (session: Session, newLine: (line: Map<number, string>) => Line): R => {
    const copies = copiesOf(session.player, feature) ?? refuse(ErrorCode.Missing);
    placeCopies(copies, newLine(new Map(mainLine(copies.owner))));
    return answer(copies, session);
  };
  return {
    PutHeroOn: ({ uuid = "", pos = 0 }: { uuid?: string; pos?: number }, session: Session): R =>
      change(session, (line) => line.set(pos, uuid)),
    PutHeroDown: ({ uuid }: { uuid?: string }, session: Session): R =>
      change(session, (line) => new Map([...line].filter(([_pos, heroUuid]) => heroUuid !== uuid))),
    ChangeFormation: ({ formation }: { formation?: Dictionary<number, string> }, session: Session): R =>
      change(session, () => new Map(formation)),
  };
}
