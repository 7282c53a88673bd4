import { ListView } from "@/component/ui/list/ListView";
import { UnequalProgressBar } from "@/component/ui/UnequalProgressBar";
import { ScrollView } from "@/engine/components/ScrollView";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { bind } from "@/extension/view/ResBase";

/** Space after the last box, in pixels. */
const END_SPACE = 50;

/** A progress bar with a box at each step. The screen provides the cells of the boxes. */
@RefClass
export class CommonProgressRewardsComp extends bind(BaseComponent, {
  scroll: ScrollView,
  progressBar: UnequalProgressBar,
  rewardsList: ListView,
}) {
  setListData(items: unknown[]): void {
    const { scroll, progressBar, rewardsList } = this.ui;
    const { spacingX, paddingLeft, paddingRight } = rewardsList.content;
    rewardsList.dataProvider = items;
    const length = (items.length - 1) * spacingX + paddingLeft;
    progressBar.node.width = length;
    progressBar.firstSectionRate = paddingLeft / length;
    if (scroll.content) scroll.content.width = length + paddingRight + END_SPACE;
  }

  /** Sets the value that each step needs. */
  setSections(targets: readonly number[]): void {
    const { progressBar } = this.ui;
    progressBar.sections = [...targets];
    progressBar.maxValue = Math.max(0, ...targets);
  }

  setProgress(value: number): void {
    this.ui.progressBar.curValue = value;
  }

  scrollToProgress(value: number, extra = 0): void {
    const { scroll, progressBar } = this.ui;
    scroll.offsetX = progressBar.node.width * progressBar.getRate(value) + extra;
  }
}
