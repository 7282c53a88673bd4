import type { Countdown } from "@/component/ui/TimerComponent";
import { ActivityImgLO } from "@/config/activity";
import { BasePanel } from "@/core/view/BasePanel";
import type { BaseView } from "@/core/view/BaseView";
import { ins, lasting } from "@/extension/basecore/state";
import type { ActivityContext, AnyRule, DataOf } from "@/rules/activity";

/** What a page is opened with. */
export interface PageData {
  activityCode?: number;
  /** Whether it has opened by itself. */
  isGo?: boolean;
}

/** A page class for activities of a rule; it may use only a part of the rule's data. */
export type PageOf<R extends AnyRule> = new () => BaseView & {
  readonly takes: (context: ActivityContext<R>) => void;
  initRunData(data?: PageData): void;
};

/** How often a page opens by itself: once a day, once with each login's first data, or once for a number, such as a gift's id. */
export interface Offer {
  once: "day" | "delivery" | number;
  /** The number is remembered only until the game restarts. */
  isUntilRestart?: boolean;
}

/** An activity's settings on the client, beside its rule. */
export interface Entry<R extends AnyRule = AnyRule> {
  view?: PageOf<R>;
  /** The page shows another activity's data; servers may send none for this one. */
  hasNoData?: boolean;
  /** Returns data known from other features, which replaces the server's or fills its gaps. */
  externalData?(data: DataOf<R>): Partial<DataOf<R>>;
  /** Whether the red dot lights. By default it does for rows that can be claimed or afforded. */
  noticeFunc?(context: ActivityContext<R>): boolean;
  /** Called on entering the game, once for all codes: adds listeners and extensions to other features. */
  onEnterGame?(): void;
  /** Whether the activity is open; called only when there is data. */
  isOpen?(context: ActivityContext<R>): boolean;
  /** End time for countdowns, if it isn't that of the activity. */
  getEndDt?(context: ActivityContext<R>): number;
  /** Format of the countdown in the page's head, by default `Countdown.TwoUnits`. */
  countdown?: Countdown;
  /** Called with new data. `previousData` is missing with the first data of a login or a day. */
  onDataUpdate?(context: ActivityContext<R>, previousData?: DataOf<R>): void;
  /** The player's resources that the window's bar shows. */
  bar?(context: ActivityContext<R>): Iterable<readonly [type: number, code: number, ...rest: unknown[]]>;
  /** Whether diamonds and gold come first in the bar; true by default. */
  hasMoney?: boolean;
  /** Names in `RankConfig` of the leaderboard and its prizes, which the page's head opens. */
  ranks?: { readonly board?: string; readonly prizes?: string };
  /** Other red dots that this activity lights. The pages that they belong to are redrawn with its data, too. */
  parentDots?: readonly number[];
  /** Returns another activity whose dot also lights this one's, such as a shop that takes the prizes won here. */
  litBy?(code: number): number | undefined;
  /** How often the page, or `offerView` instead, opens by itself. At a login only one of all due pages opens. */
  offer?(context: ActivityContext<R>): Offer | undefined;
  offerView?: PageOf<R>;
}

export interface Registered extends Entry {
  rule: AnyRule;
}

const entries = lasting(new Map<number, Registered>());

/** Registers activities of a rule with their page: `activity(signIn)([8], { view: ActView8 })`. */
export const activity =
  <R extends AnyRule>(rule: R) =>
  (codes: readonly number[], entry: Entry<R>): void => {
    const registered = { ...entry, rule } as Registered;
    for (const code of codes) entries.set(code, registered);
  };

/** The registered activities, by code. */
export class ActivityConfig {
  static get Ins(): ActivityConfig {
    return ins(ActivityConfig);
  }

  getConfig(code: number): Registered | undefined {
    return entries.get(code);
  }

  get all(): ReadonlySet<Registered> {
    return new Set(entries.values());
  }

  /** Whether an activity's page is a panel of its own, not part of a window. */
  isPanel(code: number): boolean {
    return this.getConfig(code)?.view?.prototype instanceof BasePanel;
  }

  /** Returns the first activity that uses a page. */
  codeOf(view: unknown): number | undefined {
    for (const [code, entry] of entries) if (entry.view === view) return code;
    return undefined;
  }

  /** The pages that open by themselves. */
  get offering(): PageOf<AnyRule>[] {
    return [...this.all].flatMap(({ offer, view, offerView = view }) => (offer && offerView ? [offerView] : []));
  }

  getActivityImg(code: number): ActivityImgLO | null {
    return ActivityImgLO.get(code);
  }
}
