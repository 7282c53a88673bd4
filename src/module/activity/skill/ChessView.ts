import { ActCodeEnum } from "@/core/constant/ClientEnum";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { chess } from "@/rules/activity/skillGames";
import { ChessField } from "../../min_game/games/chess/ChessField";
import { activity } from "../ActivityConfig";
import { gamePage, isOpenStep } from "./gamePage";

@RefClass
export class ChessView extends gamePage(chess, ChessField, { unit: "分数", tips: ([, , , [, , tips]]) => tips }) {
  override skinName = "activity/prefabs/views/chess/ChessView";

  override updateByCode(code: number): void {
    this.ui.bgSprite.source = `activity/new_ui/chess/${code}/bg`;
    this.field.dress(`activity/new_ui/chess/${code}/`);
  }
}

activity(chess)([Act.Elimination, Act.Activity5017, 7017, ActCodeEnum.Act8017, ActCodeEnum.Act10017], { view: ChessView,
noticeFunc: isOpenStep });
