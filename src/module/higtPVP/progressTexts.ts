import { TimerManager } from "@/core/manager/TimerManager";
import { i18n } from "@/extension/language/i18n";
import { EBattleResult_Battle_Enum as Result } from "@/proxy/proto/BattleProto";
import { EEliminationArenaStage_Common_Enum as Stage } from "@/proxy/proto/CommonProto";
import { matchLength } from "@/rules/eliminationArena";
import type { BattleRow } from "./battleRows";

/** Start of a match: 6:00, 20:05. */
export const startTimeText = (time: number): string => TimerManager.Ins.format(time, "h:mm");

/** Players left when a knockout stage begins. */
const playersLeftIn = (stage: number): number => 2 ** (Stage.FinalStage - stage + 1);

const reachedText = (stage: number): string => (stage === Stage.FinalStage ? i18n("你已进入决赛") : i18n`你已进入${playersLeftIn(stage)}强`);

/** Text for a player eliminated in this stage. */
export function eliminationText(stage: number): string {
  if (stage === Stage.FinalStage) return i18n("你是本届亚军");
  return stage > Stage.GroupStage ? i18n`你止步于${playersLeftIn(stage)}强` : i18n("你止步于小组赛");
}

/** The player's progress after the latest knockout match, and when the next one is. */
export function progressText({ stage = 0, battleDt, battleResult, rightPlayer }: BattleRow, now: number): string {
  if (now < battleDt + matchLength(stage)) return reachedText(stage);
  const hasBye = !battleResult && !rightPlayer;
  if (battleResult !== Result.EBattleResultWin && !hasBye) return eliminationText(stage);
  if (stage === Stage.FinalStage) return i18n("你是本届冠军！");
  return `${reachedText(stage + 1)}  ${i18n`下一场：明天${startTimeText(battleDt)}`}`;
}
