import { expect, test } from "vitest";
import { EBattleResult_Battle_Enum as Result } from "@/proxy/proto/BattleProto";
import { EEliminationArenaStage_Common_Enum as Stage } from "@/proxy/proto/CommonProto";
import { startOfServerDay } from "@/rules/serverZone";
import { drawBracket, plainLines } from "@/module/higtPVP/comp/bracket";
import { highpvpstage as Mark } from "@/module/higtPVP/comp/EliminationArenaEventType";
import { CHAMPION_BRACKET, GROUP_BRACKET } from "@/module/higtPVP/comp/HighPVPPosComp";
import { progressText } from "@/module/higtPVP/progressTexts";

const { isNone, isWin, isLose } = Mark;
const look = { top: 8, nodeScale: 1, lines: [] };

test("players stand by their matches; marks and lit ways wait until a whole stage is decided", () => {
  const eight = [1, 2, 3, 4, 5, 6, 7, 8];
  const marks = (levels: (number | undefined)[][]) => {
    const { slots, lit } = drawBracket(GROUP_BRACKET, levels, look);
    return [slots.slice(-8).map(({ isStage }) => isStage), lit.length];
  };
  expect(marks([[], [], [], eight])).toEqual([Array(8).fill(isNone), 0]);
  expect(marks([[], [], [1, undefined, 5, 8], eight])).toEqual([Array(8).fill(isNone), 6]);
  expect(marks([[], [], [1, 4, 5, 8], eight])).toEqual([[isWin, isLose, isLose, isWin, isWin, isLose, isLose, isWin], 8]);
});

test("ways lead to all places", () => {
  for (const shape of [CHAMPION_BRACKET, GROUP_BRACKET]) {
    const ends = plainLines(shape).flatMap(({ pos1, pos2 }) => [pos1, pos2]).map(({ x, y }) => `${x},${y}`);
    for (const place of shape.flat()) expect(ends).toContain(place.join());
  }
});

const [WON, LOST] = [Result.EBattleResultWin, Result.EBattleResultLose];
test.each([
  [Stage.Elimination64, LOST, 179, "你已进入64强"], [Stage.Elimination64, LOST, 180, "你止步于64强"],
  [Stage.Elimination32, WON, 180, "你已进入16强  下一场：明天20:00"], [Stage.SemifinalStage, WON, 540, "你已进入决赛  下一场：明天20:00"],
  [Stage.Elimination64, undefined, 180, "你已进入32强  下一场：明天20:00"],
  [Stage.FinalStage, WON, 539, "你已进入决赛"], [Stage.FinalStage, WON, 540, "你是本届冠军！"], [Stage.FinalStage, LOST, 540, "你是本届亚军"],
])("of stage %i, result %i after %i seconds a player reads %s", (stage, battleResult, gone, text) => {
  const battleDt = startOfServerDay(1.8e9) + 20 * 3600;
  expect(progressText({ stage, battleDt, battleResult, teamHeroList: [], teamBattleRecords: [] }, battleDt + gone)).toBe(text);
});
