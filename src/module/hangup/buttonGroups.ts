import { ConfigMgr } from "@/core/config/ConfigMgr";
import { State } from "@/extension/basecore/state";
import { BTN_ID as B } from "../main/MainBtnConfig";

/** Ids of the entry buttons by place around the idle battle. Features add to the lists at runtime. */
export const HANDUP_BTN_GROUP_CONFIG = new State((): Record<string, number[]> => ({
  TOP: [],
  RIGHT: [],
  RIGHT2: [],
  RIGHT_NEW: [
    B.Activity345, B.Activity2, B.DailyRecharge, B.Activity12, B.Activity8010, B.FIX_ACTIVITY, B.CYCLE_ACTIVITY, B.Activity334,
    B.FIRST_RECHARGE, B.Activity32, B.Recharge, B.Questionnaire, B.Activity415, B.Activity4200, B.ActivityMidAutumn, B.ActivityLantern,
    B.Activity341, B.Activity407, B.Activity1407, B.VerUpdateEnter, B.GameCommunityTask2, B.FriendZone, B.Activity428, B.RefluxAct,
  ],
  LEFT_FIX: [B.MinGame, B.QianChou],
  LEFT_TOP: [],
  LEFT: [B.FRIEND, B.RANK, B.MAIL, B.TASK, B.CommunityWelfare, B.HOMELAND],
  LEFT_BOTTOM: [B.Shop, B.Gacha, B.FISH, B.Guild],
  CENTER_BOTTOM: [],
  RIGHT_BOTTOM: [],
}));

/** Table settings of an event's button: icon, label, whether it stays visible when the group is folded, and 0 for no countdown. */
type EntranceSettings = [icon?: string, label?: string, always?: unknown, timer?: number];
export const entranceSettings = (id: number): EntranceSettings => ConfigMgr.getConstJson<EntranceSettings>(`ActivityEntrance${id}`) ?? [];
