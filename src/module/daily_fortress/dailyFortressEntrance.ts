import { DailyFortressChapterLO } from "@/config/pve";
import { i18n } from "@/extension/language/i18n";
import { EBattleType_Battle_Enum } from "@/proxy/proto/BattleProto";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { isOpenOn } from "@/rules/fortress";
import { EntranceTipColor } from "../entrance/EntranceConfigInterface";
import { addPveEntrance, lockInfo, openMode, secondsToMidnight, weekday } from "../entrance/PveEntranceConfig";
import { NoticeType } from "../notice/NoticeType";
import { DailyFortressModule } from "./DailyFortressModule";

addPveEntrance({
  playName: "远古遗迹",
  moduleId: Feature.DailyFortress,
  bg: "entrance/new_ui/wfrk_img_mengjingtiaozhan",
  noticeType: NoticeType.DailyFortress,
  battleType: EBattleType_Battle_Enum.EBattleTypeDailyFortress,
  priority: 2,
  // No switch hides this mode.
  isBlock: () => false,
  getOpenInfo() {
    const info = lockInfo(Feature.DailyFortress, { defaultTip: "---" });
    if (!info.isOpen) return info;
    const isOpen = DailyFortressChapterLO.rows.some((chapter) => isOpenOn(weekday(), chapter));
    const tip2 = i18n`可挑战次数:${DailyFortressModule.Ins.cTimes}`;
    return { ...info, isOpen, nextStageDtPR: i18n("重置倒计时:"), nextStageDt: secondsToMidnight(), tip2, tip2Color: EntranceTipColor.Green };
  },
  clickFun: () => openMode("DailyFortressMainView"),
});
