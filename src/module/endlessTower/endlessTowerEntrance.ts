import { i18n } from "@/extension/language/i18n";
import { EBattleType_Battle_Enum } from "@/proxy/proto/BattleProto";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { RankingType_Ranking_Enum } from "@/proxy/proto/RankingProto";
import { EntranceTipColor } from "../entrance/EntranceConfigInterface";
import { addPveEntrance, lockInfo, openMode, rankLine } from "../entrance/PveEntranceConfig";
import { NoticeType } from "../notice/NoticeType";
import { EndlessTowerModule } from "./EndlessTowerModule";

addPveEntrance({
  playName: "杀戮都市",
  moduleId: Feature.EndlessTower,
  bg: "entrance/new_ui/wfrk_img_shaludushi",
  noticeType: NoticeType.EndlessTowerEntrance,
  battleType: EBattleType_Battle_Enum.EBattleTypeEndlessTower,
  priority: 8,
  getOpenInfo() {
    const { challengeInfo } = EndlessTowerModule.Ins;
    const { Blue, Gray, YellowTip1 } = EntranceTipColor;
    const info = lockInfo(Feature.EndlessTower, { lockedColor: Gray });
    if (!challengeInfo) return { ...info, tip1Color: Gray };
    const tip1 = i18n`已通关：第${challengeInfo.level ?? 0}层`;
    const rankTip = rankLine(RankingType_Ranking_Enum.RankingTypeEndlessTower, { rankedColor: Blue, unrankedColor: Gray });
    return { ...info, tip1, tip1Color: YellowTip1, ...rankTip };
  },
  clickFun: () => openMode("EndlessTowerView"),
});
