import { expect, test } from "vitest";
import { openingCosts } from "@/rules/friend";
import { rows } from "../../server/tables";

test("to have a dish before it's ready costs less, the less is left", () => {
  const steak = 4;
  const price = (left: number) => openingCosts({ level: steak, openDt: left }, 0, rows).map(([, , num]) => num);
  expect([7200, 3600, 60, 1, 0].map(price)).toEqual([[40], [20], [1], [1], []]);
});
