import { WEEK } from "@/rules/serverZone";
import { TimerManager } from "@/core/manager/TimerManager";
import { i18n } from "@/extension/language/i18n";
import { EBattleType_Battle_Enum } from "@/proxy/proto/BattleProto";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { EntranceTipColor } from "../entrance/EntranceConfigInterface";
import { addPveEntrance, lockInfo, openMode } from "../entrance/PveEntranceConfig";
import { NoticeType } from "../notice/NoticeType";
import { EliminationArenaModule } from "./EliminationArenaModule";

addPveEntrance({
  playName: "武神大会",
  moduleId: Feature.EliminationArena,
  bg: "entrance/new_ui/wfrk_img_wushendahui",
  noticeType: NoticeType.PVPEntranceRed,
  battleType: EBattleType_Battle_Enum.EBattleTypeEliminationArena,
  priority: 8,
  getOpenInfo() {
    const arena = EliminationArenaModule.Ins;
    const info = lockInfo(Feature.EliminationArena, { lockedColor: EntranceTipColor.Gray });
    const open = arena.getPVPOpenTime();
    if (!info.isOpen || open === undefined) return info;
    const now = TimerManager.Ins.getServerTime();
    const selection = { ...info, tip2: i18n("跨服选拔赛"), tip2Color: EntranceTipColor.Blue };
    if (!arena.getFirstpvpTime()) {
      const firstOpening = arena.getBeginTimeData() + WEEK * (arena.getWeekdata() - 1);
      return { ...selection, nextStageDtPR: i18n("选拔时间:"), nextStageDt: firstOpening - now };
    }
    // In a season's first second, `open` is already the next one's.
    const remainingSeconds = (open - now) % (arena.getWeekdata() * WEEK) || 1;
    if (now <= open) return { ...selection, nextStageDtPR: i18n("选拔赛:"), nextStageDt: remainingSeconds };
    return { ...selection, tip2: arena.getPVPStageNameByConst(), nextStageDtPR: i18n("赛季结束:"), nextStageDt: open + WEEK - now };
  },
  clickFun: () => openMode("HighPVPEntranceView"),
});
