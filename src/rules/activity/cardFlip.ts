import type { Triple } from "@/config/table";
import { listOf, type ListRule } from "../activity";
import { type Cost, tries } from "./tries";

type SentCard = readonly [code: number, rewards: readonly Triple[], score: number, unused: null, isTop?: boolean];
export type SentDeck = readonly [entries: readonly [cards: readonly SentCard[]], cost: Cost];

/** A card's content. Finding the top prize allows a new deal. */
const readCard = ([code, rewards, score, , isTop = false]: SentCard) => ({ code, rewards, score, isTop });
export type Card = ReturnType<typeof readCard>;
const readDecks = (sent: readonly SentDeck[]) => sent.map(([entries, cost]) => ({ cards: listOf(entries[0]).map(readCard), cost }));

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
export const turnedCards = (
  decks: ReturnType<typeof readDecks>, { recordList }: FlipData, board: number,
): { key: number; card: Card | undefined }[] =>
  recordList
    .filter(([key]) => boardOfKey(key) === board)
    .map(([key, code]) => ({ key, card: decks[board]!.cards.find((card) => card.code === code) }));

/** Two boards of cards to turn over. */
export const cardFlip: ListRule<typeof readDecks, FlipData> = ({ config }) => tries(...config.map(({ cost: [cost] }) => [cost]));
cardFlip.readConfig = readDecks;
cardFlip.initialData = { recordList: [], score: 0 };
