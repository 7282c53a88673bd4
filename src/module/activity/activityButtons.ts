import { ConfigMgr } from "@/core/config/ConfigMgr";
import { ActCodeEnum, ACTIVITY_ENTRANCE as Entrance } from "@/core/constant/ClientEnum";
import { TimerManager } from "@/core/manager/TimerManager";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { ZoneType } from "@/core/utils/ZoneConfig";
import { ZoneUtils } from "@/core/utils/ZoneUtils";
import { i18n } from "@/extension/language/i18n";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { findByCode, parseList } from "@/rules/activity";
import { dayOffers } from "@/rules/activity/dayOffers";
import { isClaimedIn } from "@/rules/activity/ladder";
import { rechargePages, type RechargePagesData } from "@/rules/activity/rechargePages";
import { type TaskData, tasks } from "@/rules/activity/tasks";
import { REWARD_STATUS as Status } from "@/rules/rewardStatus";
import { openScreen } from "../common/openScreen";
import { BTN_ID, BUTTON_TYPE, isUnlocked, type MainBtnRow, mainButton } from "../main/MainBtnConfig";
import { NoticeType } from "../notice/NoticeType";
import { type ActivityData, ActivityModule } from "./ActivityModule";
import { entranceName } from "./entranceName";

const now = (): number => TimerManager.Ins.getServerTime();
const isOpen = (code: number): boolean => ActivityModule.Ins.isOpen(code);
const isOpenWithFeature = (code: number): boolean => isUnlocked(Feature.Activity) && isOpen(code);
/** Returns a function for the seconds until an activity ends. */
const untilEndOf = (code: number) => (): number => ActivityModule.Ins.getActivityEndDt(code) - now();
const startOf = (code: number) => (): number => ActivityModule.Ins.getInfo(code)?.startDt ?? 0;
const dotOf = NoticeType.makeActivityType;

/** Whether an activity is open and its data pass a test. */
const isOpenWith = (code: number, test: (data: ActivityData) => unknown): boolean => {
  const data = ActivityModule.Ins.getData(code);
  return isOpen(code) && !!data && !!test(data);
};

type Look = Pick<MainBtnRow, "isOpenFunc"> & Partial<MainBtnRow>;

/** Adds the button of an event, with a picture of the common folder and room for a countdown. */
function eventButton(id: BTN_ID, label: string | undefined, icon: string, row: Look & Pick<MainBtnRow, "clickFunc">): void {
  mainButton(id, {
    label,
    icon: icon && (icon.includes("/") ? icon : `hangup/new_ui/${icon}`),
    iconScale: 0.88,
    buttonType: BUTTON_TYPE.ICON_WITH_TIME,
    ...row,
  });
}

/** The button that leads to an activity's own page. */
const pageButton = (id: BTN_ID, code: number, label: string | undefined, icon: string, row: Look): void =>
  eventButton(id, label, icon, { clickFunc: () => ActivityModule.Ins.openViewByCode(code), startFunc: startOf(code), ...row });

/** The button that leads to a window with several activities. */
const entranceButton = (id: BTN_ID, entrance: Entrance, icon: string, row: Partial<MainBtnRow> = {}): void =>
  eventButton(id, undefined, icon, {
    labelFunc: () => entranceName(entrance),
    noticeType: NoticeType.makeActivityEntranceType(entrance),
    isOpenFunc: () => ActivityModule.Ins.isEntranceOpen(entrance),
    clickFunc: () => openScreen("ActEntranceView", { entrance }),
    ...row,
  });

entranceButton(BTN_ID.CYCLE_ACTIVITY, Entrance.CYCLE, "common_icon_xshd", { noticeType: NoticeType.Limit_Activities });
entranceButton(BTN_ID.FIX_ACTIVITY, Entrance.FIX, "common_icon_jchd");
entranceButton(BTN_ID.QianChou, Entrance.QIANCHOU, "common_icon_qckh1", { iconScale: 0.748 });
entranceButton(BTN_ID.Recharge, Entrance.RECHARGE, "common_icon_lxcz", {
  timerFunc: () => ActivityModule.Ins.getEntranceEndDt(Entrance.RECHARGE) - now(),
});
entranceButton(BTN_ID.RefluxAct, Entrance.REFLUXACT, "common_icon_xshd", {
  noticeType: NoticeType.RefluxAct,
  isOpenFunc: () => isOpenWith(Act.RegressionSignin, () => true),
  timerFunc: () => ActivityModule.Ins.getData(Act.RegressionSignin)?.endTime - now(),
});

