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

/** An event's button, as the tables set it. */
interface EntranceSettings {
  icon: string;
  label: string;
  /** Where room is short, buttons with a higher rank get it first. Those without one are hidden when the group is folded. */
  rank: number;
  hasCountdown: boolean;
}

export function entranceSettings(id: number): EntranceSettings {
  const row = ConfigMgr.getConstJson<[icon?: string, label?: string, rank?: number | string, countdown?: number]>(`ActivityEntrance${id}`);
  const [icon = "", label = "", rank, countdown] = row ?? [];
  // Tables may give any text in place of a rank.
  return { icon, label, rank: Number(rank) || Number(!!rank), hasCountdown: countdown !== 0 };
}
