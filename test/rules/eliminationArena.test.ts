import { expect, test } from "vitest";
import { EEliminationArenaStage_Common_Enum as Stage } from "@/proxy/proto/CommonProto";
import { checkResult2, FINAL_END, HighPVPTimeFlow as Phase, openTime, phaseAfter, seasonOf, stageAfter } from "@/rules/eliminationArena";
import { HOUR, WEEK } from "@/rules/serverZone";

const FIRST = 1735660800;

test("a season's week begins every fourth week; from its end on the next one is told, as in its very first second", () => {
  const opening = FIRST + 3 * WEEK;
  const at = (time: number): number[] => [(openTime(time, [FIRST, 4]) - opening) / WEEK, seasonOf(time, [FIRST, 4])];
  expect([opening - 1, opening, opening + 1, opening + WEEK - 1, opening + WEEK].map(at)).toEqual([[0, 0], [4, 1], [0, 1], [0, 1], [4, 1]]);
});

test.each([
  [-1, undefined, undefined],
  [0, Stage.GroupStage, Phase.GroupStageGrouping],
  [6, Stage.GroupStage, Phase.GroupStageBattle],
  [21, Stage.Elimination64, Phase.EliminationGrouping],
  [24 + 18, Stage.Elimination64, Phase.EliminationGrouping],
  [24 + 18.01, Stage.Elimination64, Phase.EliminationLockAndGuess],
  [24 + 20, Stage.Elimination64, Phase.EliminationBattle],
  [24 + 21, Stage.Elimination32, Phase.EliminationGrouping],
  [FINAL_END / HOUR - 0.01, Stage.FinalStage, Phase.EliminationBattle],
  [FINAL_END / HOUR, undefined, Phase.EliminationGrouping],
])("%f hours after its opening the season is at stage %s, phase %s", (hours, stage, phase) => {
  expect([stageAfter(hours * HOUR), phaseAfter(hours * HOUR)]).toEqual([stage, phase]);
});

test("a challenger needs more wins than losses; draws count for nobody", () => {
  const [won, lost, drawn] = [1, 2, 3];
  const ends = (...results: number[]): number | undefined => checkResult2(results.map((result) => ({ result })));
  expect([ends(), ends(won, drawn), ends(won, lost), ends(drawn), ends(won, lost, won)]).toEqual([undefined, won, lost, lost, won]);
});
