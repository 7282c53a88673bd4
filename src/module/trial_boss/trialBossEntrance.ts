import { i18n } from "@/extension/language/i18n";
import { EBattleType_Battle_Enum } from "@/proxy/proto/BattleProto";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { RankingType_Ranking_Enum } from "@/proxy/proto/RankingProto";
import { addPveEntrance, lockInfo, openMode, rankLine, secondsToMidnight } from "../entrance/PveEntranceConfig";
import { NoticeType } from "../notice/NoticeType";

export type BossFeature = Feature.TrialBoss | Feature.ServerBoss;

/** Which of the two bosses the screen opens with. */
export class TrialBossMainViewVo {
  constructor(readonly module: BossFeature) {}
}

addPveEntrance({
  playName: "怪兽入侵",
  moduleId: Feature.TrialBoss,
  bg: "entrance/new_ui/wfrk_img_huangyeboss",
  noticeType: NoticeType.trailBossEntry,
  battleType: [EBattleType_Battle_Enum.EBattleTypeTrialBoss, EBattleType_Battle_Enum.EBattleTypeServerBoss],
  priority: 1,
  getOpenInfo() {
    const info = lockInfo(Feature.TrialBoss);
    if (!info.isOpen) return info;
    return {
      ...info,
      nextStageDtPR: i18n("今日倒计时："),
      nextStageDt: secondsToMidnight(),
      ...rankLine(RankingType_Ranking_Enum.RankingTypeTrialBossHurt),
    };
  },
  clickFun: () => openMode("TrialBossMainView", new TrialBossMainViewVo(Feature.TrialBoss)),
});
