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

type Event = readonly [picture: string, rewards: readonly Triple[]];
type Trailer = readonly [start: number, turn: number, offset: number, unused: unknown, events: readonly Event[]];

const NAMES = ["宝箱派对", "竞速狂欢", "招募盛宴"];

/** Returns the index of the event that runs in `days` days. Events take turns. */
export function eventIn(days: number, [start, turn, offset, , events]: Trailer, now: number): number {
  const place = Math.floor((now - start) / DAY) + days + turn - offset;
  const next = Math.floor(place / turn) % events.length;
  return next ? next - 1 : events.length - 1;
}

/** Tells which event comes next, and when. */
@RefClass
export class ActView34 extends bind(ActivityBaseView<typeof shown>, {
  img_event: GameSprite, lb_name: GameLabel, rewardList: ListView, lb_when: TimerComponent,
}) {
  override draw(): void {
    const trailer = ConfigMgr.getConstJson<Trailer>("ActivityTrailer")!;
    const [start, turn, offset, , events] = trailer;
    const now = TimerManager.Ins.getServerTime();
    const next = eventIn(turn, trailer, now);
    const [picture, rewards] = events[next]!;
    const { img_event, lb_name, rewardList, lb_when } = this.ui;
    img_event.source = `activity/new_ui/34/${picture}`;
    lb_name.string = i18n(NAMES[next]!);
    rewardList.dataProvider = GeneralConfig.convertRewardList(rewards);
    const sinceTurn = (now - start - offset * DAY) % (turn * DAY);
    lb_when.setLeftTime(turn * DAY - sinceTurn, () => this.draw(), undefined, Countdown.TwoUnits);
  }
}

activity(shown)([Act.ActivityPreview], { view: ActView34 });
