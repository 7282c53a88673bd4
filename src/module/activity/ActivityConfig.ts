import { ActivityImgLO } from "@/config/activity";
import { BasePanel } from "@/core/view/BasePanel";
import type { BaseView } from "@/core/view/BaseView";
import { ins, lasting } from "@/extension/basecore/state";
import type { AnyRule, ConfigOf, DataOf, Seen } from "@/rules/activity";

/** A page that shows activities of a rule; it may read less than the rule gives. */
export type PageOf<R extends AnyRule> = new () => BaseView & { readonly takes: (given: Seen<R>) => void };

/** How often a page opens by itself: once a day, once with each login's first data, or once for a number, such as a gift's id. */
export interface Offer {
  once: "day" | "delivery" | number;
  /** The number holds until the game is started anew. */
  isOfRun?: boolean;
}

/** What the client knows of an activity beside its rule. */
export interface Entry<R extends AnyRule = AnyRule> {
  view?: PageOf<R>;
  /** It shows another activity's data: servers may keep none for it. */
  hasNoData?: boolean;
  /** What other features tell of the player in place of the data, and what these leave out. */
  known?(data: DataOf<R>): Partial<DataOf<R>>;
  /** Lights the red dot, in place of rows that can be taken, or be had for what the player holds. */
  noticeFunc?(given: Seen<R>): boolean;
  /** What it listens to and adds elsewhere, once for all its codes. */
  onEnterGame?(): void;
  /** Asked once there are data. */
  isOpen?(given: Seen<R>): boolean;
  /** What countdowns run to, where that isn't the end of the run. */
  getEndDt?(given: Seen<R>): number;
  /** New data have come, `before` which there were others; none with the first ones of a login or a day. */
  onDataUpdate?(given: Seen<R>, before?: DataOf<R>): void;
  /** What the window's bar shows of the player's holdings. */
  bar?(given: Seen<R>): Iterable<readonly [type: number, code: number, ...rest: unknown[]]>;
  /** Diamonds and gold stand before it, unless this is false. */
  hasMoney?: boolean;
  /** The panels of its leaderboard and of what places win (`RankConfig`), to which the page's head leads. */
  ranks?: readonly [board: string | null, prizes?: string];
  /** Further red dots that this one lights. The page that one of them belongs to is drawn with these data, too. */
  under?: readonly number[];
  /** Another activity whose dot lights this one's, such as the shop that takes what is won here. */
  litBy?(code: number, config: ConfigOf<R>): number | undefined;
  /** Opens the page by itself, or `offerView` in its place. At login only one of all that are due opens. */
  offer?(given: Seen<R>): Offer | undefined;
  offerView?: PageOf<R>;
}

export interface Registered extends Entry {
  rule: AnyRule;
}

const entries = lasting(new Map<number, Registered>());

/** Gives activities of a rule their page: `activity(signIn)([8], { view: ActView8 })`. */
export const activity =
  <R extends AnyRule>(rule: R) =>
  (codes: readonly number[], entry: Entry<R>): void => {
    const registered = { ...entry, rule } as Registered;
    for (const code of codes) entries.set(code, registered);
  };

/** What each activity is to the client, by its code. */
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

  /** Whether an activity's page opens by itself rather than in a window. */
  isPanel(code: number): boolean {
    return this.getConfig(code)?.view?.prototype instanceof BasePanel;
  }

  /** The first activity that a page is for. */
  codeOf(view: unknown): number | undefined {
    return [...entries].find(([, entry]) => entry.view === view)?.[0];
  }

  /** The pages that open by themselves. */
  get offering(): PageOf<AnyRule>[] {
    return [...this.all].flatMap(({ offer, view, offerView = view }) => (offer && offerView ? [offerView] : []));
  }

  getActivityImg(code: number): ActivityImgLO | null {
    return ActivityImgLO.get(code);
  }
}
