import { UnlockMgr } from "@/core/manager/UnlockMgr";
import type { BaseView } from "@/core/view/BaseView";
import type { ViewStackComponent } from "@/core/view/compoment/ViewStackComponent";
import { TouchDispatcher } from "@/engine/Touch";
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

const isUnlocked = ({ feature }: TabPage, tells = false): boolean => !feature || UnlockMgr.Ins.checkPass(feature, tells).allow;

/** Gives a screen tabs with a page each. `turned` updates the screen itself for a new page. */
export function tabPages<P extends TabPage>(
  tabs: TabBarComponent, stack: ViewStackComponent, all: readonly P[], first?: number, turned?: (page: P) => void,
): void {
  const pages = all.map((page, index) => ({ index, ...page }));
  let shown: (typeof pages)[number] | undefined;
  tabs.data = pages;
  tabs.onItemSelectCallback = (index) => {
    const page = pages.find((one) => one.index === index);
    if (!page || page === shown) return;
    if (!isUnlocked(page, true)) {
      const other = shown ?? pages.find((one) => isUnlocked(one));
      return other && tabs.setIndex(other.index, !shown);
    }
    shown = page;
    turned?.(page);
    stack.open(page.view, page.data);
    // A shared page doesn't open anew, but taps that come too early must be ignored all the same.
    TouchDispatcher.Ins.onScreenAppeared(stack.node);
  };
  tabs.setIndex(first ?? pages[0]!.index);
}
