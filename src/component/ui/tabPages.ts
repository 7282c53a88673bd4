import { UnlockMgr } from "@/core/manager/UnlockMgr";
import type { BaseView } from "@/core/view/BaseView";
import type { ViewStackComponent } from "@/core/view/compoment/ViewStackComponent";
import type { ScrollView } from "@/engine/components/ScrollView";
import { EarlyTaps } from "@/engine/EarlyTaps";
import type { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import type { TabBarComponent } from "./TabBarComponent";
import type { TabData } from "./TabBarItemComponent";

/** A tab and its page. By default the index is the position. */
export interface TabPage extends Partial<TabData> {
  view: new () => BaseView;
  data?: unknown;
  /** While it's locked, a tap on the tab only says so. */
  feature?: Feature;
}

const isUnlocked = ({ feature }: TabPage, { showsTip = false } = {}): boolean =>
  !feature || UnlockMgr.Ins.checkPass(feature, showsTip).allow;

/** Gives a screen tabs with a page each. `onTurn` updates the screen itself for a new page. */
export function tabPages<P extends TabPage>(
  tabs: TabBarComponent, stack: ViewStackComponent, pages: readonly P[], firstIndex?: number, onTurn?: (page: P) => void,
): void {
  const indexedPages = pages.map((page, index) => ({ index, ...page }));
  let shownPage: (typeof indexedPages)[number] | undefined;
  tabs.data = indexedPages;
  tabs.onItemSelectCallback = (index) => {
    const page = indexedPages.find((candidate) => candidate.index === index);
    if (!page || page === shownPage) return;
    if (!isUnlocked(page, { showsTip: true })) {
      // Selects the tab of the page that stays, or opens the first page that is unlocked.
      const unlockedPage = shownPage ?? indexedPages.find((candidate) => isUnlocked(candidate));
      const opensPage = !shownPage;
      if (unlockedPage) tabs.setIndex(unlockedPage.index, opensPage);
      return;
    }
    shownPage = page;
    onTurn?.(page);
    stack.open(page.view, page.data);
    // A shared page doesn't open anew, but taps that come too early must be ignored all the same.
    EarlyTaps.Ins.onScreenAppeared(stack.node);
  };
  tabs.setIndex(firstIndex ?? indexedPages[0]!.index);
}

/** Scrolls to the tab at a position, as not all tabs may fit. */
export function scrollToTab(scroll: ScrollView, position: number, tabCount: number): void {
  scroll.scrollToOffset({ x: scroll.getMaxScrollOffset().x * (position / (tabCount - 1 || 1)) });
}
