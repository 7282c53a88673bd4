import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { SDKMgr } from "@/core/utils/SDKMgr";
import type { Point } from "@/engine/geometry";
import { lasting, State } from "@/extension/basecore/state";

/** The entry buttons of the main screen. Buttons made while the game runs have a base plus a number. */
export enum BTN_ID {
  NONE = 0, CYCLE_ACTIVITY = 1, FIX_ACTIVITY = 2, MONTH_CARD = 3, FIRST_RECHARGE = 4, ACTIVITY_USER_NAME_RECHARGE = 5, MAIL = 6,
  FRIEND = 7, TASK = 8, CHAT = 9, RANK = 10, Activity27 = 11, Activity90 = 12, WATER_WORLD = 13, Activity68 = 14, Activity303 = 15,
  Shop = 16, Gacha = 17, Guild = 18, ToyMaker = 19, Activity2 = 20, Activity334 = 21, Activity32 = 22, Activity345 = 23, HOMELAND = 24,
  Activity12 = 25, Activity8010 = 26, Activity5 = 27, CommunityWelfare = 28, LiveSteam = 29, AppToDesk = 30, MinGame = 31, FISH = 32,
  ActivityMidAutumn = 33, ActivityLantern = 34, QianChou = 35, Activity341 = 52, Activity407 = 53, Activity1407 = 54,
  Questionnaire = 55, Recharge = 56, Activity415 = 57, DailyRecharge = 58, Activity4200 = 59, VerUpdateEnter = 60,
  GameCommunityTask2 = 61, FriendZone = 62, Activity428 = 63, RefluxAct = 999, Activity16 = 1000000, DynamicActivity = 3000000,
  ActView44 = 4000000,
}

export enum BUTTON_TYPE {
  NONE = 0,
  ICON_WITH_TIME = 1,
  ICON = 2,
  BANNER = 3,
  LEFT_BOTTOM = 4,
  ICON_NONE_BOTTOM = 5,
}

/** How an entry button looks, when it shows and what it does. */
export interface MainBtnRow {
  name: string;
  icon?: string;
  /** Overrides `icon`. */
  iconFunc?: () => string;
  /** Translated when drawn. */
  label?: string;
  /** Returns the finished caption; overrides `label`. */
  labelFunc?: () => string;
  iconScale?: number;
  buttonType: BUTTON_TYPE;
  noticeType?: number;
  effect?: string;
  effectOffset?: Point;
  /** Feature that must be open for the button to show, unless `isShowWhenModuleLock` is set. */
  unlockModule?: number;
  isShowWhenModuleLock?: boolean;
  isOpenFunc: () => boolean;
  clickFunc: () => void;
  /** Returns the text of a bubble above the button; empty for none. */
  bubbleFunc?: () => string;
  /** Seconds of the countdown; hidden at 0 or below. */
  timerFunc?: () => number;
  /** Start of the newest activity behind it. */
  startFunc?: () => number;
  /** Offers the button's promotion, whenever the button is shown. */
  showPLTView?: () => void;
}

const rows = lasting(new Map<BTN_ID, MainBtnRow>());
const table = new State(() => Object.fromEntries([...rows].map(([id, row]) => [id, { ...row }])) as Record<number, MainBtnRow>);

/** Registers a feature's entry button from its own folder. */
export function mainButton(id: BTN_ID, row: Omit<MainBtnRow, "name"> & { name?: string }): void {
  rows.set(id, { name: BTN_ID[id]!, ...row });
}

export const isUnlocked = (moduleId: number): boolean => UnlockMgr.Ins.checkPass(moduleId).allow;
/** Neither locked nor switched off for this client. */
export const isFeatureOpen = (moduleId: number): boolean => !SDKMgr.Ins.isModuleBlock(moduleId) && isUnlocked(moduleId);

const WITH_TIME = "hangup/prefabs/view/mainButton2";
const PLAIN = "hangup/prefabs/view/mainButton";

export const MainBtnConfig = {
  BTN_PREFAB_BY_TYPE: {
    [BUTTON_TYPE.ICON_WITH_TIME]: WITH_TIME,
    [BUTTON_TYPE.ICON]: PLAIN,
    [BUTTON_TYPE.LEFT_BOTTOM]: PLAIN,
    [BUTTON_TYPE.ICON_NONE_BOTTOM]: PLAIN,
  } as Readonly<Partial<Record<BUTTON_TYPE, string>>>,

  /** Rows by button id; runtime changes are lost after a restart. */
  get BTN_CONFIG(): Record<number, MainBtnRow> {
    return table.value;
  },
};
