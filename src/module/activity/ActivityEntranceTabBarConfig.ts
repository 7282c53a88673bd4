import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";
import { ActivityConfig } from "./ActivityConfig";
import { ActivityModule } from "./ActivityModule";

/** Tabs with a picture are shown below the page. */
type Tab = readonly [code: number, caption: string, color: string, picture?: string];

const COLOR = "#fff5b0";

/** Activities that share a place in their window, with a tab each; by the first one's code. */
const ActivityEntranceTabBarConfig: Readonly<Record<number, readonly Tab[]>> = {
  [Act.TimeLimitGift]: [[6, "日礼包", COLOR], [8006, "周礼包", "#ffd8a5"], [9006, "月礼包", "#ffb4eb"]],
  [Act.ExchangeShop]: [[122, "琳琅集市", COLOR], [1122, "节日使者", "#ffd8a5"]],
  [Act.Act4122]: [[4122, "琳琅集市", COLOR], [5122, "节日使者", "#ffd8a5"]],
  [Act.HonorOrder]: [
    [303, "奖励", COLOR, "activity/ui/303/xsml_icon_jiangli"], [306, "挑 战", "#ffd8a5", "activity/ui/303/xsml_icon_tiaozhan"],
  ],
};

/** Returns tabs defined by the server: the first activity's settings list all codes. */
function serverTabs(code: number): readonly Tab[] {
  const codes: unknown = ActivityModule.Ins.getInfo(code)?.config?.[0]?.[5];
  if (!Array.isArray(codes) || codes[0] !== code) return [];
  return codes.map((one: number) => [one, ActivityConfig.Ins.getActivityImg(one)?.des_title ?? "", COLOR]);
}

const tabsOf = (first: number): readonly Tab[] => ActivityEntranceTabBarConfig[first] ?? serverTabs(first);

/** Returns the activities that share a place with the given one, itself included. */
export function groupOf(code: number): readonly Tab[] {
  const firsts = [...Object.keys(ActivityEntranceTabBarConfig).map(Number), ...ActivityModule.Ins.codes];
  return firsts.map(tabsOf).find((tabs) => tabs.some(([one]) => one === code)) ?? [[code, "", COLOR]];
}

/** Returns the code that stands for a place: that of its first activity. */
export const placeOf = (code: number): number => groupOf(code)[0]![0];

export const shareOnePlace = (a: number, b: number): boolean => a === b || placeOf(a) === placeOf(b);

/** Whether any activity that shares a place with the given one has a red dot. */
export const hasPlaceDot = (code: number): boolean =>
  groupOf(code).some(([one]) => NoticeMgr.Ins.isNoticeShow(NoticeType.makeActivityType(one)));
