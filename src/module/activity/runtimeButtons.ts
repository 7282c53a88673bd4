import { ActivityImgLO } from "@/config/activity";
import { ACTIVITY_ENTRANCE as Entrance, ActCodeEnum } from "@/core/constant/ClientEnum";
import { TimerManager } from "@/core/manager/TimerManager";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { i18n } from "@/extension/language/i18n";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { newRole, taskGift } from "@/rules/activity/timedOffers";
import { openScreen } from "../common/openScreen";
import { entranceSettings, HANDUP_BTN_GROUP_CONFIG } from "../hangup/buttonGroups";
import { BTN_ID, BUTTON_TYPE, MainBtnConfig } from "../main/MainBtnConfig";
import { NoticeType } from "../notice/NoticeType";
import { ActivityModule } from "./ActivityModule";
import { entranceName } from "./entranceName";

const ICON_SCALE = 0.88;
const now = (): number => TimerManager.Ins.getServerTime();

/** Adds a button for each entrance that tables describe. It shows while the entrance has an open activity. */
export function addEntranceButtons(): void {
  const rows = MainBtnConfig.BTN_CONFIG;
  for (let entrance = Entrance.COMMON; entrance <= Entrance.COMMON16; entrance++) {
    const id = BTN_ID.DynamicActivity + entrance;
    if (rows[id]) continue;
    const { icon, hasCountdown } = entranceSettings(id);
    const activity = ActivityModule.Ins;
    rows[id] = {
      name: `DynamicActivity${entrance}`,
      icon: icon ? ResPathUtils.getActivityEntranceIconPath(icon) : "hangup/ui/common_icon_geqd",
      iconScale: ICON_SCALE,
      labelFunc: () => entranceName(entrance),
      buttonType: BUTTON_TYPE.ICON_WITH_TIME,
      noticeType: NoticeType.makeActivityEntranceType(entrance),
      isOpenFunc: () => activity.isEntranceOpen(entrance),
      showPLTView: () => activity.showEntranceView(entrance, `PLT${id}`),
      clickFunc: () => openScreen("ActEntranceView", { entrance }),
      timerFunc: () => (hasCountdown ? activity.getEntranceEndDt(entrance) - now() : -1),
      startFunc: () => activity.getEntranceStartDt(entrance),
    };
    HANDUP_BTN_GROUP_CONFIG.value.RIGHT_NEW!.push(id);
  }
}

/** Adds or updates an activity's gift buttons. Called whenever its data change. */
export function addGiftButtons(code: number): void {
  if (code === Act.NewRole) addNewRoleGifts();
  else if (code === Act.CommonTaskGift || code === ActCodeEnum.Act7044) addTaskGifts(code);
}

/** One button per gift, lowest code first. */
function addNewRoleGifts(): void {
  const code = Act.NewRole;
  /** Returns when a gift expires, or 0 if it's gone. */
  const endOf = (gift: number): number => {
    const { giftL, targeted } = ActivityModule.Ins.dataOf(code, newRole);
    const [, endDt = 0] = giftL.find(([giftCode]) => giftCode === gift) ?? [];
    return targeted.includes(gift) ? 0 : endDt;
  };
  const rows = MainBtnConfig.BTN_CONFIG;
  const gifts = ActivityModule.Ins.configOf(code, newRole) ?? [];
  const ids = gifts.flatMap(({ id: gift, title }) => {
    if (endOf(gift) <= now()) return [];
    const id = BTN_ID.Activity16 + gift;
    rows[id] = {
      name: `Activity16_${gift}`,
      icon: ResPathUtils.getActivityEntranceIconPath("common_icon_cjfd"),
      labelFunc: () => (title ? ActivityModule.Ins.getLang(title) : ""),
      buttonType: BUTTON_TYPE.ICON_WITH_TIME,
      isOpenFunc: () => ActivityModule.Ins.isOpen(code) && endOf(gift) > now(),
      clickFunc: () => ActivityModule.Ins.openViewByCode(code, { giftCode: gift }),
      timerFunc: () => endOf(gift) - now(),
    };
    return [id];
  });
  const group = HANDUP_BTN_GROUP_CONFIG.value;
  group.RIGHT = [...ids.sort((a, b) => a - b), ...group.RIGHT!.filter((id) => !ids.includes(id))];
}

function addTaskGifts(code: number): void {
  const rows = MainBtnConfig.BTN_CONFIG;
  const id = BTN_ID.ActView44 + code;
  if (rows[id] || !ActivityModule.Ins.configOf(code, taskGift)?.hasButton) return;
  /** Returns when the next available gift expires, or 0. */
  const nextEnd = (): number => {
    const { giftL } = ActivityModule.Ins.dataOf(code, taskGift);
    const availableGifts = giftL.filter(({ times }) => !times);
    const ends = availableGifts.map(({ st, dua }) => st + dua).filter((end) => end > now());
    return ends.length ? Math.min(...ends) : 0;
  };
  rows[id] = {
    name: `ActView${code}`,
    iconFunc() {
      const [icon] = ActivityImgLO.get(code)?.img_icon ?? [];
      return icon ? ResPathUtils.getActivityEntranceIconPath(icon) : "hangup/new_ui/common_icon_sccz";
    },
    labelFunc: () => ActivityImgLO.get(code)?.des_title || i18n("活动礼包"),
    buttonType: BUTTON_TYPE.ICON_WITH_TIME,
    noticeType: NoticeType.makeActivityType(code),
    isOpenFunc: () => ActivityModule.Ins.isOpen(code),
    clickFunc: () => ActivityModule.Ins.openViewByCode(code),
    timerFunc: () => nextEnd() - now(),
  };
  HANDUP_BTN_GROUP_CONFIG.value[code === ActCodeEnum.Act7044 ? "RIGHT_NEW" : "RIGHT"]!.push(id);
}
