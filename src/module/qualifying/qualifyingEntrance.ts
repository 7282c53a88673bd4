import { seasonCaption } from "@/component/ui/followSeason";
import { TimerManager } from "@/core/manager/TimerManager";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { i18n } from "@/extension/language/i18n";
import { EBattleType_Battle_Enum } from "@/proxy/proto/BattleProto";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { QualifyingStage } from "@/rules/qualifying";
import { EntranceTipColor } from "../entrance/EntranceConfigInterface";
import { addPveEntrance, lockInfo, openMode } from "../entrance/PveEntranceConfig";
import { NoticeType } from "../notice/NoticeType";
import { QualifyingModule } from "./QualifyingModule";
import { QualifyingUtils } from "./QualifyingUtils";

addPveEntrance({
  playName: "排位赛",
  moduleId: Feature.Qualifying,
  bg: "entrance/new_ui/wfrk_img_paiweisai",
  noticeType: NoticeType.Qualifying,
  battleType: EBattleType_Battle_Enum.EBattleTypeQualifying,
  priority: 1,
  isBlock: () =>
    !QualifyingModule.Ins.tempShowEntrance && (SDKMgr.Ins.isModuleBlock(Feature.Qualifying) || !QualifyingModule.Ins.isShowEntrance),
  getOpenInfo() {
    const info = lockInfo(Feature.Qualifying);
    if (!info.isOpen) return info;
    const { stage, initTime = 0, leftEndTime, leftNextOpenTime } = QualifyingUtils.getQualifyingOpenInfo();
    if (stage === QualifyingStage.Unopen) return { ...info, isOpen: false, tip1: i18n`${TimerManager.Ins.getFormatBySecond5(initTime)}开启` };
    const isOpen = stage === QualifyingStage.Open;
    const season = { ...info, isOpen, nextStageDtPR: seasonCaption(isOpen), nextStageDt: leftEndTime ?? leftNextOpenTime };
    const tip2 = i18n`可挑战次数：${QualifyingModule.Ins.info?.cBattleTimes ?? 0}`;
    return isOpen ? { ...season, tip2, tip2Color: EntranceTipColor.Green } : season;
  },
  clickFun: () => openMode("QualifyingMainView"),
});
