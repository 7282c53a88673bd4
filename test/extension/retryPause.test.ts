import { expect, test } from "vitest";
import { retryPause } from "@/extension/basecore/retryPause";

test("players whom a server has lost together don't come back in the same second", () => {
  const returning = new Map<number, number>();
  for (let player = 0; player < 500; player++) {
    let seconds = 0;
    for (let failures = 1; seconds < 60; failures++) seconds += retryPause(failures);
    returning.set(Math.floor(seconds), (returning.get(Math.floor(seconds)) ?? 0) + 1);
  }
  expect(Math.max(...returning.values())).toBeLessThan(100);
});
