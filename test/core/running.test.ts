import { expect, test } from "vitest";
import { afterGame, registerGame } from "@/core/view/running";
import { Stage } from "@/engine/Stage";
import { UpdateMgr } from "@/extension/update/UpdateMgr";

/** Frame by frame. */
function pass(seconds: number): void {
  for (let left = seconds; left > 0; left -= 0.05) UpdateMgr.Ins.onUpdate(0.05);
}

test("what waits for the end of a game comes once, also if one brings the next or fails", () => {
  Stage.Ins.report = () => {};
  const told: string[] = [];
  const end = registerGame();
  afterGame(() => {
    told.push("first");
    const endNext = registerGame();
    afterGame(() => told.push("next"));
    afterGame(() => {
      throw new Error("broken");
    });
    afterGame(() => told.push("last"));
    endNext();
  });
  pass(5);
  expect(told).toEqual([]);
  end();
  pass(5);
  expect(told).toEqual(["first", "next", "last"]);
});
