import { ActCodeEnum } from "@/core/constant/ClientEnum";
import { State } from "@/extension/basecore/state";
import { UILayerType } from "@/extension/view/ViewEnums";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { type ActivityContext, isClaimable } from "@/rules/activity";
import { orderOf, type pass, passEnd, type PassState } from "@/rules/activity/pass";
import { DAY, startOfServerDay } from "@/rules/serverZone";
import { openScreen } from "../../common/openScreen";
import { PlayerModule } from "../../player/PlayerModule";
import type { Entry, Offer, PageOf } from "../ActivityConfig";
import { ActivityModule, ActivityModuleEventType } from "../ActivityModule";

type TimedPass = PassState & Pick<ActivityContext<typeof pass>, "now" | "endDt">;

/** Whether the player has the pass. Without it the server's record is empty, even if a mode reports a level. */
export const hasPass = (context: PassState): boolean => ActivityModule.Ins.hasServerData(context.code) && !!orderOf(context);

/** Whether the player's own time with the pass isn't over. Ignores the activity's end, whose last second is still open. */
export function isPassRunning(context: TimedPass): boolean {
  const { config, data } = context;
  const end = passEnd({ config, data, endDt: 0 });
  return hasPass(context) && (!end || end > context.now);
}

/** Like `isPassRunning`, but only from a certain day after the player's creation on. */
export function isPassOpen(context: TimedPass): boolean {
  const { createDt } = PlayerModule.Ins.playerInfo ?? {};
  return !!createDt && isPassRunning(context) && context.now >= startOfServerDay(createDt) + orderOf(context)!.after * DAY;
}

/** Whether a reward waits. Levels no longer count once the player's order is over, which may be before the pass ends. */
function hasReward(context: ActivityContext<typeof pass>): boolean {
  const { data: { triggerDt }, now, rows } = context;
  const { seconds } = orderOf(context)!;
  const isOrderOver = seconds > 0 && triggerDt + seconds <= now;
  return rows.some((row) => isClaimable(row) && (row.kind === "task" || !isOrderOver));
}

/** What passes that advance by experience have in common. */
export const passEntry = (view: PageOf<typeof pass>, offerView: PageOf<typeof pass>): Entry<typeof pass> => ({
  view,
  offerView,
  isOpen: isPassOpen,
  noticeFunc: hasReward,
  getEndDt: passEnd,
  offer: offerOf,
});

/** Offers the paid track once a day, if the config says so and it isn't bought. */
export const offerOf = ({ config, data }: PassState): Offer | undefined =>
  config.orders[0]?.model && !data.isPurchase ? { once: "day" } : undefined;

/** Queue of new levels to announce. */
export const levelUpQueue = new State<LevelUp[]>(() => []);
export type LevelUp = readonly [level: number, previousLevel: number, code: number];

/** Announces a new level. If the page of a fight is open, it does so after the fight. */
export function showLevelUp({ code, data }: { code: number; data: { level: number } }, previousData?: { level?: number }): void {
  const previousLevel = previousData?.level ?? 0;
  if (!previousData || data.level <= previousLevel) return;
  const levelUp: LevelUp = [data.level, previousLevel, code];
  const isFighting = code === Number(Act.ExperienceWarOrder3) && ActivityModule.Ins.isViewHasOpen(ActCodeEnum.Act10027);
  if (isFighting) {
    ActivityModule.Ins.dispatchEvent(ActivityModuleEventType.UPDATA_ACT27_FIGHT_VEC, levelUp);
    return;
  }
  levelUpQueue.value.push(levelUp);
  if (levelUpQueue.value.length === 1) openScreen("ActView123UpLevelView", levelUp, UILayerType.PopTip);
}
