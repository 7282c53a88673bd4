import { expect, test } from "vitest";
import { seededRandom } from "@/rules/random";
import { deal, isCovered, placesOf, remainingSets, SET_SIZE, setsOf, type TilePlace, TRAY_SIZE } from "@/rules/tileStack";
import levels from "../../data/minigame/MiniGameMatch3MapLO";

const random = seededRandom(1);

/** Whether some way of taking the tiles never fills the tray. */
function canClear(places: readonly TilePlace[], kinds: readonly number[], tray: readonly number[], tries: number): boolean {
  for (let run = 0; run < tries; run++) {
    let left = places.map((place, i) => ({ place, kind: kinds[i]! }));
    let held = [...tray];
    const count = (kind: number): number => held.filter((one) => one === kind).length;
    while (left.length && held.length < TRAY_SIZE) {
      const free = left.filter(({ place }) => !isCovered(place, left.map((one) => one.place)));
      const worth = (kind: number): number => {
        const near = free.filter((one) => one.kind === kind).length;
        return (count(kind) + near >= SET_SIZE ? 50 : 0) + count(kind) * 20 + near * 2 + random() * 4;
      };
      const best = free.map((tile) => ({ tile, worth: worth(tile.kind) })).sort((a, b) => b.worth - a.worth)[0]!.tile;
      left = left.filter((tile) => tile !== best);
      held.push(best.kind);
      if (count(best.kind) === SET_SIZE) held = held.filter((kind) => kind !== best.kind);
    }
    if (!left.length) return true;
  }
  return false;
}

test("every board consists of whole sets, and can be cleared without props", () => {
  for (const { id, kinds, open, fans, layers } of levels) {
    const places = placesOf(layers, fans);
    expect(places.length % SET_SIZE, `level ${id}`).toBe(0);
    expect(canClear(places, deal(places, setsOf(places.length, kinds), open, random), [], 200), `level ${id}`).toBe(true);
  }
});

test("tiles dealt anew complete what lies in the tray", () => {
  const places = placesOf("3334", 0);
  const [tray, board] = [[0, 0, 1, 2, 2], [0, 1, 1, 2, 3, 3, 3, 4, 4, 4, 5, 5, 5]];
  const dealt = deal(places, remainingSets(board), 1, random);
  expect([...dealt].sort()).toEqual(board);
  expect(canClear(places, dealt, tray, 1)).toBe(true);
});
