import { expect, test } from "vitest";
import { energyAt, reachedAt, secondsToNext } from "@/rules/energy";

const terms = { limit: 50, interval: 360 };

test.each([
  ["keeps what has passed of the next", { power: 10, recoverDt: 60 }, 1000, { power: 12, recoverDt: 780 }, 140],
  ["stops at the most", { power: 49, recoverDt: 60 }, 9999, { power: 50, recoverDt: 9999 }, 0],
  ["leaves what was bought above the most", { power: 70, recoverDt: 0 }, 9999, { power: 70, recoverDt: 9999 }, 0],
  ["waits while none is on its way", { power: 10, recoverDt: 0 }, 9999, { power: 10, recoverDt: 0 }, 0],
  ["takes nothing when the clock goes back", { power: 10, recoverDt: 500 }, 400, { power: 10, recoverDt: 500 }, 460],
])("what comes back by itself %s", (_, energy, now, then, left) => {
  expect([energyAt(energy, terms, now), secondsToNext(energy, terms, now)]).toEqual([then, left]);
});

test("so much is there from its moment on, and not before", () => {
  const energy = { power: 10, recoverDt: 100 };
  const at = reachedAt(energy, terms, 13);
  expect([at - 1, at].map((now) => energyAt(energy, terms, now).power)).toEqual([12, 13]);
});
