import { SLCHelperAdjustPos } from "@/component/ui/list/SLCHelperAdjustPos";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { ConfigMgr } from "@/core/config/ConfigMgr";
import { newUnlockResult, type UnlockCondition, UnlockMgr } from "@/core/manager/UnlockMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { bind } from "@/extension/view/ResBase";
import type { ShowcaseEntry } from "./GashaponNewHeroTipItem";

const SECONDS = { pause: 3, scroll: 1 };

/** The new heroes, one after the other. Hidden while there are none. */
@RefClass
export class GashaponShowcase extends bind(BaseComponent, { list_showcase: ScrollerListComponent }) {
  private isGoingBack = false;

  refresh(): void {
    const isOpen = isShowcaseOpen();
    this.node.active = isOpen;
    if (!isOpen) return;
    const entries = ConfigMgr.getConstJson<ShowcaseEntry[]>("NewHeroShowcase") ?? [];
    this.ui.list_showcase.dataProvider = entries.map((info) => ({ info }));
    this.isGoingBack = false;
    this.schedule(this.showNext, SECONDS.pause);
  }

  /** Scrolls to the next hero, to and fro. */
  private showNext(): void {
    const { list_showcase } = this.ui;
    const last = list_showcase.dataProvider.length - 1;
    if (last < 1) return;
    const index = list_showcase.getComponent(SLCHelperAdjustPos)!.getIndex();
    if (index >= last) this.isGoingBack = true;
    else if (!index) this.isGoingBack = false;
    list_showcase.scrollToIndex(index + (this.isGoingBack ? -1 : 1), SECONDS.scroll);
  }
}

function isShowcaseOpen(): boolean {
  const condition = ConfigMgr.getConstJson<string>("NewHeroShowcaseOpenTime");
  const result = newUnlockResult();
  if (condition) UnlockMgr.Ins.checkPassForInfo(JSON.parse(condition) as UnlockCondition, result);
  return result.allow;
}
