import type { Triple } from "@/config/table";
import type { Rule } from "../activity";
import { type Cost, tries } from "./tries";

/** What lies under a card; the top prize lets the board be dealt anew. */
export type Card = readonly [code: number, rewards: readonly Triple[], score: number, unused: null, isTop?: boolean];
export type Deck = readonly [entries: readonly [cards: readonly Card[]], cost: Cost];

/** What a request does, its `actionType`. */
export enum Do { Deal = 1, Turn = 3 }

export interface FlipData {
  /** The cards that have been turned over, by their keys. */
  recordList: [key: number, code: number][];
  score: number;
}

export const CARDS = 9;
/** Keys of the second board lie so far above those of the first. */
const SECOND = 100;

export const keyOf = (board: number, place: number): number => (board ? SECOND : 0) + place;
export const boardOfKey = (key: number): number => Number(key > SECOND);
/** What has been turned over on a board, with its keys. */
export const turnedOn = (config: readonly Deck[], { recordList }: FlipData, board: number): [key: number, card: Card | undefined][] =>
  recordList
    .filter(([key]) => boardOfKey(key) === board)
    .map(([key, code]) => [key, config[board]![0][0].find((card) => card[0] === code)]);

/** Two boards of cards to turn over. */
export const cardFlip: Rule<readonly Deck[], FlipData> = ({ config }) => tries(...config.map(([, [cost]]) => [cost]));
cardFlip.fresh = { recordList: [], score: 0 };