// Recharges

pageButton(BTN_ID.FIRST_RECHARGE, Act.FirstRecharge, "充值有礼", "common_icon_sccz", {
  iconScale: 1,
  noticeType: dotOf(Act.FirstRecharge),
  isOpenFunc: () =>
    isOpenWith(Act.FirstRecharge, (data: RechargePagesData) =>
      parseList(data.rewardTargeted).length < (ActivityModule.Ins.configOf(Act.FirstRecharge, rechargePages)?.length ?? 0),
    ),
});
pageButton(BTN_ID.DailyRecharge, Act.DailyRecharge, "每日首充", "common_icon_mrsc", {
  noticeType: dotOf(Act.DailyRecharge),
  isOpenFunc: () => {
    if (!isOpen(Act.DailyRecharge)) return false;
    const { rows = [] } = ActivityModule.Ins.contextOf(Act.DailyRecharge) ?? {};
    return rows.some(({ status }) => status !== Status.RECEIVED);
  },
});

/** `lDt` is the time of the purchase. */
const hasBoughtFirstRecharge = (): boolean =>
  !!ActivityModule.Ins.getInfo(Act.Newfirstrecharge) && !!ActivityModule.Ins.getData(Act.Newfirstrecharge)?.lDt;
pageButton(BTN_ID.Activity2, Act.CareerGift, "首充特惠", "common_icon_scth", {
  isOpenFunc: () => hasBoughtFirstRecharge() && isOpen(Act.CareerGift),
});
pageButton(BTN_ID.Activity345, Act.Newfirstrecharge, "首次充值", "common_icon_sccz", {
  noticeType: dotOf(Act.Newfirstrecharge),
  isOpenFunc: () => isOpenWith(Act.Newfirstrecharge, ({ oneisget, twoisget, threeisget }) => !(oneisget && twoisget && threeisget)),
});

// Gifts

pageButton(BTN_ID.Activity334, Act.PassGift, "限时乐惠", "common_icon_xsth", {
  isOpenFunc: () =>
    isOpenWith(Act.PassGift, ({ timeLimit, targeted }) =>
      Object.entries(timeLimit as Record<string, { endDt: number }>).some(
        ([code, { endDt }]) => !isClaimedIn(targeted)(Number(code)) && endDt >= now(),
      ),
    ),
  timerFunc: untilEndOf(Act.PassGift),
});
pageButton(BTN_ID.Activity32, Act.NoRechargeGift, "幸运礼包", "common_icon_xylb", {
  isOpenFunc: () => isOpen(Act.NoRechargeGift),
  timerFunc: () => (isOpen(Act.NoRechargeGift) ? ActivityModule.Ins.getData(Act.NoRechargeGift)?.giftL?.[0]?.dt - now() : 0),
});
pageButton(BTN_ID.Activity341, Act.SmallGift, "每日特惠", "hangup/ui/common_icon_mrth", {
  isOpenFunc: () =>
    isOpenWithFeature(Act.SmallGift) &&
    isOpenWith(Act.SmallGift, ({ targeted }) =>
      ActivityModule.Ins.configOf(Act.SmallGift, dayOffers)?.some(({ id }) => !isClaimedIn(targeted)(id)),
    ),
  timerFunc: untilEndOf(Act.SmallGift),
});

// Sign-ins and tasks

