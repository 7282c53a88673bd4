import { expect, test } from "vitest";
import { share, shares } from "../../data/hangup/stages";

// Whatever tables pay for a day's play notes its share as they load.
import.meta.glob("/data/**/*.ts", { eager: true });

test("all new free rewards together are worth no more than a day brings", () => {
  expect([...shares.values()].reduce((sum, percent) => sum + percent, 0)).toBeLessThanOrEqual(100);
});

test("a share of the day is split between its rewards, in diamonds and tickets or in coins by what they buy", () => {
  expect(share(1, 2, { times: 5 })).toEqual([[1, 1, 4]]);
  expect(share(1, 3, { times: 1 / 7 })).toEqual([[3, 30000102, 2], [1, 1, 31]]);
  expect(share(1, 4, { times: 5, goods: [1, 3, 2] })).toEqual([[1, 3, 4]]);
  expect(() => share(1, 1, { times: 50 })).toThrow("nothing");
});
