import { seasonCaption } from "@/component/ui/followSeason";
import { TimerManager } from "@/core/manager/TimerManager";
import { EBattleType_Battle_Enum } from "@/proxy/proto/BattleProto";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { RankingType_Ranking_Enum } from "@/proxy/proto/RankingProto";
import { arenaSeason } from "@/rules/arena";
import { addPveEntrance, lockInfo, openMode, periodsOf, rankLine } from "../entrance/PveEntranceConfig";
import { NoticeType } from "../notice/NoticeType";

addPveEntrance({
  playName: "竞技赛",
  moduleId: Feature.SeasonArena,
  bg: "entrance/new_ui/wfrk_img_jingjichang",
  noticeType: NoticeType.ArenaMain,
  battleType: [EBattleType_Battle_Enum.EBattleTypeSeasonArena, EBattleType_Battle_Enum.EBattleTypeServerArena],
  priority: 1,
  getOpenInfo() {
    const info = lockInfo(Feature.SeasonArena);
    const season = arenaSeason(TimerManager.Ins.getServerTime(), periodsOf(Feature.SeasonArena));
    if (!info.isOpen || !season) return info;
    return {
      ...info,
      nextStageDtPR: seasonCaption(season.isOpen),
      nextStageDt: season.remainingSeconds,
      ...rankLine(RankingType_Ranking_Enum.RankingTypeSeasonArenaDaily),
    };
  },
  clickFun: () => openMode("SeasonArenaMainView"),
});
