import { UnlockMgr } from "@/core/manager/UnlockMgr";
import type { BaseView } from "@/core/view/BaseView";
import type { ViewStackComponent } from "@/core/view/compoment/ViewStackComponent";
import { TouchDispatcher } from "@/engine/Touch";
import type { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import type { TabBarComponent } from "./TabBarComponent";
import type { TabData } from "./TabBarItemComponent";

/** A tab and what it shows. Its index is its place, unless it has one. */
export interface TabPage extends Partial<TabData> {
  view: new () => BaseView;
  data?: unknown;
  /** While that is locked, the tab only says so. */
  feature?: Feature;
}

const isOpen = ({ feature }: TabPage, tells = false): boolean => !feature || UnlockMgr.Ins.checkPass(feature, tells).allow;

/** Gives a screen tabs, each with a page of its own. `turned` draws what the screen itself shows of a page. */
export function tabPages<P extends TabPage>(
  tabs: TabBarComponent, stack: ViewStackComponent, all: readonly P[], first?: number, turned?: (page: P) => void,
): void {
  const pages = all.map((page, index) => ({ index, ...page }));
  let shown: (typeof pages)[number] | undefined;
  tabs.data = pages;
  tabs.onItemSelectCallback = (index) => {
    const page = pages.find((one) => one.index === index);
    if (!page || page === shown) return;
    if (!isOpen(page, true)) {
      const other = shown ?? pages.find((one) => isOpen(one));
      return other && tabs.setIndex(other.index, !shown);
    }
    shown = page;
    turned?.(page);
    stack.open(page.view, page.data);
    // Some share a page, which only shows something else.
    TouchDispatcher.Ins.came(stack.node);
  };
  tabs.setIndex(first ?? pages[0]!.index);
}
