import { DAY } from "@/rules/serverZone";
import { i18n } from "@/extension/language/i18n";
import { EBattleType_Battle_Enum } from "@/proxy/proto/BattleProto";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { EntranceTipColor } from "../entrance/EntranceConfigInterface";
import { addPveEntrance, lockInfo, openMode, periodsOf, secondsToMidnight, weekday, weekdayName } from "../entrance/PveEntranceConfig";
import { NoticeType } from "../notice/NoticeType";
import { MineClearanceModule } from "./MineClearanceModule";

addPveEntrance({
  playName: "深渊迷宫",
  moduleId: Feature.AbyssMaze,
  bg: "entrance/new_ui/wfrk_img_migong",
  noticeType: NoticeType.AbyssMaze,
  battleType: EBattleType_Battle_Enum.EBattleTypeAbyssMaze,
  priority: 3,
  getOpenInfo() {
    const info = lockInfo(Feature.AbyssMaze, { defaultTip: "---" });
    const periods = periodsOf(Feature.AbyssMaze).map(([_from, _to, days]) => days);
    if (!info.isOpen || !periods.length) return info;
    const periodsText = periods.map((days) => `${weekdayName(days[0])}~${weekdayName(days.at(-1))}`).join(i18n("、"));
    // The translated text has a place for the first day, and one for everything after it.
    const firstDay = weekdayName(periods[0]![0]);
    const afterFirstDay = periodsText.slice(`${firstDay}~`.length);
    const openInfo = {
      ...info,
      tip1: i18n`${firstDay}~${afterFirstDay}开启`,
      tip2Color: EntranceTipColor.Green,
    };
    const remainingSeconds = MineClearanceModule.Ins.getLeftTime();
    if (remainingSeconds) return { ...openInfo, tipsPreStr: i18n("距离本期结束:"), tips2Dt: remainingSeconds };

    const today = weekday();
    const isOpenIn = (days: number): boolean => periods.flat().includes(((today - 1 + days) % 7) + 1);
    const daysUntilOpen = [1, 2, 3, 4, 5, 6].find(isOpenIn) ?? 0;
    // The card is grey, but still takes a tap.
    return {
      ...openInfo, isOpen: false, isForceOpen: true, forceShowTips2: true,
      tipsPreStr: i18n("距离下期开启:"), tips2Dt: secondsToMidnight() + DAY * (daysUntilOpen - 1),
    };
  },
  clickFun: () => MineClearanceModule.Ins.enter(openMode),
});
