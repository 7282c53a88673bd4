import { DAY, startOfServerDay } from "@/rules/serverZone";
import { TimerManager } from "@/core/manager/TimerManager";
import { secondsOfDay } from "@/core/manager/WeeklySchedule";
import { i18n } from "@/extension/language/i18n";
import { EBattleType_Battle_Enum } from "@/proxy/proto/BattleProto";
import { MODULE_Common_Enum as Module } from "@/proxy/proto/CommonProto";
import { RankingType_Ranking_Enum } from "@/proxy/proto/RankingProto";
import { lockInfo, openMode, periodsOf, pveEntrance, rankLine, weekday } from "../entrance/PveEntranceConfig";
import { NoticeType } from "../notice/NoticeType";

/** The end of the week's season: its last day at the closing time. */
function secondsToEnd(): number {
  const [period] = periodsOf(Module.SeasonArena);
  if (!period) return 0;
  const [, end, days] = period;
  const now = TimerManager.Ins.getServerTime();
  return startOfServerDay(now) + secondsOfDay(end) + DAY * (Math.max(...days) - weekday()) - now;
}

pveEntrance({
  playName: "竞技赛",
  moduleId: Module.SeasonArena,
  bg: "entrance/new_ui/wfrk_img_jingjichang",
  noticeType: NoticeType.ArenaMain,
  battleType: [EBattleType_Battle_Enum.EBattleTypeSeasonArena, EBattleType_Battle_Enum.EBattleTypeServerArena],
  priority: 1,
  getOpenInfo() {
    const info = lockInfo(Module.SeasonArena);
    if (!info.isOpen) return info;
    return {
      ...info,
      nextStageDtPR: i18n("赛季结束："),
      nextStageDt: secondsToEnd(),
      ...rankLine(RankingType_Ranking_Enum.RankingTypeSeasonArenaDaily),
    };
  },
  clickFun: () => openMode("SeasonArenaMainView"),
});
