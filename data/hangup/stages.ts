import { EQUIP_STONE } from "../equip/pieces";
import { MEDAL } from "../summoner/items";
import { castOf, CHEST, creepCode } from "./enemies";

/** The stages' figures, from which their rows follow. */
export const STAGES = 400;
/** After the first one a chapter is as much harder as a stage was before, and after the second one two chapters: some stay in reach every day. */
const [STEEP, FLAT] = [45, 100];
const levelOf = (stage: number): number =>
  stage <= STEEP ? stage : stage <= FLAT ? STEEP + Math.ceil((stage - STEEP) / 5) : levelOf(FLAT) + Math.ceil((stage - FLAT) / 10);
export const isBoss = (stage: number): boolean => stage % 5 === 0;
/** The stage whose rounds another one has: from then on a chapter's stages are alike up to its boss. */
export const alike = (stage: number): number => (stage <= STEEP || isBoss(stage) ? stage : stage - (stage % 5) + 1);

/** The first boss who has stones for a player with equipment. */
const STONES_FROM = 10;
/** The first boss whose medal lets the player wear a title soon. */
const MEDAL_FROM = 20;
const [BONE, FINE_FOOD, FINE_TICKET, SAUSAGE, GIFT_BOX] = [30000001, 30000002, 30000102, 30000201, 30000302];
const CRYSTALS = [5, 15, 25, 40, Infinity];

/** How much the enemies of a round are together, in creeps. */
const crowd = (stage: number): number => [1, 1, 2, 3, 2][stage - 1] ?? 4;
const rounds = (stage: number): number => (stage < 3 ? 2 : 6);

/** The crystal that a boss drops there. */
export const crystalOf = (stage: number): number => 34200001 + CRYSTALS.findIndex((last) => stage <= last);

type Triple = [type: number, code: number, num: number];

/** What passing a stage pays, by how hard it is. */
export const earnings = (level: number): [gold: Triple, bones: Triple, exp: Triple] => [
  [1, 2, 10 * Math.round(80 * level ** 1.6)],
  [3, BONE, 30 * level],
  [2, 1, 10 * Math.round(5 * level ** 1.8)],
];

/** What an hour earns there: a night's food takes a team past the next section. */
export const idleEarnings = (stage: number): Triple[] => [...earnings(levelOf(stage)), [3, FINE_FOOD, 4 * levelOf(stage)]];

/** What all new free rewards of a day bring together, by hundredths, in diamonds; a fine ticket counts as so many. */
const [PERCENT, TICKET] = [11, 100];

/** Percent of a day's free rewards by the feature that pays them. */
export const shares = new Map<number, number>();

/** An amount as people would give it. */
export function roundly(num: number): number {
  const step = num < 7.5 ? 1 : num < 100 ? 5 : num < 1000 ? 10 : 100;
  return Math.max(step * Math.round(num / step), 1);
}

/**
 * A feature's free reward for each of `times` a day, which together are worth so many percent of what a day brings:
 * diamonds, and fine tickets for full hundreds, or else `goods`, one of which is worth so many diamonds. Equal rows use one call.
 */
export function share(feature: number, percent: number, { times = 1, goods }: { times?: number; goods?: Readonly<Triple> } = {}): Triple[] {
  shares.set(feature, (shares.get(feature) ?? 0) + percent);
  const [type, code, worth] = goods ?? [1, 1, 1];
  const exact = (percent * PERCENT) / times / worth;
  const num = roundly(exact);
  if (exact < 0.5) throw new Error(`${percent} % for each of ${times} times is nothing: ${feature}`);
  const all: Triple[] = goods ? [[type, code, num]] : [[3, FINE_TICKET, Math.floor(num / TICKET)], [1, 1, num % TICKET]];
  return all.filter(([, , count]) => count);
}

/** Who joins the player after a stage: at first, in the first week and in the second. The later, the more stars. */
const FRIENDS: Record<number, Triple> = { 1: [4, 41000001, 1], 2: [4, 41000101, 1], 56: [4, 41001303, 1], 91: [4, 41001604, 1] };

/** With which players try what opens then: the claw machine, runes, treasures, vehicles; later a purchase. */
const SAMPLES: Record<number, Triple[]> = {
  17: [[3, 33000001, 5]], 21: [[7, 70000101, 1]], 25: [[8, 80000005, 1], [8, 80000101, 5]], 27: [[3, 35000101, 30]],
  29: [[3, 30000402, 1]],
};

export function passRewards(stage: number): Triple[] {
  return [...usualRewards(stage), ...(SAMPLES[stage] ?? [])];
}

function usualRewards(stage: number): Triple[] {
  const friend = FRIENDS[stage];
  const level = levelOf(stage);
  if (friend) return [...earnings(level), friend];
  if (!isBoss(stage)) return earnings(level);
  const tickets: Triple = stage === 5 ? [3, GIFT_BOX, 1] : [3, FINE_TICKET, stage > STEEP ? 1 : 5];
  const stones: Triple[] = stage < STONES_FROM ? [] : [[3, EQUIP_STONE, 2 * level]];
  const medal: Triple[] = stage < MEDAL_FROM ? [] : [[3, MEDAL, 1]];
  return [...earnings(level), [3, FINE_FOOD, 12 * level], ...stones, ...medal, [1, 1, stage > STEEP ? 10 : 50], tickets, [3, SAUSAGE, 1], [3, crystalOf(stage), 3]];
}

/** They follow the others everywhere. */
const MICE = [2101, 2102].map(creepCode);

interface Round {
  id: number;
  battleRound: number;
  level: number;
  creeps: number[];
  /** The first creep's, in percent of what one of the stage has. */
  life: number;
  atk: number;
}

/** A section's rounds, as strong as a stage of that level, of which the first fall to the torch alone: creeps, then their leader, then a chest that defends itself as little as it can; or a boss alone. */
export function roundsOf(section: number, level = levelOf(section), usual = rounds(section)): Round[] {
  const k = crowd(level);
  const count = isBoss(section) ? 1 : usual;
  const chapter = Math.ceil(section / 5);
  const [own, leader, boss] = castOf(chapter).map(creepCode) as [number, number, number];
  const crowds = [own, MICE[chapter % 2]!];
  const guards = crowds.slice(0, level < 4 ? 0 : level < 6 ? 1 : 2);
  const percent = (share: number): number => Math.round(100 * share);
  return Array.from({ length: count }, (_, i): Round => {
    const round = { id: section * 100 + i + 1, battleRound: 15, level, life: level < 3 ? 15 : 100, atk: 100 };
    if (isBoss(section)) return { ...round, battleRound: 25, creeps: [boss, ...guards], life: percent(1.4 * k), atk: percent(1 + 0.3 * k) };
    if (level > 2 && i === count - 1) return { ...round, creeps: [creepCode(CHEST)], life: percent(0.7 * k), atk: 0 };
    if (level > 2 && i === count - 2) return { ...round, creeps: [leader, ...guards], life: percent(1.2 * k), atk: percent(1 + k / 2) };
    return { ...round, creeps: Array.from({ length: k }, (_, j) => crowds[(i + j) % crowds.length]!) };
  });
}
