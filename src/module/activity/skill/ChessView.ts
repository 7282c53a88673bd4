import { ActCodeEnum } from "@/core/constant/ClientEnum";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { i18n } from "@/extension/language/i18n";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { chess } from "@/rules/activity/skillGames";
import { ChessField } from "../../min_game/games/chess/ChessField";
import { activity } from "../ActivityConfig";
import { canReachStep, gamePage } from "./gamePage";

@RefClass
export class ChessView extends gamePage(chess, ChessField, { unit: "分数" }) {
  override skinName = "activity/prefabs/views/chess/ChessView";

  override updateByCode(code: number): void {
    this.ui.bgSprite.source = `activity/new_ui/chess/${code}/bg`;
    this.field.dress(`activity/new_ui/chess/${code}/`);
  }

  override draw(): void {
    super.draw();
    const { hGrade, times } = this.data;
    this.ui.lb_maxScore.string = `${i18n("最高分数")} ${hGrade}`;
    if (times !== undefined) this.ui.lb_times.string = i18n`剩余次数${times}次`;
  }
}

activity(chess)([Act.Elimination, Act.Activity5017, 7017, ActCodeEnum.Act8017, ActCodeEnum.Act10017], {
  view: ChessView, noticeFunc: canReachStep,
});
