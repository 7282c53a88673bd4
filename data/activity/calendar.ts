import type { Run } from "./running";
import { runs } from "./runs";

/**
 * The activities that begin on each day, by code: a line is a week, and after the last one the first begins again. Those that need each
 * other begin together, in brackets. A week has a large event, an offer, a game, a list, a small event, an offer for the day, and by
 * turns a pass and a shop.
 */
export const calendar: readonly (readonly (number | readonly number[])[])[] = [
  // Island
  [367, 130, 2017, 13, 348, 6, 51125],
  [368, 31, 71, 10, 362, 366, [122, 1122]],
  [[2122, 3340], 8006, 372, 24, 363, 369, 33],
  // Full moon
  [[19, 1016, 20, 343, 18, 17, 68, 7010, 356, 7006], 86, 370, 409, 1348, 342, 412],
  [353, 341, 1017, 19010, 346, 417, 50125],
  [15, 88, 9017, 8010, 350, 6, 45006],
  // Halloween
  [[2122, 340], 7087, 354, 336, 1362, 366, 386],
  [414, 38, 27, 409, 1363, 369, 47006],
  [[20, 2343], 44, 3071, 405, 3346, 342, 1033],
  // Snow
  [39, 427, 5017, 10336, 249, 417, 29],
  [[424, 425], 89, 1071, 352, 385, 6, 54125],
  [[1025, 1023], 9006, 1370, 10, 2363, 366, 46006],
  // New year
  [413, 7044, 1354, 24, 344, 369, 125],
  [[20, 4343], 26006, 5071, 333, 4346, 342, 7],
  [422, 3028, 13071, 409, 3363, 417, 2033],
  // Lanterns
  [[1019, 2016, 1020, 1018, 6017, 1068, 355, 42, 41], 85, 11027, 10, 2362, 6, 412],
  [[43, 1340], 1338, 6071, 360, 351, 366, 1386],
  [423, 70, 8017, 24, 5346, 369, [122, 1122]],
  // Sports
  [[25, 23], 419, [3017, 35], 333, [373, 371], 342, 123],
  [22, 111, 11071, 409, 4363, 417, 45006],
  [[20, 3343], 8006, 7017, 10, 404, 6, [303, 306]],
  // Birthday
  [400, 38, 2354, 24, 2348, 366, 47006],
  [[2122, 2340], 88, 10017, 333, 375, 369, 338],
  [[376, 377], 341, 2370, 409, 5363, 342, 46006],
];

/** Of a player's days the first on which they find what begins. */
export const FIRST_DAY = 5;

const places = calendar.flat().map((codes) => [codes].flat());
const WEEK = 7;

/** By code the days on which it begins, and for how long its place lasts at least. */
const beginnings = new Map<number, { day: number; least: number }[]>();
for (const [day, codes] of places.entries()) {
  for (const code of codes) beginnings.set(code, [...(beginnings.get(code) ?? []), { day, least: codes.length > 1 ? WEEK : 0 }]);
}

/** The day of all those on which an activity's runs begin; whole runs lie between it and the others. */
export const beginningOf = (code: number): number => beginnings.get(code)?.[0]!.day ?? 0;

/** What is on so many days after the opening, and how many days ago it began. What shares a place stays there for a week at least. */
export function calledOn(today: number): Map<Run, number> {
  const ago = (day: number): number => (((today - day) % places.length) + places.length) % places.length;
  return new Map(runs.flatMap((run) => {
    const place = beginnings.get(run.code)?.find(({ day, least }) => ago(day) < Math.max(run.days ?? WEEK, least));
    return place ? [[run, ago(place.day)] as const] : [];
  }));
}
