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
const open = (code: number): boolean => ActivityModule.Ins.isOpen(code);
const isOpenWithFeature = (code: number): boolean => isUnlocked(Feature.Activity) && open(code);
const left = (code: number) => (): number => ActivityModule.Ins.getActivityEndDt(code) - now();
const start = (code: number) => (): number => ActivityModule.Ins.getInfo(code)?.startDt ?? 0;
const dot = NoticeType.makeActivityType;

/** Whether an activity is open and its data pass a test. */
const isOpenWith = (code: number, test: (data: ActivityData) => unknown): boolean => {
  const data = ActivityModule.Ins.getData(code);
  return open(code) && !!data && !!test(data);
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
  eventButton(id, label, icon, { clickFunc: () => ActivityModule.Ins.openViewByCode(code), startFunc: start(code), ...row });

/** The button that leads to a window with several activities. */
const entranceButton = (id: BTN_ID, of: Entrance, icon: string, row: Partial<MainBtnRow> = {}): void =>
  eventButton(id, undefined, icon, {
    labelFunc: () => entranceName(of),
    noticeType: NoticeType.makeActivityEntranceType(of),
    isOpenFunc: () => ActivityModule.Ins.isEntranceOpen(of),
    clickFunc: () => openScreen("ActEntranceView", { entrance: of }),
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
  noticeType: dot(Act.FirstRecharge),
  isOpenFunc: () =>
    isOpenWith(Act.FirstRecharge, (data: RechargePagesData) =>
      parseList(data.rewardTargeted).length < (ActivityModule.Ins.configOf(Act.FirstRecharge, rechargePages)?.length ?? 0),
    ),
});
pageButton(BTN_ID.DailyRecharge, Act.DailyRecharge, "每日首充", "common_icon_mrsc", {
  noticeType: dot(Act.DailyRecharge),
  isOpenFunc: () => {
    const { rows = [] } = (open(Act.DailyRecharge) && ActivityModule.Ins.contextOf(Act.DailyRecharge)) || {};
    return rows.some(({ status }) => status !== Status.RECEIVED);
  },
});

const firstRecharge = (): ActivityData | undefined =>
  ActivityModule.Ins.getInfo(Act.Newfirstrecharge) ? ActivityModule.Ins.getData(Act.Newfirstrecharge) : undefined;
pageButton(BTN_ID.Activity2, Act.CareerGift, "首充特惠", "common_icon_scth", {
  isOpenFunc: () => !!firstRecharge()?.lDt && open(Act.CareerGift),
});
pageButton(BTN_ID.Activity345, Act.Newfirstrecharge, "首次充值", "common_icon_sccz", {
  noticeType: dot(Act.Newfirstrecharge),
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
  timerFunc: left(Act.PassGift),
});
pageButton(BTN_ID.Activity32, Act.NoRechargeGift, "幸运礼包", "common_icon_xylb", {
  isOpenFunc: () => open(Act.NoRechargeGift),
  timerFunc: () => (open(Act.NoRechargeGift) ? ActivityModule.Ins.getData(Act.NoRechargeGift)?.giftL?.[0]?.dt - now() : 0),
});
pageButton(BTN_ID.Activity341, Act.SmallGift, "每日特惠", "hangup/ui/common_icon_mrth", {
  isOpenFunc: () =>
    isOpenWithFeature(Act.SmallGift) &&
    isOpenWith(Act.SmallGift, ({ targeted }) =>
      ActivityModule.Ins.configOf(Act.SmallGift, dayOffers)?.some(({ id }) => !isClaimedIn(targeted)(id)),
    ),
  timerFunc: left(Act.SmallGift),
});

// Sign-ins and tasks

for (const [id, code, label, icon] of [
  [BTN_ID.Activity12, Act.SevenLoginDay, "七日签到", "common_icon_7rqd"],
  [BTN_ID.Activity8010, ActCodeEnum.Act8010, "中秋签到", "zqqd_img_hdrk"],
] as const) {
  pageButton(id, code, label, icon, {
    noticeType: dot(code),
    isOpenFunc: () =>
      isOpenWith(code, (data: TaskData) => {
        const waiting = data.tasks.filter(({ targeted }) => !targeted);
        return ActivityModule.Ins.configOf(code, tasks)?.tasks.some((task) => findByCode(waiting, task.code));
      }),
  });
}
pageButton(BTN_ID.Activity5, Act.HangUpSystemWarOrder, "通关战令", "common_icon_tgzl", {
  noticeType: NoticeType.Act5_Entrance,
  isOpenFunc: () => open(Act.HangUpSystemWarOrder),
  timerFunc: left(Act.HangUpSystemWarOrder),
});
for (const [id, code, label, icon, noticeType] of [
  [BTN_ID.Activity407, Act.SevenDayCarnival, "七天狂欢", "common_icon_qtkh", NoticeType.ACT_407_ENTRANCE],
  [BTN_ID.Activity1407, Act.SevenDayCarnival2, "半月目标", "common_icon_bymb", NoticeType.ACT_1407_ENTRANCE],
] as const) {
  pageButton(id, code, label, icon, {
    noticeType,
    isOpenFunc: () => ZoneUtils.Ins.area !== ZoneType.JA && isOpenWithFeature(code),
    timerFunc: left(code),
  });
}
pageButton(BTN_ID.Activity415, Act.MoneyBox, "存钱罐", "common_icon_xzcqg", {
  noticeType: dot(Act.MoneyBox),
  isOpenFunc: () => isOpenWithFeature(Act.MoneyBox),
});
pageButton(BTN_ID.Activity4200, Act.SevenDayPrivileges, "七天特权", "common_icon_czfl", {
  name: "Activity420",
  noticeType: dot(Act.SevenDayPrivileges),
  isOpenFunc: () => isOpenWithFeature(Act.SevenDayPrivileges),
  timerFunc: left(Act.SevenDayPrivileges),
});
pageButton(BTN_ID.GameCommunityTask2, Act.GameCommunityTask2, "收藏游戏", "kr_yd_icon_gs", { isOpenFunc: () => open(Act.GameCommunityTask2) });

pageButton(BTN_ID.Activity428, Act.NewServerRecall, "回流活动", "common_icon_xfjj", {
  noticeType: dot(Act.NewServerRecall),
  isOpenFunc: () => isOpenWithFeature(Act.NewServerRecall),
});

// Festivals: the tables give [picture, caption, promotion, jump].

const festival = (name: string): (string | undefined)[] => ConfigMgr.getConstJson<string[]>(name) ?? [];
const entranceIcon = (icon: string | undefined): string => (icon ? ResPathUtils.getActivityEntranceIconPath(icon) : "");

eventButton(BTN_ID.ActivityMidAutumn, "中秋佳节", "", {
  iconFunc: () => entranceIcon(festival("ActivityMidAutumn")[0]),
  noticeType: NoticeType.ACT_MIDAUTUMN_ENTRANCE,
  isOpenFunc: () => isOpenWithFeature(Act.CutDownTrees),
  clickFunc: () => openScreen("ActMidAutumnEntrance"),
  timerFunc: left(Act.CutDownTrees),
  startFunc: start(Act.CutDownTrees),
  showPLTView: () => ActivityModule.Ins.showEntranceView(Act.CutDownTrees, "ActivityMidAutumn", true, "ActMidAutumnEntrance"),
});
eventButton(BTN_ID.ActivityLantern, undefined, "", {
  iconFunc: () => entranceIcon(festival("ActivityLanternEntrance")[0] || "common_icon_qlxr"),
  labelFunc: () => ActivityModule.Ins.getLang(festival("ActivityLanternEntrance")[1] ?? "") || i18n("清凉夏日"),
  noticeType: NoticeType.ACT_LANTERN_ENTRANCE,
  isOpenFunc: () => isOpenWithFeature(Act.LanternPray),
  clickFunc: () => openScreen("ActLanternEntrance"),
  timerFunc: left(Act.LanternPray),
  startFunc: start(Act.LanternPray),
  showPLTView: () => ActivityModule.Ins.showEntranceView(Act.LanternPray, "ActivityLanternEntrance", true, "ActLanternEntrance"),
});
