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

const enrolled = (): string => (TournamentModule.Ins.SignUpStage ? i18n("已报名") : i18n("未报名"));

function race(): string {
  if (TournamentModule.Ins.isMatchingFail) return i18n("无法参赛");
  if (!TournamentModule.Ins.SignUpStage) return i18n("未报名");
  return stageText(TournamentModule.Ins.challengeInfo?.sectionId, HangUpCompetitionLO.store.length);
}

/** The card's countdown and second line in each stage of the week. */
const STAGES: Partial<Record<Stage, [prefix: string, until: Time, tip2: () => string]>> = {
  [Stage.signUpStage]: ["剩余报名时间：", Time.signUp_EndTime, enrolled],
  [Stage.readyStage]: ["锦标赛开始倒计时：", Time.matchBeginTime, enrolled],
  [Stage.matchStage]: ["锦标赛结束倒计时：", Time.matchEndTime, race],
  [Stage.endStage]: ["锦标赛报名倒计时：", Time.nextSignUpTime, () => i18n("已结束")],
};

addPveEntrance({
  playName: "锦标赛",
  moduleId: Feature.HangUpCompetition,
  bg: "entrance/new_ui/wfrk_img_lierenjingbiaosai",
  noticeType: NoticeType.Tournament,
  battleType: EBattleType_Battle_Enum.EBattleTypeHangUpCompetition,
  priority: 1,
  getOpenInfo() {
    const info = lockInfo(Feature.HangUpCompetition, { noTip: "---" });
    if (!info.isOpen) return { ...info, tip2: "" };
    const now = TimerManager.Ins.getServerTime();
    const green = { tip2Color: EntranceTipColor.Green };
    const { firstStart: first } = TournamentModule.Ins;
    if (first > now) return { ...info, ...green, tip2: "", nextStageDtPR: i18n("报名开始倒计时："), nextStageDt: first - now };
    const [prefix, until, tip2] = STAGES[TournamentModule.Ins.GetTournamentStage()] ?? [];
    const time = until === undefined ? undefined : TournamentModule.Ins.getStageTime(until);
    if (!time) return info;
    // At least 1: the last second still belongs to the stage.
    const left = Math.max(time.getTime() / 1000 - now, 1);
    return { ...info, ...green, tip2: tip2!(), nextStageDtPR: i18n(prefix!), nextStageDt: left };
  },
  clickFun: () => JumpMgr.Ins.jumpTo(Feature.HangUpCompetition),
});
