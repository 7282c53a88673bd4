import { ActCodeEnum } from "@/core/constant/ClientEnum";
import { UIMgr } from "@/core/manager/UIMgr";
import { State } from "@/extension/basecore/state";
import { UILayerType } from "@/extension/view/ViewEnums";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { hasWaiting, type Seen } from "@/rules/activity";
import { type Known, orderOf, ordersOf, type pass, passEnd } from "@/rules/activity/pass";
import { DAY, startOfServerDay } from "@/rules/serverZone";
import { PlayerModule } from "../../player/PlayerModule";
import type { Entry, Offer, PageOf } from "../ActivityConfig";
import { ActivityModule, ActivityModuleEventType } from "../ActivityModule";

type Ordered = Known & Pick<Seen<typeof pass>, "now" | "endDt">;

/** Whether the player has the pass. Without it the server's record is empty, even if a mode reports a level. */
export const hasPass = (given: Known): boolean => ActivityModule.Ins.isNoted(given.code) && !!orderOf(given);

/** Whether the player's own time with the pass isn't over. Ignores the activity's end, whose last second is still open. */
export function isPassLeft(given: Ordered): boolean {
  const { config, data } = given;
  const end = passEnd({ config, data, endDt: 0 });
  return hasPass(given) && (!end || end > given.now);
}

/** Like isPassLeft, from a certain day after the player's creation on. */
export function isPassOpen(given: Ordered): boolean {
  const { createDt } = PlayerModule.Ins.playerInfo ?? {};
  return !!createDt && isPassLeft(given) && given.now >= startOfServerDay(createDt) + orderOf(given)!.after * DAY;
}

/** What passes that advance by experience have in common. */
export const passEntry = (view: PageOf<typeof pass>, offerView: PageOf<typeof pass>): Entry<typeof pass> => ({
  view,
  offerView,
  isOpen: isPassOpen,
  noticeFunc: hasWaiting,
  getEndDt: passEnd,
  offer: offerOf,
});

/** Offers the paid track once a day, if the config says so and it isn't bought. */
export const offerOf = ({ config, data }: Known): Offer | undefined =>
  ordersOf(config)[0]?.[10] && !data.isPurchase ? { once: "day" } : undefined;

/** Queue of new levels to announce. */
export const rises = new State<Rise[]>(() => []);
export type Rise = readonly [level: number, before: number, code: number];

/** Announces a new level. An open fight page gets it first, and ends the fight. */
export function tellLevel({ code, data }: { code: number; data: { level: number } }, before?: { level?: number }): void {
  const last = before?.level ?? 0;
  if (!before || data.level <= last) return;
  const rise: Rise = [data.level, last, code];
  const isFighting = code === Number(Act.ExperienceWarOrder3) && ActivityModule.Ins.isViewHasOpen(ActCodeEnum.Act10027);
  if (isFighting) ActivityModule.Ins.dispatchEvent(ActivityModuleEventType.UPDATA_ACT27_FIGHT_VEC, rise);
  else if (rises.value.push(rise) === 1) UIMgr.Ins.open("ActView123UpLevelView", UILayerType.PopTip, rise);
}
