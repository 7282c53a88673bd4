import { ListView } from "@/component/ui/list/ListView";
import { UIUtils } from "@/core/utils/UIUtils";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { closeAround } from "./closeAround";
import type { RewardCell } from "./CommonRewardBaseItem";
import { RewardList } from "./entites/RewardList";

/** Previews rewards. */
@RefClass
export class CommonRewardPreviewView extends bind(BasePanel, { list: ListView, lb_tip: GameLabel }) {
  static override demo(): unknown {
    const rewards = [[1, 1, 100], [3, 30000302, 1], [3, 31001001, 50], [1, 2, 5000]];
    return { entityList: new RewardList(rewards.flat()), tip: i18n("通关后可获得") };
  }

  override skinName = "resources/prefabs/view/entites/common_reward_preview";
  override isBlockInputEvents = false;

  override addEvents(): void {
    this.undo(closeAround(this.ui.list.node, this));
  }

  override updateView({ entityList, tip }: { entityList: RewardList; tip?: string }): void {
    const { list, lb_tip } = this.ui;
    UIUtils.showText(lb_tip, tip);
    list.dataProvider = entityList.cloneJsList().map((entityLoader): RewardCell => ({ entityLoader, rate: 1 }));
    list.scrollView?.scrollToTop();
  }
}
