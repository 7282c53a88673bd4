import { JumpMgr } from "@/core/manager/JumpMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { i18n } from "@/extension/language/i18n";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { RankingType_Ranking_Enum as RankType } from "@/proxy/proto/RankingProto";
import { CompetitionPopView, type Invitation } from "../entrance/CompetitionPopView";
import { TournamentModule, TournamentStageTimeType as Time, TournamentStageType as Stage } from "./TournamentModule";

@RefClass
export class TournamentPopView extends CompetitionPopView {
  protected readonly key = TournamentModule.popKey;
  protected readonly ranks = RankType.RankingTypeHangUpCompetition;

  protected invite(): Invitation {
    const race = TournamentModule.Ins;
    const secondsOf = (point: Time): number => (race.getStageTime(point)?.getTime() ?? 0) / 1000;
    return {
      title: i18n("锦标赛"), picture: "entrance/new_ui/wfrk_img_lierenjingbiaosai",
      stage: race.GetTournamentStage() === Stage.matchStage ? i18n("进行中") : i18n("报名中"),
      from: secondsOf(Time.matchBeginTime), to: secondsOf(Time.matchEndTime),
    };
  }

  protected enter(): void {
    JumpMgr.Ins.jumpTo(Feature.HangUpCompetition);
  }
}
