import type { Triple } from "@/config/table";
import { roundly } from "../hangup/stages";
import { universalChip } from "../hero/species";

/** What one of them is worth in diamonds. */
type Thing = readonly [type: number, code: number, worth: number];

export const DIAMOND: Thing = [1, 1, 1];
export const SOUL: Thing = [1, 12, 0.1];
export const TICKET: Thing = [3, 30000102, 100];
export const PLAIN_TICKET: Thing = [3, 30000101, 1];
export const SAUSAGE: Thing = [3, 30000201, 10];
export const FEAST: Thing = [3, 30000203, 60];
export const HERO_BOX: Thing = [3, 30000303, 100];
export const TOY_COIN: Thing = [3, 33000002, 100];
export const TREASURE_TICKET: Thing = [3, 34100021, 150];
export const TREASURE_BOX: Thing = [3, 34100032, 300];
export const ORANGE_CHIP: Thing = [3, universalChip(5), 20];
export const RED_CHIP: Thing = [3, universalChip(6), 50];
/** Pays for a try in a festival's draws and games. */
export const FAIR_TICKET: Thing = [3, 50004001, 5];
export const DIE: Thing = [3, 50034301, 4];
export const SEED: Thing = [3, 50035601, 4];
export const MOONCAKE: Thing = [3, 50001801, 1];
export const DUMPLING: Thing = [3, 50101801, 1];

/** What a yuan buys without a pack, and how many times that a pack holds. */
const [DIAMONDS, TIMES] = [10, 4];

/** What a pack for so many yuan holds: of each thing equally much by its worth. */
export const packFor = (yuan: number, ...things: readonly Thing[]): Triple[] =>
  things.map(([type, code, worth]) => [type, code, roundly((yuan * DIAMONDS * TIMES) / things.length / worth)]);
