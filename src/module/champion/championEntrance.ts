import { ChampionLO } from "@/config/arena";
import { i18n } from "@/extension/language/i18n";
import { EBattleType_Battle_Enum } from "@/proxy/proto/BattleProto";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { RankingType_Ranking_Enum } from "@/proxy/proto/RankingProto";
import { EntranceTipColor } from "../entrance/EntranceConfigInterface";
import { addPveEntrance, lockInfo, openMode, rankLine } from "../entrance/PveEntranceConfig";
import { NoticeType } from "../notice/NoticeType";
import { ChampionModule } from "./ChampionModule";

addPveEntrance({
  playName: "荣耀之塔",
  moduleId: Feature.Champion,
  bg: "entrance/new_ui/wfrk_img_shilian",
  noticeType: NoticeType.Champion,
  battleType: EBattleType_Battle_Enum.EBattleTypeChampion,
  priority: 1,
  getOpenInfo() {
    const { championInfo } = ChampionModule.Ins;
    const info = lockInfo(Feature.Champion);
    if (!championInfo) return { ...info, tip1Color: EntranceTipColor.White };
    const floor = ChampionLO.get((championInfo.id ?? 1) - 1)?.name ?? i18n("第0层");
    return {
      ...info,
      tip1: i18n`当前已通关：${floor}`,
      tip1Color: EntranceTipColor.YellowTip1,
      ...rankLine(RankingType_Ranking_Enum.RankingTypeChampion),
    };
  },
  clickFun: () => openMode("ChampionView"),
});
