import { Countdown, TimerComponent } from "@/component/ui/TimerComponent";
import { ListView } from "@/component/ui/list/ListView";
import type { Triple } from "@/config/table";
import { ConfigMgr } from "@/core/config/ConfigMgr";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { TimerManager } from "@/core/manager/TimerManager";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { shown } from "@/rules/activity/shown";
import { DAY } from "@/rules/serverZone";
import { activity } from "../ActivityConfig";
import { ActivityBaseView } from "../base/ActivityBaseView";

type SentEvent = readonly [picture: string, rewards: readonly Triple[]];
/** Each event runs for `turnDays`. The first one begins `offsetDays` after `startDt`. */
type SentTrailer = readonly [startDt: number, turnDays: number, offsetDays: number, unused: unknown, events: readonly SentEvent[]];

const readTrailer = ([startDt, turnDays, offsetDays, , events]: SentTrailer) => ({
  startDt, turnDays, offsetDays, events: events.map(([picture, rewards]) => ({ picture, rewards })),
});

const NAMES = ["宝箱派对", "竞速狂欢", "招募盛宴"];

/** Returns the index of the event that runs in `days` days. Events take turns. */
export function eventIn(days: number, { startDt, turnDays, offsetDays, events }: ReturnType<typeof readTrailer>, now: number): number {
  const elapsedDays = Math.floor((now - startDt) / DAY) + days - offsetDays;
  const turn = Math.floor(elapsedDays / turnDays);
  // Before the first event it's -1.
  return (turn + events.length) % events.length;
}

/** Tells which event comes next, and when. */
@RefClass
export class ActView34 extends bind(ActivityBaseView<typeof shown>, {
  img_event: GameSprite, lb_name: GameLabel, rewardList: ListView, lb_when: TimerComponent,
}) {
  override draw(): void {
    const trailer = readTrailer(ConfigMgr.getConstJson<SentTrailer>("ActivityTrailer")!);
    const { startDt, turnDays, offsetDays, events } = trailer;
    const now = TimerManager.Ins.getServerTime();
    const next = eventIn(turnDays, trailer, now);
    const { picture, rewards } = events[next]!;
    const { img_event, lb_name, rewardList, lb_when } = this.ui;
    img_event.source = `activity/new_ui/34/${picture}`;
    lb_name.string = i18n(NAMES[next]!);
    rewardList.dataProvider = GeneralConfig.convertRewardList(rewards);
    const turnSeconds = turnDays * DAY;
    const elapsedSeconds = (now - startDt - offsetDays * DAY) % turnSeconds;
    lb_when.setLeftTime(turnSeconds - elapsedSeconds, this.draw, this, Countdown.TwoUnits);
  }
}

activity(shown)([Act.ActivityPreview], { view: ActView34 });