for (const { id, code, label, icon } of [
  { id: BTN_ID.Activity12, code: Act.SevenLoginDay, label: "七日签到", icon: "common_icon_7rqd" },
  { id: BTN_ID.Activity8010, code: ActCodeEnum.Act8010, label: "中秋签到", icon: "zqqd_img_hdrk" },
]) {
  pageButton(id, code, label, icon, {
    noticeType: dotOf(code),
    isOpenFunc: () =>
      isOpenWith(code, (data: TaskData) => {
        const unclaimed = data.tasks.filter(({ targeted }) => !targeted);
        return ActivityModule.Ins.configOf(code, tasks)?.tasks.some((task) => findByCode(unclaimed, task.code));
      }),
  });
}
pageButton(BTN_ID.Activity5, Act.HangUpSystemWarOrder, "通关战令", "common_icon_tgzl", {
  noticeType: NoticeType.Act5_Entrance,
  isOpenFunc: () => isOpen(Act.HangUpSystemWarOrder),
  timerFunc: untilEndOf(Act.HangUpSystemWarOrder),
});
for (const { id, code, label, icon, noticeType } of [
  { id: BTN_ID.Activity407, code: Act.SevenDayCarnival, label: "七天狂欢", icon: "common_icon_qtkh", noticeType: NoticeType.ACT_407_ENTRANCE },
  {
    id: BTN_ID.Activity1407, code: Act.SevenDayCarnival2, label: "半月目标", icon: "common_icon_bymb",
    noticeType: NoticeType.ACT_1407_ENTRANCE,
  },
]) {
  pageButton(id, code, label, icon, {
    noticeType,
    isOpenFunc: () => ZoneUtils.Ins.area !== ZoneType.JA && isOpenWithFeature(code),
    timerFunc: untilEndOf(code),
  });
}
pageButton(BTN_ID.Activity415, Act.MoneyBox, "存钱罐", "common_icon_xzcqg", {
  noticeType: dotOf(Act.MoneyBox),
  isOpenFunc: () => isOpenWithFeature(Act.MoneyBox),
});
pageButton(BTN_ID.Activity4200, Act.SevenDayPrivileges, "七天特权", "common_icon_czfl", {
  name: "Activity420",
  noticeType: dotOf(Act.SevenDayPrivileges),
  isOpenFunc: () => isOpenWithFeature(Act.SevenDayPrivileges),
  timerFunc: untilEndOf(Act.SevenDayPrivileges),
});
pageButton(BTN_ID.GameCommunityTask2, Act.GameCommunityTask2, "收藏游戏", "kr_yd_icon_gs", {
  isOpenFunc: () => isOpen(Act.GameCommunityTask2),
});

pageButton(BTN_ID.Activity428, Act.NewServerRecall, "回流活动", "common_icon_xfjj", {
  noticeType: dotOf(Act.NewServerRecall),
  isOpenFunc: () => isOpenWithFeature(Act.NewServerRecall),
});

// Festivals

/** Returns the picture and caption of a festival's button, as the tables give them. */
function festival(name: string): { icon?: string; caption?: string } {
  const [icon, caption] = ConfigMgr.getConstJson<string[]>(name) ?? [];
  return { icon, caption };
}
const entranceIcon = (icon: string | undefined): string => (icon ? ResPathUtils.getActivityEntranceIconPath(icon) : "");

eventButton(BTN_ID.ActivityMidAutumn, "中秋佳节", "", {
  iconFunc: () => entranceIcon(festival("ActivityMidAutumn").icon),
  noticeType: NoticeType.ACT_MIDAUTUMN_ENTRANCE,
  isOpenFunc: () => isOpenWithFeature(Act.CutDownTrees),
  clickFunc: () => openScreen("ActMidAutumnEntrance"),
  timerFunc: untilEndOf(Act.CutDownTrees),
  startFunc: startOf(Act.CutDownTrees),
  showPLTView: () => ActivityModule.Ins.showEntranceView(Act.CutDownTrees, "ActivityMidAutumn", true, "ActMidAutumnEntrance"),
});
eventButton(BTN_ID.ActivityLantern, undefined, "", {
  iconFunc: () => entranceIcon(festival("ActivityLanternEntrance").icon || "common_icon_qlxr"),
  labelFunc: () => ActivityModule.Ins.getLang(festival("ActivityLanternEntrance").caption ?? "") || i18n("清凉夏日"),
  noticeType: NoticeType.ACT_LANTERN_ENTRANCE,
  isOpenFunc: () => isOpenWithFeature(Act.LanternPray),
  clickFunc: () => openScreen("ActLanternEntrance"),
  timerFunc: untilEndOf(Act.LanternPray),
  startFunc: startOf(Act.LanternPray),
  showPLTView: () => ActivityModule.Ins.showEntranceView(Act.LanternPray, "ActivityLanternEntrance", true, "ActLanternEntrance"),
});
