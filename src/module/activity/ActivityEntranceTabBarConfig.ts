import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";
import { ActivityConfig } from "./ActivityConfig";
import { ActivityModule } from "./ActivityModule";

/** The tab of an activity that shares its place with others. */
interface Tab {
  code: number;
  caption: string;
  color: string;
  /** Tabs with a picture are shown below the page. */
  picture?: string;
}

const YELLOW = "#fff5b0";
const ORANGE = "#ffd8a5";
const PINK = "#ffb4eb";

/** Activities that share a place in their window, by the first one's code. */
const ActivityEntranceTabBarConfig: Readonly<Record<number, readonly Tab[]>> = {
  [Act.TimeLimitGift]: [
    { code: 6, caption: "日礼包", color: YELLOW }, { code: 8006, caption: "周礼包", color: ORANGE },
    { code: 9006, caption: "月礼包", color: PINK },
  ],
  [Act.ExchangeShop]: [{ code: 122, caption: "琳琅集市", color: YELLOW }, { code: 1122, caption: "节日使者", color: ORANGE }],
  [Act.Act4122]: [{ code: 4122, caption: "琳琅集市", color: YELLOW }, { code: 5122, caption: "节日使者", color: ORANGE }],
  [Act.HonorOrder]: [
    { code: 303, caption: "奖励", color: YELLOW, picture: "activity/ui/303/xsml_icon_jiangli" },
    { code: 306, caption: "挑 战", color: ORANGE, picture: "activity/ui/303/xsml_icon_tiaozhan" },
  ],
};

/** Returns tabs defined by the server: the settings of one of the activities list all codes. */
function serverTabs(code: number): readonly Tab[] {
  const codes: unknown = ActivityModule.Ins.getInfo(code)?.config?.[0]?.[5];
  if (!Array.isArray(codes) || !codes.includes(code)) return [];
  return codes.map((tabCode: number) => ({
    code: tabCode, caption: ActivityConfig.Ins.getActivityImg(tabCode)?.des_title ?? "", color: YELLOW,
  }));
}

const tabsOf = (firstCode: number): readonly Tab[] => ActivityEntranceTabBarConfig[firstCode] ?? serverTabs(firstCode);

/** Returns the tabs of the activities that share a place with the given one, itself included. */
export function groupOf(code: number): readonly Tab[] {
  const firstCodes = [...Object.keys(ActivityEntranceTabBarConfig).map(Number), ...ActivityModule.Ins.codes];
  const group = firstCodes.map(tabsOf).find((tabs) => tabs.some((tab) => tab.code === code));
  return group ?? [{ code, caption: "", color: YELLOW }];
}

/** Returns the code that stands for a place: that of its first activity. */
export const placeOf = (code: number): number => groupOf(code)[0]!.code;

export const shareOnePlace = (a: number, b: number): boolean => a === b || placeOf(a) === placeOf(b);

/** Whether any activity that shares a place with the given one has a red dot. */
export const hasPlaceDot = (code: number): boolean =>
  groupOf(code).some((tab) => NoticeMgr.Ins.isNoticeShow(NoticeType.makeActivityType(tab.code)));
