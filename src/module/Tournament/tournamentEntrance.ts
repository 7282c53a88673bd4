import { HangUpCompetitionLO } from "@/config/hangup";
import { JumpMgr } from "@/core/manager/JumpMgr";
import { TimerManager } from "@/core/manager/TimerManager";
import { i18n } from "@/extension/language/i18n";
import { EBattleType_Battle_Enum } from "@/proxy/proto/BattleProto";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { EntranceTipColor } from "../entrance/EntranceConfigInterface";
import { addPveEntrance, lockInfo, stageText } from "../entrance/PveEntranceConfig";
import { NoticeType } from "../notice/NoticeType";
import { TournamentModule, TournamentStageTimeType as Time, TournamentStageType as Stage } from "./TournamentModule";

const enrolmentText = (): string => (TournamentModule.Ins.SignUpStage ? i18n("已报名") : i18n("未报名"));

function raceText(): string {
  if (TournamentModule.Ins.isMatchingFail) return i18n("无法参赛");
  if (!TournamentModule.Ins.SignUpStage) return i18n("未报名");
  return stageText(TournamentModule.Ins.challengeInfo?.sectionId, HangUpCompetitionLO.store.length);
}

/** The card's countdown and second line in each stage of the week. */
const STAGES: Partial<Record<Stage, { caption: string; until: Time; tip2: () => string }>> = {
  [Stage.signUpStage]: { caption: "剩余报名时间：", until: Time.signUp_EndTime, tip2: enrolmentText },
  [Stage.readyStage]: { caption: "锦标赛开始倒计时：", until: Time.matchBeginTime, tip2: enrolmentText },
  [Stage.matchStage]: { caption: "锦标赛结束倒计时：", until: Time.matchEndTime, tip2: raceText },
  [Stage.endStage]: { caption: "锦标赛报名倒计时：", until: Time.nextSignUpTime, tip2: () => i18n("已结束") },
};

addPveEntrance({
  playName: "锦标赛",
  moduleId: Feature.HangUpCompetition,
  bg: "entrance/new_ui/wfrk_img_lierenjingbiaosai",
  noticeType: NoticeType.Tournament,
  battleType: EBattleType_Battle_Enum.EBattleTypeHangUpCompetition,
  priority: 1,
  getOpenInfo() {
    const info = lockInfo(Feature.HangUpCompetition, { defaultTip: "---" });
    if (!info.isOpen) return { ...info, tip2: "" };
    const now = TimerManager.Ins.getServerTime();
    const tip2Color = EntranceTipColor.Green;
    const { firstStart } = TournamentModule.Ins;
    if (firstStart > now) return { ...info, tip2: "", tip2Color, nextStageDtPR: i18n("报名开始倒计时："), nextStageDt: firstStart - now };
    const stage = STAGES[TournamentModule.Ins.GetTournamentStage()];
    const end = stage && TournamentModule.Ins.getStageTime(stage.until);
    if (!end) return info;
    // At least 1: the last second still belongs to the stage.
    const remainingSeconds = Math.max(end.getTime() / 1000 - now, 1);
    return { ...info, tip2: stage.tip2(), tip2Color, nextStageDtPR: i18n(stage.caption), nextStageDt: remainingSeconds };
  },
  clickFun: () => JumpMgr.Ins.jumpTo(Feature.HangUpCompetition),
});
