import { ListView } from "@/component/ui/list/ListView";
import { BaseView } from "@/core/view/BaseView";
import { ScrollView } from "@/engine/components/ScrollView";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { bind } from "@/extension/view/ResBase";
import { EBattleResult_Battle_Enum as Result } from "@/proxy/proto/BattleProto";
import { EEliminationArenaStage_Common_Enum as Stage } from "@/proxy/proto/CommonProto";
import type { BattleRecord_EliminationArena_S2C as Match } from "@/proxy/proto/EliminationArenaProto";
import { checkResult2 } from "@/rules/eliminationArena";
import { drawBracket, plainLines } from "./comp/bracket";
import { EliminationArenaEventType as Event } from "./comp/EliminationArenaEventType";
import { CHAMPION_BRACKET } from "./comp/HighPVPPosComp";
import { EliminationArenaModule } from "./EliminationArenaModule";

const STAGES = [Stage.Elimination16, Stage.Elimination8, Stage.SemifinalStage, Stage.FinalStage];
/** Pictures of the highlighted lines, by the winner's level in the bracket. */
const LINES = ["wsdh_img_xian2", "wsdh_img_xian3", "wsdh_img_xian4", "wsdh_img_xian5"];

/** A stage's matches in bracket order. */
export const matchesOf = (stage: Stage): Match[] => {
  const round = EliminationArenaModule.Ins.scheduleInfo()?.find((candidate) => candidate.stage === Number(stage));
  return [...(round?.records ?? [])].sort((a, b) => (a.groupId ?? 0) - (b.groupId ?? 0));
};

export const playersOf = (matches: readonly Match[]): (number | undefined)[] =>
  matches.flatMap(({ challenger, beChallenger }) => [challenger, beChallenger]);

/** Returns the winner of each match of a stage, by the given results. Players with a bye are found in the next stage's matches. */
export function winnersOf(stage: Stage, resultOf: (match: Match) => Result | undefined): (number | undefined)[] {
  const isOver = stage < (EliminationArenaModule.Ins.getPVPCurStage() ?? Infinity);
  const nextPlayers = isOver ? playersOf(matchesOf(stage + 1)) : [];
  return matchesOf(stage).map((match) => {
    const result = resultOf(match);
    if (result === Result.EBattleResultWin) return match.challenger;
    if (result === Result.EBattleResultLose) return match.beChallenger;
    return playersOf([match]).find((player) => player && nextPlayers.includes(player));
  });
}

/** From the last sixteen to the champion. */
@RefClass
export class HighPVPChampionView extends bind(BaseView, {
  scroll: ScrollView, playerItemLayer: ListView, lineBgLayer: ListView, lineSpLayer: ListView,
}) {
  override skinName = "highPVP/prefab/highPVPChampionView";

  override addEvents(): void {
    const arena = EliminationArenaModule.Ins;
    const { scroll } = this.ui;
    // The champion stands in the middle.
    scroll.scrollToOffset({ x: scroll.getMaxScrollOffset().x / 2 });
    this.listen(arena, Event.GetScheduleinfo, this._updataScheduleInfo);
    let wasWinnerKnown = arena.isWinnerKnown();
    this.every(1, () => {
      const isWinnerKnown = arena.isWinnerKnown();
      if (isWinnerKnown !== wasWinnerKnown) arena.getPVPScheduleInfo();
      wasWinnerKnown = isWinnerKnown;
    });
  }

  /** Also called for new data, which leave the chosen part in view. */
  override updateView(): void {
    this.ui.lineBgLayer.dataProvider = plainLines(CHAMPION_BRACKET);
    this._updataScheduleInfo();
    EliminationArenaModule.Ins.getPVPScheduleInfo();
  }

  /** Winners appear once their stage is over, the champion with the final's result. */
  private _updataScheduleInfo(): void {
    const current = EliminationArenaModule.Ins.getPVPCurStage();
    const winners = STAGES.map((stage) => {
      const isHidden = stage === current && stage !== Stage.FinalStage;
      return winnersOf(stage, (match) => (isHidden ? undefined : checkResult2(match.teamBattleRecords)));
    });
    const levels = [...winners.reverse(), playersOf(matchesOf(Stage.Elimination16))];
    const { slots, lit } = drawBracket(CHAMPION_BRACKET, levels, { top: 1, nodeScale: 0.9, lines: LINES });
    this.ui.lineSpLayer.dataProvider = lit;
    this.ui.playerItemLayer.dataProvider = slots;
  }
}
