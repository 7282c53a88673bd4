import { expect, test } from "vitest";
import { drawBracket, ground } from "@/module/higtPVP/comp/bracket";
import { highpvpstage as Mark } from "@/module/higtPVP/comp/EliminationArenaEventType";
import { CHAMPION, GROUP } from "@/module/higtPVP/comp/HighPVPPosComp";

const { isNone, isWin, isLose } = Mark;
const look = { top: 8, nodeScale: 1, lineOf: () => "line" };

test("players stand by their matches; marks and lit ways wait until a whole stage is decided", () => {
  const eight = [1, 2, 3, 4, 5, 6, 7, 8];
  const marks = (levels: (number | undefined)[][]) => {
    const { slots, lit } = drawBracket(GROUP, levels, look);
    return [slots.slice(-8).map(({ isStage }) => isStage), lit.length];
  };
  expect(marks([[], [], [], eight])).toEqual([Array(8).fill(isNone), 0]);
  expect(marks([[], [], [1, undefined, 5, 8], eight])).toEqual([Array(8).fill(isNone), 6]);
  expect(marks([[], [], [1, 4, 5, 8], eight])).toEqual([[isWin, isLose, isLose, isWin, isWin, isLose, isLose, isWin], 8]);
});

test("ways lead to all places", () => {
  for (const shape of [CHAMPION, GROUP]) {
    const ends = ground(shape).flatMap(({ pos1, pos2 }) => [pos1, pos2]).map(({ x, y }) => `${x},${y}`);
    for (const place of shape.flat()) expect(ends).toContain(place.join());
  }
});
