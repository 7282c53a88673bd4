import { CanyonLO } from "@/config/pve";
import { JumpMgr } from "@/core/manager/JumpMgr";
import { i18n } from "@/extension/language/i18n";
import { EBattleType_Battle_Enum } from "@/proxy/proto/BattleProto";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { EntranceTipColor } from "../entrance/EntranceConfigInterface";
import { addPveEntrance, lockInfo, secondsToMidnight, stageText, weekday } from "../entrance/PveEntranceConfig";
import { NoticeType } from "../notice/NoticeType";
import { CanyonModule } from "./CanyonModule";

const SUNDAY = 7;

addPveEntrance({
  playName: "狗神保卫战",
  moduleId: Feature.Canyon,
  bg: "entrance/new_ui/wfrk_img_xiagushouweizhan",
  noticeType: NoticeType.Canyon,
  battleType: EBattleType_Battle_Enum.EBattleTypeCanyon,
  priority: 2,
  getOpenInfo() {
    const info = lockInfo(Feature.Canyon, { defaultTip: "---" });
    if (!info.isOpen) return info;
    const open = { ...info, tip2: i18n("周一~周六开启"), tip2Color: EntranceTipColor.Green };
    if (weekday() === SUNDAY) {
      // The card is grey, but still takes a tap.
      const closed = { isOpen: false, isForceOpen: true, tip1Color: EntranceTipColor.White };
      return { ...open, ...closed, nextStageDtPR: i18n("距离开启还剩："), nextStageDt: secondsToMidnight() };
    }
    return { ...open, tip1: stageText(CanyonModule.Ins.stageShown, CanyonLO.store.length) };
  },
  clickFun: () => JumpMgr.Ins.jumpTo(Feature.Canyon),
});
