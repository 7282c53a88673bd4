import type { Triple } from "@/config/table";
import type { Rule } from "../activity";
import { type Cost, tries } from "./tries";

/** A card's content. Finding the top prize allows a new deal. */
export type Card = readonly [code: number, rewards: readonly Triple[], score: number, unused: null, isTop?: boolean];
export type Deck = readonly [entries: readonly [cards: readonly Card[]], cost: Cost];

/** Operations, by the request's `actionType`. */
export enum Operation { Deal = 1, Turn = 3 }

export interface FlipData {
  /** The cards turned over, by key. */
  recordList: [key: number, code: number][];
  score: number;
}

export const CARDS = 9;
/** Offset of the second board's keys. */
const SECOND = 100;

export const keyOf = (board: number, place: number): number => (board ? SECOND : 0) + place;
export const boardOfKey = (key: number): number => Number(key > SECOND);
/** Returns the cards turned over on a board, with their keys. */
export const turnedCards = (config: readonly Deck[], { recordList }: FlipData, board: number): [key: number, card: Card | undefined][] =>
  recordList
    .filter(([key]) => boardOfKey(key) === board)
    .map(([key, code]) => [key, config[board]![0][0].find((card) => card[0] === code)]);

/** Two boards of cards to turn over. */
export const cardFlip: Rule<readonly Deck[], FlipData> = ({ config }) => tries(...config.map(([, [cost]]) => [cost]));
cardFlip.initialData = { recordList: [], score: 0 };
